import type { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, GmTap, PenaltyNotice } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import * as alerts from '#framework/ui/alerts'
import { GameNoticeUI } from '#framework/ui/GameNoticeUI'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import * as purchases from '#framework/ui/purchaseDialogs'
import { Toasts } from '#framework/ui/Toasts'
import type { SkillPanel } from '#framework/ui/uiHooks'
import { loadedDialogs, uiHooks } from '#framework/ui/uiHooks'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { TextValue } from '#platform/ui/text/Tagged'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { CommTextTipsWindow } from '#widgets/dialogs/CommTextTipsWindow'

/** Short messages to the player: alerts, questions before a purchase, toasts, running notices. */
export class GameTextTipsMgr {
  private static instance: GameTextTipsMgr | null = null

  readonly createAlert = alerts.createAlert
  readonly createNoMoneyAlert = alerts.createNoMoneyAlert
  readonly clearAllAlert = alerts.clearAllAlert

  readonly createBuyWindow = purchases.createBuyWindow
  readonly createBuyItemWindow = purchases.createBuyItemWindow
  readonly createBuyRoleWindow = purchases.createBuyRoleWindow
  readonly openBuyRoleWin = purchases.openBuyRoleWin
  readonly createExchWindow = purchases.createExchWindow
  readonly createCostTrainingTicketWindow = purchases.createCostTrainingTicketWindow

  /** Another name of `Toasts.show`. */
  readonly createBlack = Toasts.show

  private notice: GameNoticeUI | null = null
  /** They tell what has run out. Closed ones stay in the list until the next battle. */
  private readonly expiryNotices: BaseWindow[] = []
  private skillPanel: SkillPanel | null = null

  static getInstance(): GameTextTipsMgr {
    GameTextTipsMgr.instance ??= new GameTextTipsMgr()
    return GameTextTipsMgr.instance
  }

  /** Shows a line that crosses the screen `passes` times. The callback belongs to its button. */
  createNotice(text: TextValue, passes = 3, sender = '', callback: CallBackVo | null = null): void {
    this.notice?.dispose()
    this.notice = FuiPackage.create(UIDefine.commui, 'GameNotice', GameNoticeUI)
    if (!this.notice) return
    this.notice.setPosition((GlobalValue.getScreenSize().width - this.notice.width) / 2, 80)
    this.notice.setData(text, passes, sender, callback)
    MyLayerMgr.instance.gameMessageLayer.addChild(this.notice)
  }

  /** Shows a text beside something that was pressed. The caller places the window. */
  createCommTextTipsWindow(title: TextValue, text: TextValue, closesOnTouch = true): CommTextTipsWindow {
    const { CommTextTipsWindow } = loadedDialogs()
    const tips = new CommTextTipsWindow()
    tips.show()
    tips.setData(title, text, closesOnTouch)
    return tips
  }

  /** Explains a skill. There is one panel for the whole run; the caller places it. */
  createSkillInfoPanel(skillId: number, roleId: number, closeOnRelease = true, closeOnMove = false): SkillPanel | null {
    this.skillPanel ??= uiHooks.createSkillPanel()
    this.skillPanel?.show()
    this.skillPanel?.showSkillInfo(skillId, roleId, closeOnRelease, closeOnMove)
    return this.skillPanel
  }

  /** One window for each decoration that has run out, one after another. Only a battle removes them unread: see `closeFrameTimeoutAlert`. */
  createFrameTimeoutAlert(
    frameIds: readonly number[],
    queue: (open: (cookie: number) => void) => unknown = (open) => MVCMgr.delayProxy.addDelayHandler(open),
  ): void {
    const { FrameTimeoutWindow } = loadedDialogs()
    for (const id of frameIds.filter((one) => FrameConfig.inst.getTypeData(one))) {
      queue((cookie) => {
        const next = () => MVCMgr.delayProxy.delDelayNotice(cookie)
        if (GlobalValue.isInBattle) return next()
        const notice = new FrameTimeoutWindow(id, next)
        notice.createContent(null, false)
        notice.show()
        this.expiryNotices.push(notice)
      })
    }
  }

  /** For anything else that has run out. */
  createExpiryAlert(text: TextValue): void {
    this.expiryNotices.push(alerts.createAlert(text, AlertBtnType.SURE, null, { untracked: true }))
  }

  /** `clearAllAlert` spares these notices, because it is also called when the player leaves his room. */
  closeFrameTimeoutAlert(): void {
    for (const notice of this.expiryNotices.splice(0)) notice.dispose()
  }

  /** Call this before sending anything that the player wrote. true: the player is gagged, and a notice has said so. */
  checkGagSpeak(): boolean {
    const { userInfo } = GlobalValue
    if (!userInfo.checkGagSpeak()) return false
    ModuleMgr.openModule(UIDefine.GmModule, false, { type: GmTap.sealOrBanUserTap, subIdx: PenaltyNotice.Gagged, userInfo })
    return true
  }
}
