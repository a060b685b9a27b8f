/*
 * Exercises the invitation dialog end to end: the tests open it, tap its buttons and compare what
 * the player reads with what the simulated game holds. One `town` serves all of them, so rooms,
 * invitations and calls left by one test are still there for the next, and the order of the tests
 * matters. Values of the player that a test bends, such as game counts or ghosts, are put back at
 * its end, and rooms that were joined are left again. Two tests skip the dialog and call the
 * sorting and the search for nearby players directly.
 */
import { expect, test } from 'vitest'
import { FRIENDINDEX, GameModeID, InvitePageType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { distanceText, InvitePage, sortList } from '#modules/Invite/send/candidates'
import { findNearby } from '#modules/Invite/send/nearby'
import { forbids } from '#server/social/ties'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { passesJoinChecks } from '#widgets/features/social/joinChecks'
import { Town } from '#widgets/features/social/testing'

const town = new Town()
const room = () => town.game.rooms.of(town.client.player)
const open = (type: InvitePageType) => ModuleMgr.openModule(UIDefine.Invite, true, { type })

/**
 * Takes the player out of the game's room and then pushes the news, so that the client gives up
 * the room too. Without this, the next test would start with the player still in a room.
 */
async function leaveRoom(): Promise<void> {
  town.game.rooms.leave(town.client.player)
  town.game.push(town.client.player, 'leaveRoom', { userID: town.me.userID })
  await town.tester.wait(1000)
}

// True and larger values sort first. Recommended: 'poor' (9 games) and 'strong' (3) count as
// experienced, 'new' (2) doesn't, and 'poor' wins the tie by being of the other sex. Followed:
// 'poor' drops to the end for a credit score of 50 in spite of 99 stars, and 'new' leads because
// its createDate equals today, 9. Nearby: credit again comes before distance, so 2 km beats 1 km
// and the 9 km of 'poor' don't help.
test('each page sorts in its own way; distances are shown as text', () => {
  const me = { sex: 1, city: '萤谷', province: '南', today: 9 }
  const stars = (humanStar: number) => ({ [GameModeID.free]: { humanStar } })
  const players = [
    { userID: 'poor', creditScore: 50, humanGameCnt: 9, sex: 2, modeData: stars(99), distance: 9 },
    { userID: 'new', creditScore: 60, humanGameCnt: 2, sex: 2, createDate: 9, distance: 1 },
    { userID: 'strong', creditScore: 99, humanGameCnt: 3, sex: 1, modeData: stars(5), distance: 2 },
  ]
  const orders = [InvitePage.recommended, InvitePage.followed, InvitePage.nearby].map((page) => sortList(page, players, me).map(({ userID }) => userID))
  expect(orders.map(String)).toEqual(['poor,strong,new', 'new,strong,poor', 'strong,new,poor'])
  expect([0.004, 0.5, 1.9, 3].map(distanceText)).toEqual(['≤10米', '500米', '1公里', '≥3公里'])
})

test('a phone sends its location as soon as it is known', async () => {
  const { ports, player } = town.client
  const place = () => player.part<object>('place', () => ({}))
  ports.facts.isNative = true
  const early = findNearby(() => true)
  // Longer than the 5000 ms for which the search waits for a position. None arrives, so nothing is
  // sent and the stored place stays empty. That also leaves the once-only report undone, which is
  // why the second search can still send one.
  await town.tester.wait(6000)
  expect([(await early)?.length !== 0, place()]).toEqual([true, {}])
  const found = findNearby(() => true)
  await town.tester.wait(1000)
  // The position arrives while the second search is still polling, so the next poll ends the wait
  // and the coordinates go out before the players are requested.
  OpenTarnApi.GPSRefresh(31.2, 121.5)
  await town.tester.wait(1000)
  ports.facts.isNative = false
  expect([(await found)?.length !== 0, place()]).toEqual([true, { latitude: 31.2, longitude: 121.5 }])
})

test('a player who has only played ghosts can accept invitations, but not calls', async () => {
  const games = GlobalValue.userInfo.getModeData(GameModeID.free)
  // Kept to be put back at the end, because the later tests accept invitations with the same
  // player.
  const { humanNomalCnt } = games
  const request = { mode: GameModeID.free, camp: RoleType.HUMAN }
  games.humanNomalCnt = 1
  // With one normal game, only the personal invitation passes; both kinds of calls are refused
  // with the toast about 3 completed games.
  expect((['invitation', 'listedCall', 'chatCall'] as const).map((way) => passesJoinChecks(way, request))).toEqual([true, false, false])
  await town.tester.reads('完成3局比赛后,才能组队参与')
  games.humanNomalCnt = humanNomalCnt
})

test('a call for hunters needs a ghost; an expired trial ghost does not count', async () => {
  const [call] = MVCMgr.chatingProxy.getValidConveneList()
  const { mode } = call
  const ghosts = MVCMgr.roleProxy.getGhostRoleList(TypeDefine.USE_TYPE_ALL)
  // Copies of the two fields, not references to the ghosts: the next line overwrites the ghosts
  // themselves. With both fields at 0 a ghost is still in the list but no longer counts as owned.
  const terms = ghosts.map(({ forever, day }) => ({ forever, day }))
  for (const ghost of ghosts) Object.assign(ghost, { forever: 0, day: 0 })
  // Must happen before the dialog opens, since the rows are built from the calls at that moment.
  // The row then refuses in its own check, before any attempt to join.
  call.mode = GameModeID.hunting
  open(InvitePageType.Recv)
  await town.tapAt('召集', 'btnAccept')
  await town.tester.reads('尚未拥有审判者，无法接受邀请哦')
  for (const [i, ghost] of ghosts.entries()) Object.assign(ghost, terms[i])
  call.mode = mode
})

test("a resident's invitation opens its room, and a call is removed if its room does not exist any more", async () => {
  const { tester } = town
  open(InvitePageType.Recv)
  await town.tapAt('邀请你加入自由赛·五行队伍', 'btnAccept')
  await tester.until(() => tester.sees('btnLeave'))
  // Two members are the resident and the player. The dialog is closed because a successful join
  // closes the whole module.
  expect([room()?.members.size, ModuleMgr.moduleIsOpen(UIDefine.Invite)]).toEqual([2, false])
  await leaveRoom()

  open(InvitePageType.Recv)
  await town.tapAt('召集', 'btnAccept')
  await tester.reads('房间已解散')
  // The call went from the model as well as from the list, as its room was gone. The one button
  // left belongs to a personal invitation, which "btnClear" then removes.
  expect([tester.count('btnAccept'), MVCMgr.chatingProxy.getValidConveneList()]).toEqual([1, []])
  await tester.tap('btnClear')
  await tester.reads('还没有收到邀请')
})

test("whoever accepts a friend's first invitation, whose room is gone, comes into the room of the second one", async () => {
  const friend = await town.meet('friend', '灯下的朋友')
  const inviteMe = async () => {
    await friend.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.free } })
    expect(await friend.lobby('friend.friendHandler.invite', { recvId: town.me.userID })).toMatchObject({ code: 0 })
  }
  await inviteMe()
  await town.tester.reads('灯下的朋友')
  open(InvitePageType.Recv)
  await town.tester.reads('组队邀请')
  // The dialog is already open here, so its row holds the first invitation while that room
  // disappears. The second invitation reaches only the model; accepting must look it up there, or
  // the player would be sent to the old room.
  await friend.area('matchHandler.exitTeamRoom')
  await inviteMe()
  await town.tester.wait(500)
  await town.tapAt('灯下的朋友', 'btnAccept')
  await town.tester.until(() => town.tester.sees('btnLeave'))
  expect(room()?.members.has(friend.player)).toBe(true)
  await leaveRoom()
})

