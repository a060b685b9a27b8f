/*
 * Puts a client in the lobby through lost connections, kicks and server pushes, and checks what
 * the player reads and what the models hold afterwards. Each test gets its own client and server
 * from `inLobby`. Where coming back has to fail, the fault is added before `game.drop`, so that it
 * is in place for the client's first attempt. The tests then wait for notes, words or requests:
 * `hear` collects the notes, and `asked` lists the requests for a route.
 */
import { expect, it, vi } from 'vitest'
import { inLobby } from '#app/session/testing'
import { BYTE_DEFINE, KICK_TYPE } from '#common/define/Enums'
import type { Fault } from '#server/Faults'
import { updateActivity } from '#server/handlers/activityHandler'
import { sendMail } from '#server/social/mail'
import { leaveLine } from '#server/social/privateLines'
import { setNews } from '#server/social/ties'

const RECONNECT = 'connector.reconnectHandler.reconnect'
const BACK = 'CLIENT_POMELO_RECONET_SUCCESS'
const OVERLAY = '正在重新连接'
const GIVEN_UP = '断开连接了，请点击确定重新登录游戏'

it('after a reconnect, the data is new, waiting requests get a reply, and only recorded routes are requested again', async () => {
  const { tester, game, player, CMD, GlobalValue, asked, hear, errors } = await inLobby()
  const notes = hear(BACK)
  const [plain, recorded] = ['WispwoldArea.playerHandler.backGroundCut', 'WispwoldArea.shareADHandler.watchShare']
  const replies: Record<string, unknown[]> = { [plain]: [], [recorded]: [] }
  for (const at of [plain, recorded]) {
    game.faults.add({ at, silent: true })
    CMD.instance.sendClientRequest(at, {}, ({ code }) => replies[at].push(code))
  }
  // The request has to be out before the drop; otherwise the count of two at the end wouldn't
  // prove that it was sent a second time.
  await tester.until(() => asked(recorded).length === 1)
  // Money and items change only in the server's record, with no push, so 4711 and 42 can reach the
  // client only through the reconnect. The room id is the reverse: 7 is set only in the client and
  // has to be 0 afterwards.
  player.userInfo.money = 4711
  player.userInfo.packData = [{ rid: '90', id: 801, amount: 42 }]
  const { MVCMgr } = await import('#framework/MVCMgr')
  MVCMgr.roomProxy.roomId = 7
  game.faults.add({ at: RECONNECT, silent: true })
  game.drop(player)
  await tester.wait(1000)
  expect(tester.words()).not.toContain(OVERLAY)
  await tester.reads(OVERLAY)

  await tester.until(() => replies[recorded].length > 0)
  expect(tester.words()).not.toContain(OVERLAY)
  await tester.wait(15_000)
  expect([GlobalValue.userInfo.money, MVCMgr.itemProxy.getItemTotalAmount(801), MVCMgr.roomProxy.roomId]).toEqual([4711, 42, 0])
  expect([replies[plain], asked(plain).length, asked(recorded).length]).toEqual([[200], 1, 2])
  expect(replies[recorded]).toEqual([expect.toSatisfy((code) => code !== 200)])
  // The request of the first attempt has been answered as lost, which starts no third.
  expect([asked(RECONNECT).length, notes.length, errors]).toEqual([2, 1, []])
  // The next loss is shown in the same way.
  game.faults.add({ at: RECONNECT, silent: true })
  game.drop(player)
  await tester.reads(OVERLAY)
})

it('fetches mail, private messages, activities and red dots that came while the connection was lost', async () => {
  const { tester, game, player } = await inLobby()
  const { mailProxy, chatingProxy, activityProxy, userProxy } = (await import('#framework/MVCMgr')).MVCMgr
  const friend = game.findPlayer('9001')!
  game.push(player, 'FRIEND_NEW_CHAT', { sendId: friend.userID, recvId: player.userID, content: '在吗', createTime: 1 })
  await tester.until(() => chatingProxy.chatUserList.length === 1)
  // Loads the conversation before the loss, so that the second read below would expose a list kept
  // from here.
  await chatingProxy.getRecordDataList()
  game.faults.add({ at: RECONNECT, silent: true })
  game.drop(player)
  // From here to `setNews` everything happens on the server while the player has no connection, so
  // the client can learn of it only once it is back.
  sendMail(player, { title: '巡夜', content: '' }, game)
  leaveLine(friend, player, '还在吗', game)
  updateActivity(player, 3, { data: { 1: 1 } }, game)
  setNews(player, BYTE_DEFINE.RECEIVE_GIFT, 1, game)
  await tester.until(() => chatingProxy.privateNewCount === 1 && mailProxy.allMail.some(({ title }) => title === '巡夜'))
  expect((await chatingProxy.getRecordDataList()).map(({ content }) => content)).toEqual(['在吗', '还在吗'])
  expect([activityProxy.getActivityData(3)?.activityData.data, userProxy.giftRedDot]).toEqual([{ 1: 1 }, true])
})

