import { CallBackVo } from '#common/CallBackVo'
import { ChannelFun } from '#common/ChannelFun'
import { DateUtil } from '#common/DateUtil'
import { GmTap, PenaltyNotice } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showNoMoreAlerts } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { CONNECTION_LOST, LOGIN_FAILED, restart, topAlert } from '#session/alerts'
import { withdrawQuestions } from '#session/guide/retryLoading'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

/** A ban by a game manager. */
export interface Penalty {
  /** s; −1: without end. */
  sealEndTime: number
  sealReason: string
}

/** Alerts that tell the player why the session has ended. After each of them, the game has to restart. */
export class SessionEndAlerts {
  /** The alert that is shown. No other one follows it. */
  private m_pMyAlertWindow: MyAlertWindow | null = null
  private isPenaltyShown = false

  constructor(private readonly session: ServerLogicMediator) {}

  /** Whether the player has seen why the session has ended. */
  get isReasonShown(): boolean {
    return this.m_pMyAlertWindow !== null || this.isPenaltyShown
  }

  /** Shows a message whose button leaves the game. */
  show(text: string): void {
    this.showOnce(() => topAlert(text, () => this.session.exitGame()))
  }

  lostNetWindow(): void {
    this.show(CONNECTION_LOST)
  }

  loginFailed(): void {
    this.showOnce(() => topAlert(LOGIN_FAILED, restart))
  }

  /** The login was refused. */
  alreadySignedIn(): void {
    this.showOnce(() => topAlert('你的帐号在异地登录，请重新登录', restart))
  }

  /** This session was ended, because the account was signed in elsewhere. */
  signedInElsewhere(): void {
    this.showOnce(() => {
      const alert = topAlert('你的账号已在异地登录\n请检查后重新登录', () => {
        if (MVCMgr.roleProxy.isInited) ChannelFun.logout()
        this.session.exitGame()
      })
      showNoMoreAlerts()
      return alert
    })
  }

  private showOnce(show: () => MyAlertWindow): void {
    if (this.m_pMyAlertWindow) return
    this.session.removeReconnectUI()
    withdrawQuestions()
    this.m_pMyAlertWindow = show()
  }

  // --- penalties

  gmSealWin(userInfo: Penalty | undefined): void {
    this.preparePenalty()
    const notice = { type: GmTap.sealOrBanUserTap, userInfo, subIdx: PenaltyNotice.Sealed, callVo: new CallBackVo(restart) }
    ModuleMgr.openModule(UIDefine.GmModule, false, { ...notice, staysOpen: true })
  }

  gmKickWin(penalty: Penalty | undefined): void {
    this.preparePenalty()
    const seconds = Math.max(0, Math.ceil(DateUtil.secondsLeft(penalty?.sealEndTime ?? 0)) || 0)
    const alert = topAlert('系统识别到您有违规行为！\n已被管理员踢出游戏！\n请文明用语,一起营造健康游戏环境！', restart)
    alert.setBottomTipText(`${DateUtil.formatTime(seconds)}后可开始游戏`)
  }

  private preparePenalty(): void {
    this.isPenaltyShown = true
    this.session.removeReconnectUI()
  }
}