test('an empty seat opens the invitations; each player can be invited only once in a while', async () => {
  const { tester, game } = town
  const other = await town.meet('other', '隔壁的灯客')
  // Sex and number of wins are sort keys of the recommended page, and that page shows only five
  // players at a time, so rank decides whether this player has a row to tap.
  other.player.userInfo.modeData[GameModeID.match5v1].humanWinCnt = 999
  other.player.userInfo.sex = 2
  await tester.wait(3000)
  // Forgets earlier pushes, so that the count of exactly one invitation further down starts from
  // here.
  other.received.length = 0
  CreateRoomRule.inst.openRoomWin(RoleType.HUMAN, GameModeID.free)
  await tester.until(() => tester.sees('btnLeave'))
  await tester.wait(2500)
  await tester.tap('item2')
  await town.tapAt('隔壁的灯客', 'btnInvite')
  expect(await other.waitForPush('MSG_INVITE')).toMatchObject({ sendId: town.me.userID, roomID: room()?.roomID })
  // The second tap falls into the pause after the first invitation: the progress bar shows and no
  // second push is sent.
  await town.tapAt('隔壁的灯客', 'btnInvite')
  await tester.until(() => tester.sees('progCool'))
  expect(other.pushesOf('MSG_INVITE')).toHaveLength(1)
  const first = town.textsOf('labName')
  await tester.tap('btnChange')
  // The check for a non-empty list is needed because `every` is true for an empty one, which would
  // end the wait before any new player is shown.
  await tester.until(() => town.textsOf('labName').length > 0 && town.textsOf('labName').every((name) => !first.includes(name)))
  await tester.wait(5000)

  await tester.tap('tabNearby')
  await tester.reads('公里')
  await tester.tap('tabFollow')
  await tester.until(() => String(town.textsOf('labName')) === '提灯的阿婆,豆花不加糖,更夫老周')
  // Three faults use up one round of invitations to the three followed players. As all of them
  // fail, the refusal is shown, and as a failed invitation starts no pause, the second tap can
  // send them all again.
  game.faults.add({ at: 'friend.friendHandler.invite', times: 3, reply: { code: 1, errMsg: '对方不在线' } })
  await tester.tap('btnInviteAll')
  await tester.reads('对方不在线')
  await tester.tap('btnInviteAll')
  await tester.reads('已经成功发出邀请')
  expect(room()?.members.size).toBe(4)
  await tester.tap('btnChange')
  // Both buttons draw on the same cooldown, so a tap on one right after the other is turned down.
  await tester.tap('btnRefresh')
  await tester.reads('点击太频繁了')
  await leaveRoom()
  expect(ModuleMgr.moduleIsOpen(UIDefine.Invite)).toBe(false)
})

