/*
 * Checks how players, friends, residents and managers deal with each other, through real clients
 * on a local server. `start` opens a server with the options of one test, and `meet` logs a client
 * in and notes it for the cleanup. Requests go out through `area` and `lobby`, and pushes gather
 * in `received`, which the tests empty before a step whose pushes they count. To prove that
 * something was not sent, they first wait for a later answer or push, or call `catchUp`. State
 * that no request can set up quickly is written straight into the accounts.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { ActivityId, ChatContentType, FRIENDINDEX, GameModeID, HIDE_TYPE, ItemId, USER_STATUS } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { Body } from '#server/answers'
import { logBattle } from '#server/battle/booking'
import { playUnrecorded } from '#server/battle/Match'
import { Settlement } from '#server/battle/Settlement'
import { seatInBattle } from '#server/battle/testing'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import { recordsOf } from '#server/PlayerActivity'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { answerTeamCall, idleResidents, USUAL_ROOM } from '#server/residentRooms'
import { isTalkative } from '#server/residents'
import { mailsOf } from '#server/social/mail'
import { leaveLine } from '#server/social/privateLines'
import { noteRescues, tiesOf } from '#server/social/ties'
import { rowOf } from '#server/tables'
import { TestClient } from '#server/testing'

/**
 * One set of ports for the whole file. The clients and, unless a test sets `now`, the server read
 * the same clock.
 */
