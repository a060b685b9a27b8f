/*
 * Plays server pushes and answers to the friend and invitation code through one `Stage`, then
 * checks the proxies' lists and the events heard. A request is started without `await`, because
 * its promise is still waiting for the answer that the next line gives. The stage and the proxies
 * are shared by all the tests, so a test that depends on an empty list has to clear it first.
 */
import { expect, test } from 'vitest'
import { member, NO, Stage } from '#app/social/testing'
import { USER_STATUS } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

const stage = new Stage()
const friends = () => MVCMgr.friendProxy
const friend = FriendHandler.instance
const ids = (users: Iterable<{ userID: string }>) => [...users].map(({ userID }) => userID)

// Blocking '9' takes it off the followed list and following it again unblocks it, so each accepted
// request changes both lists.
test('nobody is followed and blocked at once', async () => {
  const lists = () => [ids(friends().getFollowDic().values()), ids(friends().getBlackDic().values())]
  await stage.push('msgInitFollows', { list: [{ userID: '9' }, { userID: '8' }] })
  void friend.addBlack('9')
  await stage.answer({ user: { userID: '9' } })
  expect([lists(), friends().getBlackInfo('9')?.isBlack]).toEqual([[['8'], ['9']], true])
  void friend.addFollow('9')
  await stage.answer({ user: { userID: '9' } })
  // The refusal that follows must leave '8' on the followed list, and it adds no event to those
  // checked at the end.
  void friend.delFollow('8')
  await stage.answer(NO)
  expect(lists()).toEqual([['8', '9'], []])
  expect(stage.heardNames()).toEqual(['FRIEND_FOLLOW_UPDATE', 'FRIEND_BLACK_ADD', 'FRIEND_FOLLOW_DEL', 'FRIEND_FOLLOW_ADD', 'FRIEND_BLACK_DEL'])
})

test('who is free, not here yet and willing can be invited', async () => {
  stage.sitIn({ audienceArr: [member('watching')] })
  const list = [
    { userID: 'free', status: 1, createTime: 3 * DAY_SECONDS + 5, friendIndex: 2 },
    { userID: 'watching', status: 4 },
    { userID: 'in battle', status: 3 },
    { userID: 'shy', status: 1, friendIndex: 5 },
    { userID: 'shy friend', status: 4, friendIndex: 1, isFriend: true },
  ]
  await stage.push('msgInitFollows', { list })
  // 'watching' is left out because he already sits in the audience, and 'shy' because he isn't a
  // friend, unlike 'shy friend'. The creation time of 3 days and 5 seconds is cut to 3 whole days.
  expect(friends().getInvitableFollowList()).toMatchObject([{ userID: 'free', createDate: 3 }, { userID: 'shy friend' }])
})

test('fans come newest first, each with a status', async () => {
  const fans = friend.getFansByPage(1)
  await stage.answer({ list: [{ createTime: 5 }, { createTime: 9, status: 1 }, { createTime: 7 }] })
  // A fan whose record has no status gets 0, as the entries of 7 and 5 show.
  expect((await fans).list?.map(({ createTime, status }) => `${createTime}:${status}`)).toEqual(['9:1', '7:0', '5:0'])
})

test('the mark of new recommendations goes with its own sign only, whatever the server says', () => {
  // Two bits are set here. After both calls the lower one remains, and no answer is given, so the
  // change can't depend on one.
  PlayerHandler.instance.userAstring = '\xc0'
  void friend.delNewSign(1)
  expect(friends().newRecommend).toBe(1)
  void friend.delNewSign(2)
  expect([friends().newRecommend, PlayerHandler.instance.userAstring]).toEqual([0, '\x40'])
})

test('the latest invitation of each sender is kept, and shown unless a battle loads or computers invite again', async () => {
  const invite = async (sendId: string, roomID: number) => {
    // The clock moves on before each invitation, so that they differ in the time of receipt.
    stage.client.ports.clock.advance(10)
    await stage.push('MSG_INVITE', { sendId, roomID })
    return [...stage.happened(), ...stage.heardNames()]
  }
  expect(await invite('9', 1)).toEqual(['open TopLayerModule', 'INVITE_ADD'])
  expect(stage.params.TopLayerModule).toMatchObject({ type: 1, data: { sendId: '9', recvTime: expect.any(Number) } })
  stage.open.add('TopLayerModule')
  expect(await invite('AI1', 2)).toEqual(['INVITE_ADD'])
  stage.sitIn({ ownerUserID: 'AI1' })
  // The room's owner is a computer player now, so another computer's invitation raises neither a
  // window nor an event. It is stored all the same, as the last check shows.
  expect(await invite('AI2', 3)).toEqual([])
  stage.open.add('BattlegroundLoad')
  expect(await invite('9', 4)).toEqual([])
  for (const sendId of ['AI1', '404']) MVCMgr.inviteProxy.removeInviteMsg(sendId)
  // Room 4 has replaced room 1, since both came from '9', and room 2 went with 'AI1'. Nothing is
  // stored for '404', so its removal raises no event.
  expect([MVCMgr.inviteProxy.getInviteList().map((one) => one.roomID), stage.heard()]).toEqual([[4, 3], [['INVITE_REMOVE', 'AI1']]])
})

test('a declined invitation that the server repeats after a lost connection stays declined, but the next one comes', async () => {
  const { inviteProxy } = MVCMgr
  // Drops what the test before left in the list, which accounts for the first event,
  // INVITE_REMOVE_ALL.
  inviteProxy.clearInviteMsg()
  // The first was replaced by the second, which he declines.
  for (const createTime of [4, 5, 4, 5, 6]) {
    await stage.push('MSG_INVITE', { sendId: '7', roomID: 1, createTime })
    // Runs at both invitations of time 5, but the second finds nothing to remove. The repeated 4
    // and 5 stay silent and 6 is added, which makes three INVITE_ADD and one INVITE_REMOVE.
    if (createTime === 5) inviteProxy.removeInviteMsg('7')
  }
  expect([inviteProxy.getInviteList().length, stage.heardNames()]).toEqual([
    1,
    ['INVITE_REMOVE_ALL', 'INVITE_ADD', 'INVITE_ADD', 'INVITE_REMOVE', 'INVITE_ADD'],
  ])
})

test('who was in a match learns afterwards of an invitation that came meanwhile, if its sender still waits in a room', async () => {
  const { inviteProxy } = MVCMgr
  GlobalValue.isInBattle = true
  stage.open.add('TopLayerModule')
  for (const sendId of ['7', '8', '9']) await stage.push('MSG_INVITE', { sendId, roomID: Number(sendId) })
  // During the match this has to finish without asking the server, as no answer is given for it.
  await inviteProxy.tellOfMissed()
  GlobalValue.isInBattle = false
  stage.forget()
  void inviteProxy.tellOfMissed()
  await stage.answer({ userInfo: { status: USER_STATUS.OnlineBattle } })
  await stage.answer({ userInfo: { status: USER_STATUS.OnlineRoom } })
  await inviteProxy.tellOfMissed()
  // The first sender asked about is in a battle and passed over; the second, '8', waits in a room
  // and is announced. The last call asks nothing more.
  expect([stage.heard(), stage.asked]).toMatchObject([[['INVITE_ADD', { sendId: '8' }]], []])
})