it('keeps a connection that has heartbeats, and replaces one without', async () => {
  const { tester, game, session, asked, hear } = await inLobby({ server: { heartbeat: 2 } })
  const notes = hear(BACK)
  await tester.wait(12_000)
  expect(asked(RECONNECT)).toEqual([])
  session.clock.stop()
  game.faults.add({ at: 'connector:heartbeat' })
  // Nothing drops the connection here, so the note proves that the client itself noticed the
  // missing heartbeats and connected anew.
  await tester.until(() => notes.length === 1)
})

it.for<Fault>([
  { at: 'connector:handshake', drop: true },
  { at: 'connector:handshake', reply: { code: 500 } },
])('bears %j five times in a row, and gives up at the sixth', async (fault) => {
  const { tester, game, player, ports, hear } = await inLobby()
  const notes = hear(BACK, 'EXIT_GAME')
  // Five failures use up the faults and the sixth try succeeds, which gives the first note. The
  // next drop meets no fault and gives the second. Six failures in a row end in `EXIT_GAME`
  // instead.
  game.faults.add({ ...fault, times: 5 })
  game.drop(player)
  await tester.until(() => notes.length === 1)
  game.drop(player)
  await tester.until(() => notes.length === 2)
  game.faults.add({ ...fault, times: 6 })
  game.drop(player)
  const { askToRetry } = await import('#session/guide/retryLoading')
  // Asks for another alert while the attempts are failing; the single `sureBtn` below shows that
  // the two don't pile up.
  askToRetry(() => {})
  await tester.reads(GIVEN_UP)
  expect([tester.words().includes(OVERLAY), tester.count('sureBtn')]).toEqual([false, 1])
  await tester.tap('sureBtn')
  expect([notes.map(([name]) => name), ports.restarts]).toEqual([[BACK, BACK, 'EXIT_GAME'], 1])
})

it.for<Fault>([
  { at: RECONNECT, silent: true },
  { at: RECONNECT, drop: true },
  { at: RECONNECT, reply: { code: 500 } },
  { at: RECONNECT, reply: { code: 1 } },
])('goes on trying while the connector can be reached, with pauses, whatever comes of it: %j', async (fault) => {
  const { tester, game, player, hear } = await inLobby()
  const notes = hear(BACK)
  // One more than the six failures that make the client give up in the test above. Without pauses,
  // quick refusals would use up all seven well before the 34 s are over, and the note would have
  // come already.
  game.faults.add({ ...fault, times: 7 })
  game.drop(player)
  await tester.wait(34_000)
  expect([notes.length, tester.words().includes(OVERLAY)]).toEqual([0, true])
  await tester.until(() => notes.length === 1)
})

it('logs in again when the server has forgotten the session, and says so if that fails', async () => {
  const { tester, game, player, GlobalValue, asked, hear } = await inLobby()
  const notes = hear(BACK)
  // Changed only on the server, so the cookie that the client still holds no longer matches.
  player.userInfo.loginCookie = 'forgotten'
  game.drop(player)
  await tester.until(() => notes.length === 1 && asked('getAllEmail').length > 0)
  expect(GlobalValue.userInfo.loginCookie).toBe(player.userInfo.loginCookie)

  player.userInfo.loginCookie = 'forgotten'
  game.faults.add({ at: 'connector.entryHandler.entry', drop: true })
  game.drop(player)
  await tester.reads(GIVEN_UP)
})

it.for([
  ['MAINTAIN', '游戏已断开连接', 1],
  ['LOGIN_ERROR', '登陆失败，请重新登录', 0],
  ['MULTIPLE_LOGIN', '你的账号已在异地登录\n请检查后重新登录', 0],
  ['GM_KICK', '01:00后可开始游戏', 0],
  ['GM_SEAL', '辱骂他人', 0],
  ['ANTI_ADDICTION', GIVEN_UP, 0],
] as const)('after the kick %s the player reads %j, and there are %i reconnects', async ([reason, words, reconnects]) => {
  const { tester, game, player, ports, session, asked } = await inLobby()
  const isFreezed = { GM_SEAL: 1, GM_KICK: 2 }[reason as string]
  session.syncServerTime()
  await tester.wait(500)
  // Has to come before the kick, which carries only its type, while the end and the reason are in
  // this push. `game.now()` is in milliseconds, `sealEndTime` in seconds. With at most 59.8 s left
  // the player reads 01:00, so the fraction isn't cut off.
  if (isFreezed) game.push(player, 'msgSeal', { isFreezed, sealEndTime: game.now() / 1000 + 59.8, sealReason: '辱骂他人' })
  game.kick(player, KICK_TYPE[reason])
  await tester.reads(words)
  await tester.wait(8000)
  const sure = reason === 'GM_SEAL' ? 'btnSure' : 'sureBtn'
  expect([asked(RECONNECT).length, tester.count(sure)]).toEqual([reconnects, 1])
  await tester.tap(sure)
  expect(ports.restarts).toBeGreaterThan(0)
})

