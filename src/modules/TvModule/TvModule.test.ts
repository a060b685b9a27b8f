import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { BattleClient } from '#app/battles/testing'
import { battleClient } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { sendOwnWords } from '#battle/hud/talk/chat/sending'
import { SceneMediator } from '#battle/scene/SceneMediator'
import { BattleTime } from '#common/BattleTime'
import { AUDIENCE_TYPE, BattleChatChannel, GameModeID, RoleType, SEND_GIFT_TYPE, ShareType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { tvBus } from '#modules/TvModule/video/TvVideoBarrage'
import { app } from '#platform/engine/App'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { seatInBattle } from '#server/battle/testing'
import { framesOf } from '#server/battle/tuning'
import { USUAL_ROOM } from '#server/residentRooms'
import { pushInvitation } from '#server/social/invitations'
import { audienceOf } from '#server/tv/audience'
import { liveMatches } from '#server/tv/liveBattles'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { firstSubFile } from '#widgets/features/watchLive'

let client: BattleClient

const sent = (operation: string) => client.requests.filter(({ route }) => route.endsWith(`.${operation}`)).map(({ body }) => body)
const until = (done: () => boolean, limit = 60_000) => client.tester.until(done, limit)

async function tap(...names: string[]): Promise<void> {
  for (const name of names) {
    await client.tester.tap(name)
    await client.tester.wait(500)
  }
}

async function openChannels(): Promise<void> {
  if (!ModuleMgr.moduleIsOpen(UIDefine.TvModule)) await tap('TvModuleIconMediator')
  await tap('btnSeriesWin')
}

async function watch(): Promise<void> {
  await tap('btnAudience')
  await until(() => client.tester.sees('btnExit1') && !client.tester.sees('btnAudience'))
  await client.tester.wait(1000)
}

beforeAll(async () => {
  client = await battleClient({ server: { guest: 'seasoned' } })
  await client.tester.wait(6000)
  ModuleMgr.disposeModule(UIDefine.SevenDaysLogin)
})

afterEach(() => expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []]))

it('starts with the sub-file of the current minute', () => {
  expect([600, 59, 60].map((since) => firstSubFile(1000 + since, 1000))).toEqual([21, 1, 3])
  expect(firstSubFile(1000, 0)).toBe(1)
})

it('shows a winning streak at the icon, lists the channels, and refreshes them once a second at most', async () => {
  const { tester, server, player } = client
  await tap('TvModuleIconMediator')
  await tester.reads('戏台红袖')
  expect(tester.words()).toMatch(/7.*夜航船.*5.*霜降.*3.*戏台红袖/s)
  // Only players who aren't followed yet have the button.
  await tap('TvItemCom/btnFocus')
  expect(tester.sees('TvItemCom/btnFocus')).toBe(false)
  await tap('btnGhost')
  expect([tester.count('btnAudience'), tester.sees('labelWin')]).toEqual([1, false])

  await tap('btnRefurbish')
  server.game.push(player, 'msgRefreshAudienceTV')
  await tester.reads('点击太快啦')
  await tester.wait(1000)
  await tap('btnRefurbish')
  expect(sent('audienceTV').filter(({ oper }) => oper === 'refresh')).toHaveLength(2)

  await tap('leftPartCom/btnFocus')
  expect([tester.textOf('txtPage'), tester.sees('focusList/btnAudience')]).toEqual(['1/1', true])
  server.game.faults.add({ at: 'WispwoldArea.audienceHandler.audienceTVpropelling', reply: { code: 1, errMsg: '稍后再试' } })
  await tap('btnRecommed')
  const toggle = ModuleMgr.getOpenedModule(UIDefine.TvModule)!.mainWin!.getChildRecursive<FuiButton>('btnRecommed')
  expect([toggle.selected, GlobalValue.userInfo.propelling]).toEqual([false, 0])
  await tap('btnRecommed', 'btnClose')
  await until(() => !ModuleMgr.moduleIsOpen(UIDefine.TvModule))
  expect(tester.textOf('txtSerise')).toBe('7')
  await tester.wait(2000)
  const announce = () => server.game.push(player, 'msgPropellingHamburger', { userID: '9009', winningStreakCnt: 1000 })
  announce()
  await tester.reads('999+')
  await tester.wait(2000)
  // The first repetition doesn't lengthen the bubble's time, but the second one does.
  for (let i = 0; i < 2; i++) announce()
  await tester.wait(4000)
  expect(tester.sees('txtSerise')).toBe(true)
  await until(() => !tester.sees('txtSerise'), 2000)
})

