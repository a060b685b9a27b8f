import { above } from '#common/above'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { FrameRate, LogId, LogType } from '#common/define/Enums'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { CMD } from '#net/CMD'
import { PomeloScoket } from '#net/PomeloScoket'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { timers } from '#platform/engine/time'
import type { FullUserRecord } from '#session/login/loginRecords'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { sessionHooks } from '#session/sessionHooks'
import { ModuleIconConfig } from '#tables/readers/ModuleIconConfig'

/** Everything between the connector's yes and the lobby. Each step relies on those before it. */
export function onAuthResult(session: ServerLogicMediator, { roleData, packData, ...user }: FullUserRecord): void {
  ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.enter_click)
  ServerTime.instance.init(user.loginTime * 1000)
  session.clock.start()

  MVCMgr.roleProxy.initRole(roleData)
  MVCMgr.itemProxy.init(packData)
  MVCMgr.userProxy.init(user)

  above.SoundMgr?.instance.init()
  setFrameRate()
  setAntiAlias()
  SettingsMgr.inst.init()
  setDiagnostics()

  sessionHooks.GameGuideLoadMgr.load()
  session.loginCompleteCallback?.(true)
  if (GlobalValue.isGameManager) withTools(() => sessionHooks.createGmMenu())
  showDelayedQueue(session)

  const { userID, TencentToken } = GlobalValue.userInfo
  OpenTarnApi.onLogin(userID, TencentToken)
  ChannelFun.onAuthResult?.()
  CMD.instance.operlog(LogId.Log_2000, LogType.OutBattle, [ChannelFun.connectorEntryParam?.deviceName])
}

// --- what the player has chosen, else what suits the device

function setFrameRate(): void {
  const stored = LocalStorageMgr.instance
  if (stored.getFirstFrameRateLocalStorage()) stored.setInitFrameRate()
  else stored.setFrameRateLocalStorage(Config.isPhone ? FrameRate.FRAME_30 : FrameRate.FRAME_60)
}

function setAntiAlias(): void {
  const stored = LocalStorageMgr.instance
  if (stored.getFirstAntiAliasLocalStorage()) stored.setInitAntiAliasLocalStorage()
  else stored.setAntiAliasEnabled(!Config.isPhone)
}

// --- for those who work on the game

/** Ordinary players of public servers get none; a tester's password keeps the console. */
function setDiagnostics(): void {
  DebugValue.isDebug = GlobalValue.isGameManager || (Config.serverHost?.includes('192.168') ?? false)
  if (DebugValue.isDebug) {
    app.setStatsVisible(true)
    withTools(() => sessionHooks.createDebugBar())
  } else if (!Config.pwd) {
    PomeloScoket.DEBUG = false
    app.setStatsVisible(false)
    for (const method of ['group', 'groupCollapsed', 'groupEnd', 'log', 'warn', 'error', 'info'] as const) console[method] = () => {}
  }
}

/** For tools whose code is in the bundle "DebugModule", which ordinary players never load. */
function withTools(show: () => void): void {
  assets.loadBundle(UIDefine.DebugModule, null, (error) => (error ? console.error(error) : show()))
}

// --- the lobby

function showDelayedQueue(session: ServerLogicMediator): void {
  ModuleIconConfig.inst.checkAllIcon()
  if (!sessionHooks.GameGuideLoadMgr.needOpenHumMediator) return
  const openLobby = (delayCookie: number) => {
    ModuleMgr.openModule(UIDefine.HudMain, true, { delayCookie, delDelayOnOpened: true })
    MVCMgr.delayProxy.delDelayNotice(delayCookie)
    watchOpening(session)
  }
  MVCMgr.delayProxy.addDelayHandler(openLobby, null, 'STATE_LOGIN')
}

/** A queued module whose files don't come fails in silence, and the login screen would wait for ever. */
function watchOpening(session: ServerLogicMediator): void {
  if (session.inited || !ModuleMgr.moduleIsOpen(UIDefine.Agreement)) return
  if (FullViewLoading.getLoadItemData(ModuleMgr.getLoadingFlag(UIDefine.HudMain))) timers.once(() => watchOpening(session), 1000)
  else session.endAlerts.loginFailed()
}