const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
// Keeps the output of the engine out of the test report.
for (const name of ['log', 'error', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

let server: LocalServer
const clients: TestClient[] = []

afterEach(async () => {
  // `splice(0)` empties the list while handing out its clients, so the next test begins with none.
  // They stop listening before the server closes.
  for (const client of clients.splice(0)) client.stopListening()
  await server.close()
})

async function start(options: ServerOptions): Promise<void> {
  // The test's own options come last and win over the defaults, which is how some tests bring
  // their own `now`.
  server = await startLocalServer({ port: 0, isBare: false, now: () => ports.clock.wall(), log: () => {}, ...options })
}

async function meet(uid: string): Promise<TestClient> {
  // Meeting the same uid again is a new login to the same account, with a new client whose
  // `received` starts afresh.
  const client = await TestClient.logIn(server, ports.clock, uid)
  clients.push(client)
  return client
}

/** Against bots that stand still. */
function playAlone({ player }: TestClient): void {
  const host = seatInBattle(server.game, [{ player }], { quiet: true })
  // Tells the host by hand what the player's client would report, first that it has loaded and
  // then that the opening was seen.
  host.onLoaded(player)
  host.onOpeningSeen(player)
}

test('only residents and seasoned guests have battles from before their first day here, below what they have played since', async () => {
  await start({ guest: 'human' })
  const { player } = await meet('lin')
  // Sixty counted games alone must not make up any past battles for a plain human guest.
  player.userInfo.modeData = { [GameModeID.free]: { totalGameCnt: 60 } }
  expect(fullCombatLogOf(player, server.game)).toEqual([])
  expect(fullCombatLogOf(server.game.residents[0], server.game)).toHaveLength(8)

  // Changed on the running server, so that Mei, who logs in after this, is a seasoned guest.
  server.game.options.guest = 'seasoned'
  const mei = await meet('mei')
  const guest = mei.player
  const played = { id: 1, startTime: server.game.seconds }
  logBattle(guest, played)
  // The spy catches the plans that the log promises, so that one of them can be played out below.
  const promise = vi.spyOn(server.game.records, 'promise')
  const log = fullCombatLogOf(guest, server.game)
  // Nine entries: the one just played on top, then eight that ended before this login, as many as
  // the resident has.
  expect([log.length, log[0], log.slice(1).every(({ endTime }) => endTime < guest.userInfo.loginTime)]).toEqual([9, played, true])
  // The log tells what the replay shows.
  const [, plan, startTime] = promise.mock.calls.find(([id]) => id === String(log[3].id))!
  // Plays the promised plan from its start time and settles it anew. The entry has to match in
  // full, so the plan must give the same battle each time.
  expect(log[3]).toEqual(new Settlement(playUnrecorded(plan(), startTime)).logEntry())

  // A like in the replay of such a battle counts for that one.
  const { id, label } = log[3]
  await mei.area('playerHandler.like', { userID: '9001', id })
  // Likes are kept by the label of the battle and then by its id.
  expect(guest.userInfo.likeInfo).toEqual({ [label]: { [id]: ['9001'] } })
})

test('whoever is blocked is not heard, invites nobody and comes to no room; strangers may be kept from inviting, and helpers from being recommended', async () => {
  await start({ guest: 'seasoned' })
  const [lin, mei, wang] = [await meet('lin'), await meet('mei'), await meet('wang')]
  const { game } = server
  // This is the live record of the account, so entries added or deleted here count from the next
  // check on.
  const { black } = tiesOf(lin.player)
  for (const blocked of [mei.player, ...game.residents]) if (blocked.userID !== '9006') black[blocked.userID] = game.seconds
  // Invitations name their sender in `sendId`, chat lines in `userID`.
  const pushedTo = (client: TestClient, name: string) => client.pushesOf(name).map(({ userID, sendId }) => sendId ?? userID)
  // Empties the array in place, so that the client goes on filling the same one.
  for (const client of clients) client.received.length = 0
  await mei.area('chatHandler.worldChat', { content: '有人吗' })
  // Once Wang has heard Mei's line, it has been handed out, and its absence at Lin's means
  // something.
  await wang.waitForPush('msgWorldChat')
  game.emit(lin.player, { type: 'login', count: 1 })
  await lin.waitForPush('MSG_INVITE')
  // Residents may talk more than once, hence the set for the chat. The invitations are compared as
  // a list, so there must be exactly one.
  expect([new Set(pushedTo(lin, 'msgWorldChat')), pushedTo(lin, 'MSG_INVITE')]).toEqual([new Set(['9006']), ['9006']])

  await lin.area('playerHandler.setFriendIndex', { index: FRIENDINDEX.FORBIDINVITE, value: true })
  game.emit(lin.player, { type: 'login', count: 1 })
  const room = game.rooms.create(lin.player, USUAL_ROOM)
  answerTeamCall(lin.player, game)
  // The status request is awaited before the pushes are read, so a second invitation would have
  // arrived by then. The list still holds only the one from before the setting.
  expect([await lin.area('playerHandler.getUserStatus'), pushedTo(lin, 'MSG_INVITE'), room.members.size]).toEqual([{ code: 0 }, ['9006'], 1])
  // FORBIDINVITE is still set, yet 9002 comes as soon as he isn't blocked: the setting stops
  // invitations, not those who answer the player's own call.
  delete black[9002]
  answerTeamCall(lin.player, game)
  expect([...room.members.keys()].map(({ userID }) => userID)).toEqual([lin.player.userID, '9002'])

  const recommended = async () => (await wang.lobby('friend.friendHandler.getRecommendList')).list.map(({ userID }: Body) => userID)
  noteRescues(lin.player, [wang.player.userID], game)
  expect(await recommended()).toContain(lin.player.userID)
  await lin.area('playerHandler.setFriendIndex', { index: FRIENDINDEX.FORBIDRECOMMEND, value: true })
  // Starts from an empty list, so that the check below shows that the second rescue wasn't noted.
  tiesOf(mei.player).rescuers = []
  noteRescues(lin.player, [mei.player.userID], game)
  // Wang had noted Lin before the setting, so it also has to hide rescuers who are already on a
  // list.
  expect(await recommended()).not.toContain(lin.player.userID)
  expect(tiesOf(mei.player).rescuers).toEqual([])
})

test('who has blocked somebody hears him neither in rooms nor in small circles, gets no thanks from him, and is offered neither him nor his room', async () => {
  await start({ guest: 'seasoned' })
  const [lin, mei, wang] = [await meet('lin'), await meet('mei'), await meet('wang')]
  const { game } = server
  const { black } = tiesOf(lin.player)
  for (const blocked of [mei.player, ...game.residents]) if (blocked.userID !== '9006') black[blocked.userID] = game.seconds
  const { inviteUsers } = await lin.area('inviteHandler.getInviteUsers')
  // Wang and 9006 are the only two whom Lin hasn't blocked.
  expect(inviteUsers.map(({ userID }: Body) => userID)).toEqual([wang.player.userID, '9006'])

  const activity = { activityID: ActivityId.Companions, oper: 'quickJionTeam' }
  // The limit lies between 59 and 60: the first is refused with a message about the credit score,
  // the second gets in.
  lin.player.userInfo.creditScore = 59
  expect(await lin.area('activityHandler.doActivity', activity)).toMatchObject({ code: 1, errMsg: expect.stringContaining('信誉分') })
  lin.player.userInfo.creditScore = 60
  expect(await lin.area('activityHandler.doActivity', activity)).toEqual({ code: 0 })
  const room = game.rooms.of(lin.player)!
  // Members are listed in the order in which they came, so 9006 was there first and Lin has joined
  // his room.
  expect([...room.members.keys()].map(({ userID }) => userID)).toEqual(['9006', lin.player.userID])

  // All others who wait are blocked, and his own room isn't among those that he could join.
  expect((await lin.area('activityHandler.doActivity', { ...activity, oper: 'getBronzeTeamList' })).data).toEqual({ roomList: [] })

  // Lin's block doesn't keep Mei out of a room that is not looked for through him, so the two can
  // end up together. That is the case in which her lines must be held back.
  for (const guest of [mei, wang]) game.rooms.enter(guest.player, room, {})
  // The guests are in the circle of the first resident.
  for (const [say, push] of [
    ['WispwoldArea.chatHandler.roomChat', 'msgRoomChat'],
    ['WispwoldArea.areaSmallCircleHandler.chat', 'msgSmallCircleChat'],
  ]) {
    for (const client of clients) client.received.length = 0
    // Mei speaks before Wang. When Wang's line has reached Lin, hers would have been there
    // already.
    for (const speaker of [mei, wang]) await speaker.lobby(say, { content: '在吗', circleID: '9001' })
    await lin.waitForPush(push)
    const speakersFor = (client: TestClient) => client.pushesOf(push).map(({ userID }) => userID)
    // Wang must hear Mei, which shows that her line was sent and only withheld from Lin. The
    // second argument names the kind of push if this fails.
    expect([speakersFor(lin).includes(mei.player.userID), speakersFor(wang).includes(mei.player.userID)], push).toEqual([false, true])
  }
  await mei.area('giftHandler.sendGift', { giftID: 3, receiveUserID: wang.player.userID, num: 1 })
  await wang.waitForPush('msgAppearRedPaper')
  // 9001 is blocked, so he must not thank Lin in a private line. Mei's red packet, which Wang has
  // just seen, must not have appeared at Lin's either.
  await lin.area('giftHandler.sendGift', { giftID: 1, receiveUserID: '9001', num: 1 })
  await lin.catchUp()
  expect([lin.pushesOf('msgAppearRedPaper'), lin.pushesOf('FRIEND_NEW_CHAT')]).toEqual([[], []])
})

test('who is blocked follows the player no longer, and is led neither into his room nor to his match', async () => {
  await start({ guest: 'human', battles: 'stepped' })
  const [lin, mei, wang] = [await meet('lin'), await meet('mei'), await meet('wang')]
  const ask = (client: TestClient, name: string, other: TestClient) => client.lobby(`friend.friendHandler.${name}`, { fuserID: other.player.userID })
  await ask(mei, 'addFollow', lin)
  // Leaves an unread line with Lin before the block, which the block has to clear away.
  await mei.lobby('friend.friendHandler.chat', { recvId: lin.player.userID, content: '讨厌' })
  // Without this, the wait below could be met by an older push of the follows.
  mei.received.length = 0
  await ask(lin, 'addBlack', mei)
  // The block works in both directions of the tie: Mei's list of follows is empty, and Lin has
  // lost the fan.
  expect([await mei.waitForPush('msgInitFollows'), lin.player.userInfo.fansNum]).toEqual([{ list: [] }, 0])
  // Nor do unread lines come back at each login.
  const { list: unread } = await lin.lobby('friend.friendHandler.getUnreadMsgNum')
  expect(unread.map(({ sendId }: Body) => sendId)).not.toContain(mei.player.userID)

  server.game.rooms.create(lin.player, USUAL_ROOM)
  await lin.area('chatHandler.worldChat', { content: '来人', chatType: ChatContentType.CONVENE })
  // Wang's copy shows that the call went out. After `catchUp`, Mei would have hers too if it had
  // been meant for her.
  await wang.waitForPush('msgWorldChat')
  await mei.catchUp()
  expect(mei.pushesOf('msgWorldChat').filter(({ userID }) => userID === lin.player.userID)).toEqual([])

  const { userID } = lin.player
  // Tries three ways to Lin: the list of teams, the list of matches to watch, and watching him
  // directly by his id. The last one matters because a client could ask for it without having seen
  // either list.
  const meets = async (client: TestClient) => {
    const { data } = await client.area('activityHandler.doActivity', { activityID: ActivityId.Companions, oper: 'getBronzeTeamList' })
    const { retList } = await client.area('audienceHandler.audienceTV', { channel: 'human' })
    const { code } = await client.area('audienceTVHandler.enterAudienceTVRoom', { audienceUserID: userID })
    return [data.roomList.some(({ users }: Body) => users.some((user: Body) => user.userID === userID)), userID in retList, code === 0]
  }
  playAlone(lin)
  // The same three questions with the same match running: Wang finds Lin each time, and Mei not
  // once.
  expect([await meets(wang), await meets(mei)]).toEqual([
    [true, true, true],
    [false, false, false],
  ])
  // In one room with him, he can watch him all the same.
  server.game.rooms.enter(mei.player, server.game.rooms.of(lin.player)!, {})
  // Only the direct way is asked about here. Sharing the room outweighs the block for watching.
  expect((await meets(mei))[2]).toBe(true)
})

test('friends read who can come: neither who has closed the page in his room, nor a spectator, whose client may not say that he has stopped', async () => {
  // The server reads this variable through `now`, so raising it moves the server's time without
  // waiting.
  let time = ports.clock.wall()
  await start({ guest: 'human', battles: 'stepped', now: () => time })
  const [lin, mei] = [await meet('lin'), await meet('mei')]
  const { game } = server
  playAlone(lin)
  await mei.area('audienceTVHandler.enterAudienceTVRoom', { audienceUserID: lin.player.userID })
  const statuses = [game.statusOf(mei.player)]
  // Just over two minutes. Mei's client has not said that it stopped watching, so the status has
  // to run out by itself.
  time += 121_000
  statuses.push(game.statusOf(mei.player))
  game.rooms.create(mei.player, USUAL_ROOM)
  statuses.push(game.statusOf(mei.player))
  game.drop(mei.player)
  // The connection ends a little later than `drop` returns, so the last status can't be read at
  // once.
  await ports.clock.until(() => !game.isOnline(mei.player))
  // Mei still has the room created above, but without a connection she counts as offline.
  expect([...statuses, game.statusOf(mei.player)]).toEqual([2, USER_STATUS.OnlineFree, USER_STATUS.OnlineRoom, USER_STATUS.Offline])
})

test('on each day another resident invites whoever has not come, and one red packet appears until it is grabbed, from nobody who is blocked', async () => {
  await start({ guest: 'seasoned' })
  const inviters: string[] = []
  const givers: string[][] = []
  // Five visits on three days: three on the first, then one on each of the next two. `entries`
  // adds the number of the visit, counted from 0.
  for (const [visit, day] of [0, 0, 0, 1, 2].entries()) {
    const now = ports.clock.wall() + day * DAY_SECONDS * 1000
    server.game.options.now = () => now
    const lin = await meet('lin')
    inviters.push((await lin.waitForPush('MSG_INVITE')).sendId)
    // A packet that has not come can only be told from a late one after catching up.
    await lin.catchUp()
    const packets = lin.pushesOf('msgAppearRedPaper')
    givers.push(packets.map(({ sendData }) => sendData.userID))
    // Grabbed on the second visit, so the first two visits show the packet and the third, still on
    // the same day, shows none.
    if (visit === 1) expect(await lin.lobby('pubActivity.redPaperHandler.grabRedPaper', packets[0])).toMatchObject({ code: 0 })
    // Blocked only after his packet of this day has been seen, so the block first shows on the day
    // after.
    if (day === 1) tiesOf(lin.player).black[9003] = 1
  }
  // The inviter stays the same within a day. Five visits on three days therefore give three
  // different inviters.
  expect([inviters[0] === inviters[1], new Set(inviters).size]).toEqual([true, 3])
  // Day 0 gives 9003, 9003 again and then nothing, since the packet was grabbed. Day 1 gives 9003
  // once more, and day 2, with him blocked, gives 9004.
  expect(givers).toEqual([['9003'], ['9003'], [], ['9003'], ['9004']])
})

test('the mailbox has its dot after each login until the last reward is taken, also for whoever left while it was open', async () => {
  await start({ guest: 'plain' })
  const dots: number[] = []
  // The first round only opens the mailbox and leaves without closing it. The second takes the
  // attachment of letter 1, the welcome letter with its 500 money.
  for (const request of ['openEmailUi', 'signEmail']) {
    const lin = await meet('lin')
    // Read right after the login, because the next request puts out the dot.
    dots.push(lin.player.userInfo.newEmail)
    await lin.area('playerHandler.openEmailUi')
    await lin.area(`playerHandler.${request}`, { rid: '1' })
  }
  // The login after the first round finds the dot again through `markRewards`. After the second
  // round no reward is left, so it stays at 0.
  expect([...dots, (await meet('lin')).player.userInfo.newEmail]).toEqual([1, 1, 0])
})

test('private lines whose answer is lost wait for the next one, with those that have come meanwhile', async () => {
  await start({ guest: 'plain' })
  const [lin, mei] = [await meet('lin'), await meet('mei')]
  const { game } = server
  leaveLine(lin.player, mei.player, '在吗', game)
  // The request is carried out, but its answer is dropped. The lines have then been taken on the
  // server without having reached Mei.
  game.faults.add({ at: 'friend.friendHandler.getUnreadMsgList', drop: true })
  // Never answered.
  mei.lobby('friend.friendHandler.getUnreadMsgList', { sendId: lin.player.userID }).catch(() => {})
  // Lin's second line has to fall into the time without a connection, so the test waits until the
  // server has noticed the loss.
  await ports.clock.until(() => !game.isOnline(mei.player))
  await lin.lobby('friend.friendHandler.chat', { recvId: mei.player.userID, content: '等你' })
  const back = await meet('mei')
  const fetch = async () => (await back.lobby('friend.friendHandler.getUnreadMsgList', { sendId: lin.player.userID })).list
  // The line whose answer was lost comes back ahead of the later one.
  expect((await fetch()).map(({ content }: Body) => content)).toEqual(['在吗', '等你'])
  // This time the answer arrived, so nothing is handed out twice.
  expect(await fetch()).toEqual([])
})

test('who takes no lines from strangers can be answered by those to whom he has written', async () => {
  await start({ guest: 'plain' })
  const [lin, mei] = [await meet('lin'), await meet('mei')]
  await lin.area('playerHandler.setFriendIndex', { index: FRIENDINDEX.FORBITMSG, value: true })
  const write = async (from: TestClient, to: TestClient) => (await from.lobby('friend.friendHandler.chat', { recvId: to.player.userID, content: '在吗' })).code
  // The three requests run one after another. Mei is a stranger at first and refused; Lin's own
  // line gets through and opens the way for her answer, so the same request then succeeds.
  expect([await write(mei, lin), await write(lin, mei), await write(mei, lin)]).toEqual([1, 0, 0])
})

test('what a new VIP level adds to the chat is worn at once, unless its privilege is hidden', async () => {
  await start({ guest: 'plain' })
  const { player } = await meet('lin')
  // The hide types count from 1 and the bits from 0, hence the minus one: a type with the value 3
  // would be bit 2, which is 4. Only the chat colour is hidden here.
  player.userInfo.noble = { ...player.userInfo.noble, level: 4, setUp: 1 << (HIDE_TYPE.chatColor - 1) }
  const before = player.userInfo.chatContentFrameID
  server.game.emit(player, { type: 'recharge', count: 1 })
  const { chatContentFrameID, chatFrameID, raceFrameID } = player.userInfo
  // The hidden privilege leaves its frame as it was, while the other two change at once with the
  // event.
  expect([chatContentFrameID, chatFrameID, raceFrameID]).toEqual([before, 202, 302])
})

test('after a start of the server, friends are in the circle that they share with residents, whoever logs in first; a full one takes nobody else in', async () => {
  // Both servers of this test use the same file, so the second one knows the accounts of the
  // first.
  const folder = mkdtempSync(join(tmpdir(), 'players-'))
  const options = { guest: 'seasoned', file: join(folder, 'players.json') } as const
  const circlesOf = async (client: TestClient): Promise<Body[]> => (await client.area('areaSmallCircleHandler.getSmallCircleList')).list
  await start(options)
  // Whoever has only logged in isn't kept.
  for (const uid of ['lin', 'mei']) await (await meet(uid)).area('playerHandler.signEmail', { rid: '1' })
  // Closed before the next one starts, so that two servers don't use the file at the same time.
  await server.close()
  await start(options)
  const lin = await meet('lin')
  const [{ users }] = await circlesOf(lin)
  // Mei has not logged in to this server. Her account comes from the file, and she must be in the
  // circle all the same.
  const friend = server.game.accountOf('mei')!
  expect(Object.keys(users)).toEqual(expect.arrayContaining([lin.player.userID, friend.userID]))

  const seats = rowOf('comm', 'smallCircleMaxMembers')!
  const { value } = seats
  // Lowers the limit to the present number of members, which makes the circle full without filling
  // it.
  seats.value = Object.keys(users).length
  const late = await circlesOf(await meet('wang'))
  // The row belongs to tables that outlive this server, so the old value is put back before the
  // check, which may throw.
  seats.value = value
  expect(late).toEqual([])
  // Tries again if a file in the folder is still busy.
  rmSync(folder, { recursive: true, maxRetries: 5 })
})

test('a week ends for all friends at once, whoever comes back first: only what was done in it counts, equal scores get equal places, and who has not played gets no letter', async () => {
  // A Thursday evening. Five days later it is Tuesday of the next week, so the first jump crosses
  // the end of a week.
  let time = Date.parse('2026-01-15T19:00:00+08:00')
  await start({ guest: 'plain', now: () => time })
  const play = (name: string, eliminations: number) => server.game.emit(server.game.accountOf(name)!, { type: 'finishCombat', count: 1, eliminations })
  // Gives for each player the places named in his letters about the weekly list, in the order of
  // his mailbox. Whoever got no such letter has an empty list.
  const places = () =>
    server.game.players.map((player) => mailsOf(player).flatMap(({ title, content }) => (title === '淘汰周榜揭晓' ? content.match(/第(\d+)名/)![1] : [])))
  for (const [name, eliminations] of Object.entries({ lin: 2000, mei: 1500, bao: 1500, wang: 0 })) {
    await meet(name)
    play(name, eliminations)
  }
  time += 5 * DAY_SECONDS * 1000
  await meet('mei')
  // Played in the new week, before the others are back. Added to the old one it would give Mei
  // 2500 and put her above Lin's 2000.
  play('mei', 1000)
  for (const name of ['lin', 'bao', 'wang']) await meet(name)
  // Lin is first with 2000, Mei and Bao share the second place with 1500 each, and Wang, with 0,
  // gets no letter.
  expect(places()).toEqual([['1'], ['2'], ['2'], []])
  // He still has the most in all.
  play('lin', 600)
  time += 7 * DAY_SECONDS * 1000
  // Only Lin comes back, yet Mei has her letter too: the first login after the end of the week
  // settles it for everybody.
  await meet('lin')
  // The second places are Mei first and Lin second. Bao has not played in that week, so he keeps
  // only his old letter.
  expect(places()).toEqual([['1', '2'], ['2', '1'], ['2'], []])
})

test("managers' measures also hold for residents, until they end", async () => {
  await start({ guest: 'manager' })
  const lin = await meet('lin')
  const { game } = server
  const [resident] = game.residents
  const punish = (methods: string, fields: object) => lin.lobby('connector.GMHandler.callingGMMethods', { methods, userID: resident.userID, ...fields })
  // Counts the resident's replies to one line. Lin's own line comes back as a push of the same
  // name, hence the minus one.
  const answers = async () => {
    lin.received.length = 0
    await lin.lobby('friend.friendHandler.chat', { recvId: resident.userID, content: '在吗' })
    await lin.catchUp()
    return lin.pushesOf('FRIEND_NEW_CHAT').length - 1
  }
  expect([game.statusOf(resident), await answers()]).toEqual([USER_STATUS.OnlineFree, 1])
  await punish('gagUser', { gagHour: 1 })
  expect([isTalkative(resident, game), await answers()]).toEqual([false, 0])
  lin.received.length = 0
  await lin.area('giftHandler.sendGift', { giftID: 1, receiveUserID: resident.userID, num: 1 })
  await lin.catchUp()
  // A gift brings no line of Lin's own, so here the list must be quite empty: a gagged resident
  // doesn't thank either.
  expect(lin.pushesOf('FRIEND_NEW_CHAT')).toEqual([])
  // Zero hours lift the gag, so that the silence after the next step can only come from the seal.
  await punish('gagUser', { gagHour: 0 })
  // Minus one seals without an end.
  await punish('sealUser', { sealHour: -1 })
  expect([game.statusOf(resident), idleResidents(game).includes(resident), await answers()]).toEqual([USER_STATUS.Offline, false, 0])
  // An end that equals the present second already counts as over.
  resident.userInfo.sealEndTime = game.seconds
  expect([game.statusOf(resident), await answers()]).toEqual([USER_STATUS.OnlineFree, 1])

  // While all who play are kept out, nobody has a streak of which a login could tell.
  const playing = game.residents.filter(({ status }) => status === USER_STATUS.OnlineBattle)
  for (const { userID } of playing) await punish('sealUser', { userID, sealHour: -1 })
  await meet('mei')
  // With no streak to tell of, neither Mei's login nor this request may fail.
  expect((await lin.area('audienceHandler.audienceTVpropelling', { propelling: 1 })).code).toBe(0)
})

test('likes for made-up ids add nothing to an account', async () => {
  await start({})
  const lin = await meet('lin')
  // Sets up a last battle by hand. The likes below carry no id of a battle, so they count for this
  // one.
  lin.player.part('lastBattle', () => ({ id: 7, label: 1 }))
  const replies = []
  // A resident and a short bot id are accepted, an unknown name and an overlong bot id are
  // refused.
  for (const userID of ['9001', 'AI1', 'nobody', `AI${'1'.repeat(900)}`]) replies.push((await lin.area('playerHandler.like', { userID })).code)
  expect(replies).toEqual([0, 0, 1, 1])
  // Only the two accepted ids are stored, under label 1 and battle 7.
  expect(lin.player.userInfo.likeInfo).toEqual({ 1: { 7: ['9001', 'AI1'] } })
})

test('managers reach players who are away, and testers get what they ask for', async () => {
  await start({ guest: 'manager' })
  const [manager, accused] = [await meet('lin'), await meet('mei')]
  const { userID, userInfo } = accused.player
  const manage = (methods: string, fields: object) => manager.lobby('connector.GMHandler.callingGMMethods', { methods, ...fields })
  await manager.area('tipOffHandler.tipOff', { beUserID: userID, ids: [2] })
  // The report is looked up by the name of the accused, although it was made with his id.
  const { data } = await manage('selectTipOff', { userID: userInfo.userName })
  expect(data).toMatchObject([{ beUserID: userID, state: 0 }])

  await manage('kickUser', { userID, reason: '挂机' })
  const detailsOf = async () => (await manager.area('playerHandler.getUserDetails', { userID })).userInfo
  // Being kicked must not leave a seal behind.
  expect((await detailsOf()).sealEndTime).toBe(0)
  await manage('warningUser', { userID, reason: '骂人', tipOffRid: data[0].rid })
  // The warning arrives as the newest letter, and it quotes the reason that the manager gave.
  expect(mailsOf(accused.player).at(-1)?.content).toContain('骂人')
  await manage('sealUser', { userID, sealHour: -1 })
  expect((await detailsOf()).sealEndTime).toBe(-1)

  // Noted before the item is added, since the account may have started with some money; the check
  // at the end expects five more.
  const { money } = manager.player.userInfo
  await manager.lobby('connector.GMHandler.callingMethods', { methods: 'addItem', id: ItemId.MONEY, amount: 5 })
  await manager.area('playerHandler.changeUserInfo', { userName: '守夜的人' })
  await manager.area('activityHandler.doActivity', { activityID: ActivityId.RoleGoals, oper: 'reset' })
  // A reset leaves an empty record for the activity rather than none.
  expect(recordsOf(manager.player)[ActivityId.RoleGoals].data).toEqual({})
  expect(manager.player.userInfo).toMatchObject({ money: money + 5, userName: '守夜的人' })
})