it('the cards of followed players stand where they stood when the TV is opened again', async () => {
  const heights = []
  for (let i = 0; i < 2; i++) {
    await tap('TvModuleIconMediator', 'leftPartCom/btnFocus')
    await client.tester.wait(1500)
    heights.push(findSight(sightsUnder(app.scene.root), 'focusList/btnAudience')!.y)
    await tap('btnClose')
    await until(() => !ModuleMgr.moduleIsOpen(UIDefine.TvModule))
  }
  expect(heights[1]).toBe(heights[0])
})

it('plays a community video with comments; the video is hidden below other windows, and closes if it is removed', async () => {
  const { tester, server, player } = client
  await tap('TvModuleIconMediator', 'btnVideo')
  await tester.reads('视频UP主招募')
  ModuleMgr.closeModule(UIDefine.TvModule)
  await until(() => !tester.words().includes('视频UP主招募'))
  await tap('TvModuleIconMediator', 'btnVideo')
  server.game.faults.add({ at: 'WispwoldArea.areaCommunityVideoHandler.videoList', reply: { code: 1, errMsg: '稍后再试' } })
  await tap('btnRefresh')
  expect([tester.sees('txtFire'), tester.words()]).toEqual([false, expect.stringContaining('稍后再试')])
  await tap('btnRefresh')
  expect([tester.count('txtFire'), tester.textOf('txtFire')]).toEqual([6, '173'])

  ModuleMgr.getOpenedModule(UIDefine.TvModule)!.mainWin!.getChildRecursive<FuiList>('winList').scrollToView(8)
  await tap('winList/comIcon')
  await tester.reads('阿婆好！')
  const [film] = client.ports.overlay.videos
  Object.assign(film, { duration: 600, time: 0 })
  const facts = ['txtTitle', 'txtDate', 'txtHot', 'txtFans', 'btnFollow'].map((name) => tester.textOf(`comInfo/${name}`))
  expect(facts).toEqual(['阿婆带你逛萤谷', '2026-01-09', '203', '206', '已关注'])
  // Phones don't know the current time of a video, so all comments are stored for its beginning.
  await tester.wait(1000)
  await tap('btnSendBarrage')
  await tester.reads('你还没输入内容')
  const waiting = { inputCacheTxt: '[称号：守夜人]', shareContent: { shareType: ShareType.TITLE, titleID: 1 } }
  Object.assign(MVCMgr.chatingProxy, waiting)
  await tester.type('txtInput', '[b]好看[/b]')
  server.game.faults.add({ at: 'WispwoldArea.areaCommunityVideoHandler.chat', delay: 3000 })
  await tap('btnSendBarrage', 'txtInput')
  client.ports.input.type('\n')
  await tester.reads('操作过于频繁，请在5秒后重试')
  const chatInput = () => [MVCMgr.chatingProxy.inputCacheTxt, MVCMgr.chatingProxy.shareContent]
  await until(() => chatInput()[0] === '')
  expect(sent('chat')).toMatchObject([{ videoID: 9, content: '[b]好看[/b]', videoTime: 0 }])
  expect(sent('contentList')).toEqual([{ videoID: 9, timeIndex: 0 }])
  expect(chatInput()).toEqual(['', null])
  // A copied comment wasn't typed, so the chat's input keeps what waits there.
  Object.assign(MVCMgr.chatingProxy, waiting)
  await tester.wait(5000)
  tvBus().dispatchEvent(MainNotes.TVVIDEO_COPY_BARRAGE, '阿婆好！')
  await tap('btnSendBarrage')
  await until(() => sent('chat').length === 2)
  await tester.wait(500)
  expect(chatInput()).toEqual(Object.values(waiting))

  await tap('btnSendGift')
  await tester.reads('送给')
  expect(tester.sees('comVideoBox')).toBe(false)
  ModuleMgr.closeModule(UIDefine.Gift)
  await until(() => tester.sees('comVideoBox'))
  expect(film.playing).toBe(true)
  film.fail()
  await tester.reads('视频加载失败，点击重试')
  film.click()
  expect(film.playing).toBe(true)
  await tap('comHead')
  await until(() => !tester.sees('comVideoBox'))
  await tap('PersonalInfoWindow/btnClose')
  await until(() => tester.sees('comVideoBox'))
  askSure('连接已断开', () => {})
  await until(() => !tester.sees('comVideoBox'))
  await tap('sureBtn')
  await until(() => tester.sees('comVideoBox'))
  server.game.push(player, 'MSG_INVITE', { sendId: '9002', userName: '豆花不加糖', mode: GameModeID.free, camp: RoleType.HUMAN, roomID: 1 })
  await until(() => tester.sees('txtInviteCamp') && !tester.sees('comVideoBox'))
  await until(() => tester.sees('comVideoBox'))
  server.game.push(player, 'MsgCommunityVideo', { idsRemove: [9] })
  await tester.reads('视频已下架')
  await tester.wait(500)
  expect(tester.sees('comVideoBox')).toBe(false)
})

