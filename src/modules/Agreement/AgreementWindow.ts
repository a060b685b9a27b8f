/*
 * Runs the login screen as a small state machine: setState alone changes the state, and sets
 * touches and controllers from the STATES table. A press goes through startLogin, which checks
 * browser and consent and then asks the gate or, once logined, the connector. The gate's success
 * arrives as $GATE_LOGIN, while the finish callback only ends the waiting. Switching the account
 * or losing the gate leads back to idle.
 */
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { SelectServerPlatformType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { hasLittleMemory } from '#framework/host/device'
import { MVCMgr } from '#framework/MVCMgr'
import { Controller } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { AgeUI } from '#modules/Agreement/AgeUI'
import { blocksPhoneBrowser, checkMinVer, checkShowPlatformUI, warnAboutOldIos } from '#modules/Agreement/deviceRules'
import { NoticeUI } from '#modules/Agreement/NoticeUI'
import { app } from '#platform/engine/App'
import { storage } from '#platform/engine/storage'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { TERMS_BUTTONS } from '#widgets/web/AgreeWindow'

/** The pages of "login" and "loading" in each state, and whether the window takes touches. */
const STATES = {
  idle: { login: 0, loading: 0, touchable: true },
  askingGate: { login: 0, loading: 1, touchable: false },
  atGate: { login: 1, loading: 0, touchable: true },
  askingConnector: { login: 1, loading: 1, touchable: false },
  awaitingLobby: { login: 1, loading: 1, touchable: true },
}
type LoginState = keyof typeof STATES

/** Storage key of the consent. */
const CONSENT_KEY = 'proxyCheck'

/** The login screen. The player agrees to the terms, connects to the gate by one press, and to the connector by a second one. */
export class AgreementWindow extends MyModuleWindow {
  override fullScreen = true
  override showModal = false
  override wordsMayChange = true
  /**
   * Set by $GATE_NOTICE or by readNotice; undefined or empty means that there is none.
   */
  notice: string | undefined = undefined
  private state: LoginState = 'idle'

  private readonly com!: FuiComponent
  private readonly bgLoader!: FuiLoader
  private readonly gouAniCom!: FuiComponent
  private readonly performanceTips!: FuiObject
  private readonly labUid!: FuiObject
  private readonly labVer!: FuiObject
  private readonly btnCheck!: FuiButton
  private readonly btnChgAccount!: FuiButton
  @Controller('selectPlatform') private readonly platformPage!: FuiController
  @Controller('login') private readonly loginPage!: FuiController
  @Controller('showNoticeC') private readonly noticePage!: FuiController

  /**
   * The keys are names of children, to which initView attaches the actions. TERMS_BUTTONS has to
   * supply btnPrivacy, because showFirstNotices calls it directly.
   */
  private readonly actions: Record<string, () => void> = {
    btnCheck: () => this.showConsentHint(!this.btnCheck.selected),
    comClick: () => this.startLogin(),
    btnAndroid: () => this.startOn(SelectServerPlatformType.Android),
    btnIOS: () => this.startOn(SelectServerPlatformType.IOS),
    ...TERMS_BUTTONS,
    btnBroadcast: () => this.openNotice(),
    btnAge: () => this.moduleMediator.openModuleWindow(AgeUI, 'AgeUI'),
    btnChgAccount: () => {
      // Goes back to idle first, so the next press asks the gate again even on a channel without
      // switchUser.
      this.setLoginState(false)
      ChannelFun.switchUser?.()
    },
  }

  /** The gate has answered, and this window has shown it. */
  get logined(): boolean {
    // Also true while the connector is asked and while the lobby is awaited.
    return STATES[this.state].login === 1
  }

  // --- set-up

  protected override initView(): void {
    super.initView()
    this.labUid.text = ''
    // Both lie over what has to be tapped.
    this.com.opaque = this.gouAniCom.touchable = false
    this.showConsentHint(false)
    // On a blocked browser or with an app that is too old, the set-up ends here and the buttons of
    // this window get no actions.
    if (blocksPhoneBrowser() || !checkMinVer()) return
    this.platformPage.selectedIndex = checkShowPlatformUI()
    this.setSwitch('isIOS', Config.iosGameReview)
    // A page has no version of installed files.
    this.labVer.text = DebugValue.isDebug || !Config.version ? Config.version : `Ver ${Config.version}`
    this.btnCheck.selected = !!storage.getItem(CONSENT_KEY)
    this.btnChgAccount.visible = ChannelFun.canLogout?.() ?? false
    for (const [name, act] of Object.entries(this.actions)) this.getChildRecursive(name).onClick(act)
    this.readNotice()
    this.scheduleOnce(() => this.showFirstNotices(), 100)
  }

  private showFirstNotices(): void {
    warnAboutOldIos()
    // 0 means that the privacy policy hasn't opened by itself yet; the 1 stored below prevents a
    // second time.
    if (LocalStorageMgr.instance.loginTime !== 0) return
    this.actions.btnPrivacy()
    LocalStorageMgr.instance.loginTime = 1
  }

  override onStartUp(): void {
    this.bgLoader.component?.getTransition('startAni')?.play()
    this.performanceTips.visible = hasLittleMemory()
    // startLogin hides the tip later, but the module cache stays off.
    if (this.performanceTips.visible) Config.useModuleCache = false
  }

  // --- the two steps

  private startOn(platform: SelectServerPlatformType): void {
    // The choice is stored only while the configuration allows one; the login starts either way.
    if (Config.serverPlatformTypeOpened) Config.serverPlatformType = platform
    this.startLogin()
  }

  /**
   * Both steps pass the same checks, so a tick removed at the gate stops the second step too.
   * Consent is stored and a server asked only after the tick has been found.
   */
  private startLogin(): void {
    if (blocksPhoneBrowser()) return
    this.performanceTips.visible = false
    this.showConsentHint(!this.btnCheck.selected)
    if (!this.btnCheck.selected) {
      Toasts.show('请阅读并勾选同意下方相关协议，即可进入游戏')
      return
    }
    storage.setItem(CONSENT_KEY, '1')
    if (this.logined) {
      this.setState('askingConnector')
      const ignoreProgress = () => {}
      // A failure returns to atGate, so the next press tries the connector again without asking
      // the gate.
      ServerLogicMediator.instance.startLogin((ok) => this.setState(ok ? 'awaitingLobby' : 'atGate'), ignoreProgress)
    } else {
      this.setState('askingGate')
      // The callback reads the outcome from logined: if $GATE_LOGIN has run, the state stays
      // atGate, otherwise the loading ends in idle and the player can press again.
      MVCMgr.facade.sendNotification(MainNotes.START_CONNECT_SERVER, { finish: () => this.setState(this.logined ? 'atGate' : 'idle') })
    }
  }

  private setLoginState(logined: boolean): void {
    this.setState(logined ? 'atGate' : 'idle')
    this.readNotice()
  }

  private setState(state: LoginState): void {
    // The session reports its success again when the lobby is open; this window is gone by then.
    if (this.isDisposed) return
    // For askingGate this gives login 0, loading 1 and no touches, so a second press can't start
    // another request.
    const { login, loading, touchable } = STATES[state]
    this.state = state
    this.touchable = touchable
    this.loginPage.selectedIndex = login
    this.setSwitch('login', login === 1)
    this.setSwitch('loading', loading === 1)
  }

  // --- notifications of the session

  $GATE_LOGIN(): void {
    // A repeated answer is dropped, as it would throw askingConnector back to atGate and could
    // open the notice again.
    if (!this.parent || this.logined) return
    // Comes first because it also reads the notice that is tested at the end.
    this.setLoginState(true)
    this.platformPage.selectedIndex = 0
    const account = ChannelFun.connectorEntryParam
    // Config.uid counts only if there is no account at all; an account with an empty uid leaves
    // the label as it is.
    this.showUid(account ? account.uid : Config.uid)
    if (this.notice && !NoticeUI.isPutOff(this.notice)) this.openNotice()
  }

  $GATE_NOTICE(text: string | undefined): void {
    this.notice = text
    // Fills only an empty label, so a uid already shown by $GATE_LOGIN isn't replaced.
    if (!this.labUid.text) this.showUid(ChannelFun.getOauthData?.()?.content?.uid)
  }

  showServer({ busy }: { busy?: boolean }): void {
    this.setSwitch('server', app.isNative)
    this.setSwitch('full', !!busy)
  }

  $SERVER_BUSY = this.showServer

  $SOCK_CLOSE(socket: object): void {
    const { m_pGatePomelo, m_pClientPomelo } = ServerLogicMediator.instance
    // Only the gate's socket matters, and only until the connector is connected; after that its
    // closing needs no new login.
    if (socket !== m_pGatePomelo || m_pClientPomelo.isConnected()) return
    showAlert('服务器断开，请重新登录', () => {
      this.setLoginState(false)
      ChannelFun.logout?.()
    })
  }

  // --- small parts

  private readNotice(): void {
    this.notice = ServerLogicMediator.instance.notice
    this.noticePage.selectedIndex = !!this.notice
  }

  private openNotice(): void {
    this.moduleMediator.openModuleWindow(NoticeUI, 'NoticeUI', { startArgs: [this.notice ?? ''] })
  }

  /**
   * Without a uid the label keeps its text, so a later source can still fill it.
   */
  private showUid(uid: string | undefined): void {
    if (uid) this.labUid.text = `UID：${uid}`
  }

  /**
   * Callers pass true while the box has no tick. Hiding also stops the transition.
   */
  private showConsentHint(on: boolean): void {
    const hint = this.gouAniCom.getTransition('t0')
    this.gouAniCom.visible = on
    if (on) hint?.play(null, 2)
    else hint?.stop()
  }

  private setSwitch(controllerName: string, on: boolean): void {
    this.com.getController(controllerName).selectedIndex = on
  }
}
