import { CallBackVo } from '#common/CallBackVo'
import { ChannelFun } from '#common/ChannelFun'
import { DateUtil } from '#common/DateUtil'
import { GmTap } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showNoMoreAlerts } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { CONNECTION_LOST, LOGIN_FAILED, restart, topAlert, windowAlert } from '#session/alerts'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

/** What a game manager has imposed. */
export interface Penalty {
  /** s; −1: without end. */
  sealEndTime: number
  sealReason: string
}

/** Tells the player why the session is over. The way on from each of these is a new run. */
export class LastWords {
  /** The final alert: once there is one, no other comes. */
  private m_pMyAlertWindow: MyAlertWindow | null = null
  private isPenaltyShown = false

  constructor(private readonly session: ServerLogicMediator) {}

  /** Whether the player has been told why the session is over. */
  get areSaid(): boolean {
    return this.m_pMyAlertWindow !== null || this.isPenaltyShown
  }

  /** Shows a message whose button leaves the game. */
  say(text: string): void {
    this.final(() => topAlert(text, () => this.session.exitGame()))
  }

  lostNetWindow(): void {
    this.say(CONNECTION_LOST)
  }

  loginFailed(): void {
    this.final(() => topAlert(LOGIN_FAILED, restart))
  }

  /** The login was refused. */
  alreadySignedIn(): void {
    this.final(() => windowAlert('你的帐号在异地登录，请重新登录', restart))
  }

  /** The account was signed in elsewhere, which has ended this session. */
  signedInElsewhere(): void {
    this.final(() => {
      const alert = topAlert('你的账号已在异地登录\n请检查后重新登录', () => {
        if (MVCMgr.roleProxy.isInited) ChannelFun.logout()
        this.session.exitGame()
      })
      showNoMoreAlerts()
      return alert
    })
  }

  private final(show: () => MyAlertWindow): void {
    if (this.m_pMyAlertWindow) return
    this.session.removeReconnectUI()
    this.m_pMyAlertWindow = show()
  }

  // --- penalties

  gmSealWin(userInfo: Penalty | undefined): void {
    this.penalty()
    ModuleMgr.openModule(UIDefine.GmModule, false, { type: GmTap.sealOrBanUserTap, userInfo, subIdx: 1, callVo: new CallBackVo(restart) })
  }

  gmKickWin(penalty: Penalty | undefined): void {
    this.penalty()
    const seconds = Math.max(0, Math.ceil(DateUtil.secondsLeft(penalty?.sealEndTime ?? 0)) || 0)
    const alert = windowAlert('系统识别到您有违规行为！\n已被管理员踢出游戏！\n请文明用语,一起营造健康游戏环境！', restart)
    alert.setBottomTipText(`${DateUtil.formatTime(seconds)}后可开始游戏`)
  }

  private penalty(): void {
    this.isPenaltyShown = true
    this.session.removeReconnectUI()
  }
}