it('a spectator gets answers in the chat, sends a gift, follows another hero and returns to the TV', async () => {
  const { tester } = client
  await openChannels()
  await watch()
  expect(CombatApi.viewEntity?.ownerBattleUserId).toBe('9010')
  sendOwnWords(BattleChatChannel.Audience, '加油')
  await until(() => tester.count('ChatRecordItem') === 2)
  AudienceTvHandler.instance.sendGift(1, '9010', 1, SEND_GIFT_TYPE.Audience)
  await until(() => tester.sees('giftRecordUI/tfNum'))

  await tap('watchTargetSwitch/AliveInfo')
  const followed = CombatApi.viewEntity!.ownerBattleUserId
  expect(followed).not.toBe('9010')
  await until(() => sent('switchChannel').at(-1)?.audienceUserID === followed)

  await tap('btnExit1', 'cancelBtn', 'btnExit1', 'sureBtn')
  await until(() => tester.sees('btnAudience') && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  expect([sent('exitAudience').length, GlobalValue.isAudience]).toEqual([1, false])
})

it('each tap on a slow line asks for the battle that the card shows by then, also for the first one again; none opens once the TV is closed', async () => {
  const { tester, server, player } = client
  await openChannels()
  const asked = sent('enterAudienceTVRoom').length
  const tv = AudienceTvHandler.instance
  const enterRoom = tv.enterRoom.bind(tv)
  let endDelay = () => {}
  const delay = new Promise<void>((resolve) => {
    endDelay = resolve
  })
  const slowly = vi.spyOn(tv, 'enterRoom').mockImplementation(async (...whom) => {
    const reply = await enterRoom(...whom)
    await delay
    return reply
  })
  await tap('btnAudience', 'btnAudience', 'btnGhost', 'btnAudience', 'btnSeriesWin', 'btnAudience', 'btnClose')
  await until(() => !ModuleMgr.moduleIsOpen(UIDefine.TvModule))
  endDelay()
  slowly.mockRestore()
  await tester.wait(5000)
  const [first, second, ...last] = sent('enterAudienceTVRoom').flatMap(({ audienceUserID }, i) => (i < asked ? [] : audienceUserID))
  expect([second === first, last]).toEqual([false, [first]])
  expect([GlobalValue.watchRecord, audienceOf(server.game).has(player)]).toEqual([false, false])
})

it('a running match can be watched with a minute of delay; who is invited meanwhile learns of it when he is back', async () => {
  const { tester, server } = client
  const [, resident] = server.game.residents
  // This streak puts the player on the last card, the one that the tester taps.
  resident.userInfo.modeData[GameModeID.free].winningStreakCnt = 4
  const host = seatInBattle(server.game, [{ player: resident }], { quiet: true })
  host.onLoaded(resident)
  host.onOpeningSeen(resident)
  const play = async (ms: number) => {
    host.advance(framesOf(ms))
    await tester.wait(ms)
  }
  await play(5000)
  await openChannels()
  const pause = vi.spyOn(MVCMgr.roomProxy, 'pauseRoom', 'get').mockReturnValue(true)
  await tap('btnAudience')
  await tester.reads('观战正在准备中')
  await play(60_000)
  await tap('btnAudience')
  await tester.reads('是否离开房间前往观战')
  pause.mockRestore()
  await tap('cancelBtn')
  await watch()
  expect(CombatApi.viewEntity?.ownerBattleUserId).toBe(resident.userID)
  // Also plays sub-files that did not exist at the beginning.
  for (let i = 0; i < 7; i++) await play(10_000)
  expect(BattleTime.inst.passedTime).toBeGreaterThan(65_000)

  const friend = server.game.findPlayer('9001')!
  pushInvitation(friend, client.player, server.game.rooms.create(friend, USUAL_ROOM), server.game)
  await tester.wait(1000)
  expect(tester.sees('btnbig')).toBe(false)
  await tap('btnExit1', 'sureBtn')
  host.abort()
  await until(() => tester.sees('btnbig'))
  server.game.rooms.leave(friend)
  await until(() => tester.sees('btnAudience') && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
})

it('leaves the audience room if a recording cannot be loaded, and shows a message if it is interrupted', async () => {
  const { tester, server, player } = client
  await openChannels()
  const id = String(liveMatches(server.game).at(-1)!.plan.battleID)
  const files = server.game.records.get(id)!
  server.game.records.set(id, [])
  const left = sent('exitAudience').length
  await tap('btnAudience')
  await until(() => sent('exitAudience').length > left)
  expect(audienceOf(server.game).has(player)).toBe(false)
  server.game.records.set(id, files)
  await watch()
  server.game.records.set(id, [])
  await until(() => tester.words().includes('比赛画面已中断'), 120_000)
  await tap('sureBtn')
  await until(() => tester.sees('btnAudience') && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  server.game.records.set(id, files)
})

it('after the end of a live match the spectator leaves the audience room and returns to the lobby', async () => {
  const { tester, server, player } = client
  await openChannels()
  await watch()
  // The question whether to leave goes when the match is over.
  await tap('btnExit1')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.GameoverAnim), 900_000)
  await tester.reads('点击空白处继续')
  await tester.wait(3000)
  expect(tester.sees('sureBtn')).toBe(false)
  await tap('hint')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.Settlement))
  await tester.wait(3000)
  await tap('btnClose')
  // No card may be left: the end of this match can be the end of the last streak.
  await until(() => tester.sees('btnSeriesWin') && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  expect([audienceOf(server.game).has(player), GlobalValue.isAudience]).toEqual([false, false])
  expect(client.ports.audio.playing.map(({ clip }) => clip)).toContain('town')
  await tap('btnClose')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.TvModule))
})

