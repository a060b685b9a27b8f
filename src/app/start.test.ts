import { expect, it, vi } from 'vitest'
import { beginStart } from '#app/testing'
import { Config } from '#common/Config'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MainTimer } from '#framework/MainTimer'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { FakePage } from '#platform/headless/FakePage'
import { headlessPorts } from '#platform/headless/index'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { globals } from '#platform/util/globals'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'

const page = new FakePage({ VIDEOURL: 'battle/7' })
const ports = headlessPorts({ page })

/** The bundles that don't come. */
let offline = 'protos'
const { readBytes, readText } = ports.assets
const refused = (url: string) => new RegExp(`/(?:${offline})/`).test(url)
ports.assets.readBytes = (url) => (refused(url) ? Promise.reject(new Error('offline')) : readBytes.call(ports.assets, url))
ports.assets.readText = (url) => (refused(url) ? Promise.reject(new Error('offline')) : readText.call(ports.assets, url))

const complaints = vi.spyOn(console, 'error').mockImplementation(() => {})
const setProgress = vi.spyOn(FullViewLoading, 'setProgress')
const { tester, errors } = await beginStart(ports)

/** The names of what the facade and the screen's bus carry from now on. */
function listen(...names: string[]): string[] {
  const heard: string[] = []
  for (const name of names) {
    MVCMgr.facade.subscribe(name, { context: heard, notify: () => heard.push(name) })
    globalBus().addEventListener(name, () => heard.push(`bus ${name}`))
  }
  return heard
}

it('offers to try again after each failed load, and shows the progress until the login screen is open', async () => {
  for (const next of ['config|commui', 'config', 'Agreement', 'nothing']) {
    await tester.reads('加载失败，请检查网络后重试。')
    expect(tester.textOf('txtLoad')).toMatch(/^加载中\d\d?%$/)
    expect(findSight(sightsUnder(app.scene.root), 'btnRetry')?.x).toBe(0.5)
    offline = next
    await tester.tap('btnRetry')
  }
  complaints.mockClear()
  await tester.until(() => !FullViewLoading.instance)
  expect([tester.sees('comClick'), tester.sees('btnRetry')]).toEqual([true, false])
  expect(setProgress.mock.lastCall).toEqual(['mainStartup', 1])
  expect([errors, complaints.mock.calls]).toEqual([[], []])
})

it('has all models, the core mediators and everything for the login', () => {
  const models = Object.values(MVCMgr).filter((member) => member?.constructor.name.endsWith('Proxy'))
  expect(models).toHaveLength(14)
  expect(['ActivityMediator', 'MyGameMediator', 'GameLoginMediator'].filter((name) => !MVCMgr.facade.retrieveMediator(name))).toEqual([])
  expect(ModuleMgr.iconPanel).not.toBeNull()
  expect({ ...Config }).toMatchObject({
    serverHost: 'localhost',
    wss: '1',
    serverPort: 2001,
    clientProtos: {},
    serverProtos: {},
    nativeUrl: expect.stringMatching(/\.pem/),
  })
  expect(globals.lookup('_videoUrl')).toBe('battle/7')
})

it('has bound the shared widgets to their items', () => {
  const named = `ModalLayer WindowFrame GradeLittleStar GradeStar GradeInfoCom ImageLoaderCom ItemBox ItemBaseBox ItemEquipBox ItemTips ItemAttachedCom
    AttachedPicItem AttachedPropItem MoneyCom RedDotCom TitleIcon SkillIconItem SettingTips MatchLineUpPrompt`.split(/\s+/)
  const classes = {
    ...Object.fromEntries(named.map((item) => [item, item])),
    BlackTipsAtlasFont: 'GameBlackUI',
    BlackTipsGame: 'GameBlackUI',
    BlackTipsLobby: 'GameBlackUI',
    GameNotice: 'GameNoticeUI',
    ItemBaseBoxIconOnly: 'ItemBaseBox',
    IconCom: 'ActivityIconComp',
  }
  const bound = Object.keys(classes).map((item) => [item, FuiPackage.fuiClassOf(FuiPackage.itemUrl('commui', item))?.name])
  expect(Object.fromEntries(bound)).toEqual(classes)
})

it.each([
  [1560, 720, 1560, 720],
  [960, 720, 1280, 960],
  [1920, 1080, 1280, 720],
])('shows the whole design area on a canvas of %i x %i', (width, height, ...visible) => {
  const heard = listen(MainNotes.WINDOW_RESIZE)
  ports.screen.resize(width, height)
  expect([FuiRoot.inst.width, FuiRoot.inst.height]).toEqual(visible)
  expect([app.scene.find('Canvas')?.x, GlobalValue.renderScale]).toEqual([visible[0] / 2, width / visible[0]])
  expect(heard).toEqual(['WINDOW_RESIZE', 'bus WINDOW_RESIZE'])
})

it('notifies the game, the server and the voice service when the app goes to the background and returns', () => {
  const heard = listen(MainNotes.EVENT_OUT_GAME, MainNotes.EVENT_BACK_GAME)
  vi.spyOn(CMD.instance, 'backGroundCut').mockImplementation(() => void heard.push(`server ${GlobalValue.isOutGame}`))
  vi.spyOn(AgoraReMgr.instance, 'signOutGame').mockImplementation(async () => void heard.push('voice out'))
  vi.spyOn(AgoraReMgr.instance, 'backToGame').mockImplementation(async () => void heard.push('voice back'))
  const log = vi.spyOn(CMD.instance, 'operlog').mockImplementation(() => {})
  ports.screen.show(false)
  ports.screen.show(true)
  expect(heard).toEqual(['EVENT_OUT_GAME', 'server true', 'voice out', 'EVENT_BACK_GAME', 'voice back'])
  expect(log.mock.calls).toEqual([LogId.Log_1902, LogId.Log_1903].map((id) => [id, LogType.OutBattle]))
  expect(GlobalValue.isOutGame).toBe(false)
})

it('reports when the page gains or loses the focus, unless a tester has switched this off, and runs the timer in each frame', () => {
  const heard = listen(MainNotes.CANVAS_FOCUS_IN, MainNotes.CANVAS_FOCUS_OUT)
  page.focus(false)
  GlobalValue.debugRemovefocus = true
  page.focus(true)
  MainTimer.instance.node.on(MainTimer.ON_TIMER, (dt: number) => heard.push(dt.toFixed(2)))
  ports.clock.frame()
  expect(heard).toEqual(['bus CANVAS_FOCUS_OUT', '0.02'])
})

it('reports each script error once', () => {
  const report = vi.spyOn(CMD.instance, 'clientErrorLog').mockImplementation(() => {})
  const error = new Error('broken')
  for (const line of [7, 7, 8]) app.onScriptError?.('game.js', line, 'Uncaught', error)
  expect(report.mock.calls).toEqual([7, 8].map((line) => [ClientLogEnum.JS_ERROR, { file: error.stack, line, message: 'Uncaught', error: 'broken' }]))
})
