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

/** Everything between the accepted login and the lobby. The order matters: steps use what earlier ones have set. */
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
  if (GlobalValue.isGameManager) loadToolsAndRun(() => sessionHooks.createGmMenu())
  queueLobby(session)

  const { userID, TencentToken } = GlobalValue.userInfo
  OpenTarnApi.onLogin(userID, TencentToken)
  ChannelFun.onAuthResult?.()
  CMD.instance.operlog(LogId.Log_2000, LogType.OutBattle, [ChannelFun.connectorEntryParam?.deviceName])
}

// --- the player's settings, or defaults for the device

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

// --- tools for developers and game managers

/** Switches the console log off for ordinary players of public servers, but not for testers, who have a password. */
function setDiagnostics(): void {
  DebugValue.isDebug = GlobalValue.isGameManager || (Config.serverHost?.includes('192.168') ?? false)
  if (DebugValue.isDebug) {
    app.setStatsVisible(true)
    loadToolsAndRun(() => sessionHooks.createDebugBar())
  } else if (!Config.pwd) {
    PomeloScoket.DEBUG = false
    app.setStatsVisible(false)
    for (const method of ['group', 'groupCollapsed', 'groupEnd', 'log', 'warn', 'error', 'info'] as const) console[method] = () => {}
  }
}

/** Loads the bundle "DebugModule" with the code of the tools, and then calls `show`. */
function loadToolsAndRun(show: () => void): void {
  assets.loadBundle(UIDefine.DebugModule, null, (error) => (error ? console.error(error) : show()))
}

// --- the lobby

function queueLobby(session: ServerLogicMediator): void {
  ModuleIconConfig.inst.checkAllIcon()
  if (!sessionHooks.GameGuideLoadMgr.needOpenHumMediator) return
  const openLobby = (delayCookie: number) => {
    ModuleMgr.openModule(UIDefine.HudMain, true, { delayCookie, delDelayOnOpened: true })
    MVCMgr.delayProxy.delDelayNotice(delayCookie)
    checkLobbyOpening(session)
  }
  MVCMgr.delayProxy.addDelayHandler(openLobby, null, 'STATE_LOGIN')
}

/** Shows an alert if the lobby can't be loaded. Queued modules fail without a message, and the login screen would wait for ever. */
function checkLobbyOpening(session: ServerLogicMediator): void {
  if (session.inited || !ModuleMgr.moduleIsOpen(UIDefine.Agreement)) return
  if (FullViewLoading.getLoadItemData(ModuleMgr.getLoadingFlag(UIDefine.HudMain))) timers.once(() => checkLobbyOpening(session), 1000)
  else session.endAlerts.loginFailed()
}
