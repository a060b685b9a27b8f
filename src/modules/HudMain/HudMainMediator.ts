/*
 * Opens the lobby window, puts it at the bottom of the window layer and handles the return to an
 * unfinished battle. When the window is ready, `onReady` checks for such a battle, announces the
 * module, moves the window down and only then lets it observe notifications and refresh. The
 * question about returning is a window of its own, which this mediator creates, replaces and
 * disposes.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { HudWindow } from '#modules/HudMain/HudWindow'
import type { Notification } from '#platform/notify/Notification'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { ReconnectWindow } from '#session/reconnect/ReconnectWindow'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { sessionHooks } from '#session/sessionHooks'

/** The lobby. Its window is below all others. */
export class HudMainMediator extends BaseModuleMediator {
  private m_pReconnectWindow: ReconnectWindow | null = null

  override startModule(params?: object, isPreload = false): void {
    super.startModule(params, isPreload)
    this.sendNotification(MainNotes.CHANGE_AGREEMENTWINDOW_LAYER)
    this.openModuleWindow(HudWindow, 'HudMainUI', { ready: (window) => this.onReady(window), showLoading: true })
  }

  private onReady(window: HudWindow): void {
    if (!GlobalValue.firstInviteAI) MVCMgr.userProxy.newPlayerAiInvite()
    this.checkReconnect()
    this.dispatchModuleOpenComplete()
    this.sendNotification(MainNotes.GUIDE_GET_MODULE_UI, { ui: window.contentPane, module: UIDefine.HudMain })
    // Index 0 is the bottom of the layer, so windows that are already open stay above the lobby.
    MyLayerMgr.instance.windowLayer.addChildAt(window, 0)
    FuiRoot.inst.adjustWindowLayer()
    this.sendNotification(MainNotes.HUD_WINDOW_OPENED)
    // Observing starts before the refresh, so no change can fall between the two; `refresh` makes
    // up for what came earlier.
    window.registerObserver()
    window.refresh()
    sessionHooks.GameGuideLoadMgr.hudWindowOpen()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.BE_SELECT_RECONNECT, MainNotes.BATTLE_OVER]
  }

  override handleNotification({ name }: Notification): void {
    // The only other name in the list is `BATTLE_OVER`. With the battle over, a question that is
    // still showing is given up.
    if (name === MainNotes.BE_SELECT_RECONNECT) this.checkReconnect()
    else if (this.m_pReconnectWindow?.isShowing) this.m_pReconnectWindow.giveUp()
  }

  /**
   * Asks whether the player wants to return to an unfinished battle. If there is none when the lobby opens, he returns to later ones without being
   * asked. During the first lesson of the tutorial there is no real battle to return to.
   */
  private checkReconnect(): void {
    const session = ServerLogicMediator.instance
    const { userInfo } = GlobalValue
    if (userInfo.isHumanFirstGuide && userInfo.isHumanGuideStep()) session.beReconnect = false
    else if (session.beReconnect) this.askToReconnect()
    else session.selectReconnectFlag = true
  }

  private askToReconnect(): void {
    MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
    // A question that is showing stays as it is. One that was closed is disposed before a new
    // window takes its place.
    if (this.m_pReconnectWindow?.isShowing) return
    this.m_pReconnectWindow?.dispose()
    this.m_pReconnectWindow = new ReconnectWindow()
    this.m_pReconnectWindow.createContent(null, false)
    MyLayerMgr.instance.loaderLayer.addChildAt(this.m_pReconnectWindow, 0)
  }

  override onClose(): void {
    super.onClose()
    // The question lies on the loader layer and not inside the lobby window, so it has to be
    // disposed separately.
    this.m_pReconnectWindow?.dispose()
    this.m_pReconnectWindow = null
  }
}