it('a recording whose battle cannot be built leaves the lobby with its music', async () => {
  vi.spyOn(SceneMediator.prototype, 'createScene').mockImplementationOnce(() => {
    throw new Error('地图不存在！')
  })
  await AudienceTvHandler.instance.getVideoUrl('sample', null, null, (url) => RecordPlayer.inst.watchWholeRecord(url, '9001', AUDIENCE_TYPE.RECORD))
  await client.tester.reads('加载失败')
  await until(() => client.ports.audio.playing.some(({ clip }) => clip === 'town'))
  await until(() => client.serverLog.splice(0).length > 0)
  expect(client.errors.splice(0)).toMatchObject([{ message: '地图不存在！' }])
})

it('a recording can be paused and played at several speeds, up to its settlement', async () => {
  const { tester } = client
  const played = async () => {
    const before = BattleTime.inst.passedTime
    await tester.wait(1000)
    return Math.round((BattleTime.inst.passedTime - before) / 1000)
  }
  await AudienceTvHandler.instance.getVideoUrl('sample', null, null, (url) => RecordPlayer.inst.watchWholeRecord(url, '9001', AUDIENCE_TYPE.RECORD))
  await until(() => tester.sees('btnPause') && BattleTime.inst.passedTime > 1000)
  const speeds = [await played()]
  for (const button of ['btnPause', 'btnPause', 'switchSpeed', 'switchSpeed']) {
    await tap(button)
    speeds.push(await played())
    // During a pause there are no sounds of walking.
    if (speeds.at(-1) === 0) expect(client.ports.audio.playing.map(({ clip }) => clip)).toEqual(['wind'])
  }
  expect([speeds, tester.textOf('totalTime')]).toEqual([[1, 0, 1, 2, 4], expect.stringMatching(/^0[2-9]:\d\d$/)])
  // The controls leave by themselves, also during a pause.
  await tap('btnPause')
  await until(() => tester.sees('btnAppear'), 6000)
  await tap('btnAppear', 'btnPause', 'btnExit')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.GameoverAnim), 200_000)
  await tester.wait(500)
  expect(tester.sees('sureBtn')).toBe(false)
})
