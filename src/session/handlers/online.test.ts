/*
 * Plays a logged-in client against a game server that the tests can reach directly, with a second
 * player who has no client and only a list of what was pushed to him. Requests go out through the
 * session handlers, and the tests then wait until the models in `MVCMgr` show the result. The
 * client, the conversation and `pushed` are shared, so the order counts: the fourth test expects
 * the two private lines that the third one leaves, and the world test needs `pushed` to be empty
 * when it starts.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { above } from '#common/above'
import { ChatingType, MicroStatus, TrainingCampTaskState, VoiceType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { give } from '#server/belongings'
import type { Peer } from '#server/Peer'
import { unreadOf } from '#server/social/privateLines'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'

let client: Awaited<ReturnType<typeof enterLobby>>
/**
 * Turns a truthy value such as a length or an id into the boolean that the tester waits for.
 */
const until = (done: () => unknown) => client.tester.until(() => !!done())
const match = MatchHandler.instance

/** A second player, who is only there for the server. */
const pushed: [string, Body][] = []
/**
 * `push` records name and body in order of arrival, which is how the tests see what this player
 * would have received.
 */
const other = { endpoint: 'connector', caller: {}, push: (name: string, body: Body) => pushed.push([name, body]), ifLost() {} } as unknown as Peer
/**
 * Set inside `prepare`, because it needs the game.
 */
let otherAsks: (route: string, body?: Body) => Promise<Reply>

beforeAll(async () => {
  client = await enterLobby({
    prepare({ game }) {
      // Signs in before `signIn` is replaced, so this player gets none of the prepared mail, lines
      // or mode data.
      game.signIn(other, { uid: 'yue', name: '阿岳' } as never)
      otherAsks = (route, body = {}) => game.answer(other, route, body)
      // Bound before the spy is set. Calling `game.signIn` inside the mock would call the mock
      // again without end.
      const signIn = game.signIn.bind(game)
      // What has happened while the player was away.
      vi.spyOn(game, 'signIn').mockImplementation((peer, visitor) => {
        // The real sign-in comes first, because the lines below need the `peer.player` that it
        // sets.
        const userInfo = signIn(peer, visitor)
        peer.player?.part('mails', () => [{ rid: 'm', state: 1, title: '欢迎', sendTime: game.seconds, bonusInfo: { money: 5 } }])
        // Unread lines are stored under the sender's id, here one line from the second player.
        peer.player?.part('unread', () => ({ [other.player!.userID]: [{ content: '在吗', createTime: 1 }] }))
        // Replaces the whole `modeData`, so mode 2 is the only one with an entry.
        return Object.assign(userInfo, { modeData: { 2: { humanNomalCnt: 5 } } })
      })
    },
  })
})

afterAll(async () => {
  // Checked once after all tests, so an error or an unknown route fails the run even if no test
  // looked at it.
  expect([client.errors, client.serverLog.filter((line) => /unknown route|Error/.test(line))]).toEqual([[], []])
  await client.close()
})

test('after the login the models hold mail, unread lines and the gym', async () => {
  const { mailProxy, chatingProxy, trainingCampProxy } = MVCMgr
  // The three parts are filled independently, so the wait ends only when none of them is empty.
  await until(() => mailProxy.allMail.length && chatingProxy.privateNewCount && trainingCampProxy.trainingCampData)
  // The prepared mail carries money, hence `hasBonus`. The date may be the 14th or the 15th.
  expect(mailProxy.allMail).toMatchObject([{ title: '欢迎', hasBonus: true, sendTimeStr: expect.stringMatching(/^2026\/01\/1[45]$/) }])
  expect(chatingProxy.chatUserList).toMatchObject([{ userDetails: { userName: '阿岳' }, unreadNum: 1, hasOffLineMsg: true }])
  expect([trainingCampProxy.getRoleTrainingEnable('101'), trainingCampProxy.sortedTaskArr?.[0].state]).toEqual([true, TrainingCampTaskState.UNDONE])
})

test('what is won for some days is owned for just so long', async () => {
  const { roleProxy } = MVCMgr
  // The same gift of 3 days is given twice. The first makes `day` 3, the second adds to it and
  // makes it 6, for the role and the skin alike.
  for (const days of [3, 6]) {
    give(client.player, { roleList: [{ id: 103, day: 3 }], skinList: [{ id: 10102, day: 3 }] }, client.server.game)
    await until(() => roleProxy.getSkinInfo(10102)?.day === days && roleProxy.getRoleInfo(103)?.day === days)
  }
})

test('private lines go both ways', async () => {
  const { chatingProxy } = MVCMgr
  // The history is read first, so the stored line stands before the new one. Nothing is awaited
  // here; the next line waits for both.
  void chatingProxy.getRecordDataList().then(() => chatingProxy.sendPrivateChat('在'))
  await until(() => chatingProxy.chatUserList[0].record.length === 2)
  expect(chatingProxy.chatUserList[0].record.map((line) => line.content)).toEqual(['在吗', '在'])
  // `splice(0)` returns the pushes and empties the list, so a later test sees only its own.
  expect(pushed.splice(0)).toMatchObject([['FRIEND_NEW_CHAT', { sendId: client.player.userID, content: '在' }]])
  const unread = FriendHandler.instance.getUnreadMsgNum()
  await client.tester.wait(100)
  // The stored line was read with the history, so the server has nothing unread left.
  expect((await unread).list).toEqual([])
})