it('shows no further alert after the player has logged in on another device, not even one whose caller still sets its buttons', async () => {
  const { tester, game, player, session } = await inLobby()
  game.kick(player, KICK_TYPE.MULTIPLE_LOGIN)
  await tester.reads('你的账号已在异地登录')
  // Emitted directly in the client, since the kick has ended the connection that a push would
  // need.
  session.m_pClientPomelo.emit('msgSeal', { isFreezed: 2 })
  await tester.wait(500)
  expect(tester.count('sureBtn')).toBe(1)
})

it('the page for a sealed account gets a complete user record', async () => {
  const { session, GlobalValue } = await inLobby()
  // Replaces the page, so that only its argument is checked: the push's fields in an instance of
  // the same class as the player's own record.
  const sealed = vi.spyOn(session.endAlerts, 'gmSealWin').mockReturnValue()
  session.m_pClientPomelo.emit('msgSeal', { isFreezed: 1, sealEndTime: -1, sealReason: '外挂' })
  expect(sealed.mock.lastCall?.[0]).toBeInstanceOf(GlobalValue.userInfo.constructor)
  expect(sealed.mock.lastCall?.[0]).toMatchObject({ sealEndTime: -1, sealReason: '外挂' })
})

it('reads the server’s time every 15 s, and at once when somebody has set the device’s clock', async () => {
  const { tester, game, ports, hear } = await inLobby()
  const { ServerTime } = await import('#common/ServerTime')
  const notes = hear('UPDATE_SERVER_TIME')
  // Puts the server's clock an hour ahead of the device's. It is built on `now()`, so the later
  // `setWall(0)` moves the device's time but not the server's.
  const ahead = ports.clock.wall() - ports.clock.now() + 3600_000
  game.options.now = () => ahead + ports.clock.now()
  const fault = () => Math.abs(ServerTime.instance.getTimeStamp() - game.now())
  await tester.until(() => notes.length === 2, 31_000)
  expect(fault()).toBeLessThan(200)
  ports.clock.setWall(0)
  // The next regular reading is nearly 15 s away, so 1.5 s is enough only if the change of the
  // clock is noticed by itself.
  await tester.wait(1500)
  expect(fault()).toBeLessThan(200)
})

it('takes the pushes that concern the whole client', async () => {
  const { tester, game, player, GlobalValue, hear } = await inLobby()
  const push = async (name: string, body: object) => {
    game.push(player, name, body)
    await tester.wait(600)
  }
  const changes = hear('USER_DATA_CHANGED')
  // Entries are merged by task: 4 and then 5 are added to `doing`, the `actNum` of 0 leaves the 20
  // as it is, and finishing 4 moves it to `finish`. Each push causes one note with `taskDaily`.
  await push('msgUpdateTaskDaily', { actNum: 20, doing: { taskID: 4, num: 1 } })
  await push('msgUpdateTaskDaily', { actNum: 0, doing: { taskID: 5, num: 2 } })
  await push('msgFinishTaskDaily', { taskID: 4 })
  expect(GlobalValue.userInfo.taskDaily).toEqual({ actNum: 20, doing: { 5: { num: 2 } }, finish: [4] })
  expect(changes.filter(([, { data }]) => data.taskDaily)).toHaveLength(3)

  await push('tipConfirm', { type: 1, content: '上<br/>下' })
  expect(tester.textOf('txtContent')).toBe('上\n下')
  await tester.tap('sureBtn')
  // In each round the second push finds the alert open and mustn't add another. The second round
  // shows that after closing it, the next push opens it again.
  for (const _ of [1, 2]) {
    await push('msgPackFullSendEmailTip', { bonusType: 1 })
    await push('msgPackFullSendEmailTip', { bonusType: 1 })
    expect([tester.count('sureBtn'), tester.textOf('sureBtn')]).toEqual([1, '前往邮箱'])
    await tester.tap('cancelBtn')
  }
  await push('MSG_ONLINE_ANNOUNCE', { content: '灯会开始了' })
  expect(tester.words()).toContain('灯会开始了')

  const exits = hear('EXIT_BATTLE')
  for (const res of [1, 2, 5]) await push('msgATBattleResult', { res })
  expect(exits).toHaveLength(2)
})