test('an invitation to a circle can be accepted, the circle can be left, and invitations can be blocked', async () => {
  const { tester } = town
  open(InvitePageType.Circle)
  await tester.reads('当前还能加入4个')
  // A tip of the top layer can cover the tabs for some time.
  await tester.wait(10_000)
  await tester.tap('btnRecive')
  // An invitation whose circle can't be joined: accepting it only makes its row disappear. The
  // number of free places changes with the next one, from 4 to 3.
  town.game.push(town.client.player, 'msgSmallCircleInvite', { circleID: '1', userID: '1', userName: '散了伙的' })
  await town.tapAt('散了伙的', 'btnAccept')
  await tester.until(() => !tester.words().includes('散了伙的'))
  await tester.wait(1000)
  await tester.tap('btnAccept')
  await tester.reads('当前还能加入3个')
  await tester.tap('btnMyCircle')
  await town.tapAt('更夫老周', 'btnExit')
  await town.agree('是否要退出')
  await tester.reads('当前还能加入4个')
  // Leaving a circle keeps the player on the same tab instead of jumping back to the first.
  expect(ModuleMgr.getOpenedModule(UIDefine.Invite)!.mainWin!.getController('btnC').selectedIndex).toBe(1)
  await tester.tap('btnShield')
  // Asks the game's side, not the button, so the switch must really have been sent.
  await tester.until(() => forbids(town.client.player, FRIENDINDEX.SMALLCIRCLEINVITE))
})