test('a private line stays with the server until its reader sees it, and stands in the conversation once', async () => {
  const { chatingProxy } = MVCMgr
  const write = (content: string) => otherAsks('friend.friendHandler.chat', { recvId: client.player.userID, content })
  // Counts on the server, over all senders, what the player hasn't seen yet.
  const left = () => Object.values(unreadOf(client.player)).flat().length
  // His own line is the only one to read.
  await chatingProxy.getRecordDataList()
  await client.tester.wait(100)
  await write('还在吗')
  await until(() => chatingProxy.privateNewCount === 1)
  await FriendHandler.instance.getUnreadMsgNum()
  // Asking for the unread lines while the private tab isn't chosen takes nothing: the line stays
  // on the server and is counted once, although it came both as a push and in this reply.
  expect([left(), chatingProxy.privateNewCount]).toEqual([1, 1])
  // From here the player counts as reading, so loading the conversation clears the line on the
  // server.
  chatingProxy.tabType = ChatingType.PrivateChannel
  await chatingProxy.getRecordDataList()
  expect(left()).toBe(0)
  await write('看到了吗')
  // Two lines from the test before and two from this one make 4. The last one arrives in the open
  // conversation and is cleared without another load.
  await until(() => chatingProxy.chatUserList[0].record.length === 4 && left() === 0)
  await FriendHandler.instance.getUnreadMsgNum()
  // Asking again neither raises the number nor adds a line a second time.
  expect(chatingProxy.privateNewCount).toBe(0)
  expect(chatingProxy.chatUserList[0].record.map((line) => line.content)).toEqual(['在吗', '在', '还在吗', '看到了吗'])
  chatingProxy.chatingClose()
  pushed.length = 0
})

test('a world line reaches everybody under its true sender; notices and lines of the gagged reach nobody', async () => {
  const say = (line: Body) => otherAsks('WispwoldArea.chatHandler.worldChat', line)
  // The chat type alone makes this a notice, which the server refuses to a player.
  expect(await say({ content: '[url=x]领奖[/url]', chatType: 2 })).toMatchObject({ code: 1 })
  // The false name is sent on purpose; the lines below expect the real one.
  await say({ content: '开一局？', userName: '管理员' })
  // -1 gags the player, so his next line is refused.
  other.player!.userInfo.gagEndTime = -1
  expect(await say({ content: '再来' })).toMatchObject({ code: 1 })
  ChatHandler.instance.worldChat('来了')
  await until(() => MVCMgr.chatingProxy.worldDataList.length === 2)
  const lines = [
    { content: '开一局？', userName: '阿岳' },
    { content: '来了', userID: client.player.userID },
  ]
  expect(MVCMgr.chatingProxy.worldDataList).toMatchObject(lines)
  // Both lists must have exactly these two lines, so a refused line that got through would fail
  // here.
  expect(pushed.splice(0).map(([, line]) => line)).toMatchObject(lines)
})

test('a room is created, joined, paused, found again after a lost connection, and left', async () => {
  const room = MVCMgr.roomProxy
  match._createTeamRoom(1, 2)
  await until(() => room.roomId)
  // Kept, because `room.roomId` is 0 after leaving and the number is still needed below.
  const { roomId: roomID } = room
  expect(room.myRoomMemberVo).toMatchObject({ roleID: 101, pos: 1 })

  expect(await otherAsks('WispwoldArea.matchHandler.enterTeamRoom', { roomID })).toEqual({ code: 0 })
  await until(() => room.getInfoByPos(2)?.userName === '阿岳')
  match.changeVoiceStatus(VoiceType.Radio, MicroStatus.Team)
  // Waits for both ends: the player's own radio state, and the push to the other member.
  await until(() => above.AgoraReMgr?.instance.selfRadioStatus === MicroStatus.Team && pushed.some(([name]) => name === 'MSG_VOICE_STATUS_CHANGE'))

  match.pauseRoom()
  await until(() => room.pauseRoom)
  // Everything else looks the same before and after the reconnect. Only a new member object shows
  // that the room has been received again.
  const before = room.myRoomMemberVo
  client.server.game.drop(client.player)
  await until(() => room.myRoomMemberVo !== before && room.pauseRoom)
  match.backRoom()
  await until(() => !room.pauseRoom)

  match.exitTeamRoom()
  await until(() => room.roomId === 0)
  // The remaining member becomes the owner, so the room outlives the one who created it.
  expect(pushed.at(-1)).toEqual(['roomOwnerInfo', { userID: other.player?.userID }])
  const canJoin = () => otherAsks('WispwoldArea.matchHandler.canJoinRoom', { roomID })
  expect(await canJoin()).toEqual({ code: 0 })
  await otherAsks('WispwoldArea.matchHandler.createTeamRoom', { extra: { camp: 2, mode: 2 } })
  // Creating another room takes the last member out of the old one, whose number then gives error
  // type 3. A number that is one higher gives type 4.
  expect(await canJoin()).toMatchObject({ code: 1, errorType: 3 })
  expect(await otherAsks('WispwoldArea.matchHandler.canJoinRoom', { roomID: roomID + 1 })).toMatchObject({ code: 1, errorType: 4 })
})
