import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, GmTap, MoneyType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { GameBlackUI } from '#framework/ui/GameBlackUI'
import { GameNoticeUI } from '#framework/ui/GameNoticeUI'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { SkillPanel } from '#framework/ui/uiHooks'
import { uiHooks } from '#framework/ui/uiHooks'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { BuyOneItemWindow } from '#widgets/dialogs/BuyOneItemWindow'
import type { BuyRoleWindow, LogIds } from '#widgets/dialogs/BuyRoleWindow'
import type { CommTextTipsWindow } from '#widgets/dialogs/CommTextTipsWindow'
import type { ExchItemWindow } from '#widgets/dialogs/ExchItemWindow'
import type { Currency, Goods } from '#widgets/dialogs/PurchaseWindow'

/** The shop's page for each currency. */
const shopPages: Readonly<Record<string, StorePage>> = {
  [MoneyType.money]: StorePage.Money,
  [MoneyType.smoney]: StorePage.Money,
  [MoneyType.emoney]: StorePage.EMoney,
}

export interface AlertOptions {
  modal?: boolean
  fontSize?: number
  animated?: boolean
  /** false: above all windows and loading views. */
  asWindow?: boolean
  /** It stays when all others are cleared; the caller disposes it. */
  untracked?: boolean
}

/** Short messages to the player: alerts, questions before a purchase, toasts, running notices. */
export class GameTextTipsMgr {
  private static instance: GameTextTipsMgr | null = null

  /** false: alerts are made but never shown, for a run that has ended in a last message. */
  alertsEnabled = true

  /** Alerts and purchase dialogs that are removed when a battle begins. Closed ones stay in the list. */
  private readonly m_pAlertList: BaseWindow[] = []
  private notice: GameNoticeUI | null = null
  private skillPanel: SkillPanel | null = null

  static getInstance(): GameTextTipsMgr {
    GameTextTipsMgr.instance ??= new GameTextTipsMgr()
    return GameTextTipsMgr.instance
  }

  // --- alerts

  /** The callback gets its bound arguments as one list, the pressed button and, when there is a check box, its state. */
  createAlert(
    text: string | number | null | undefined,
    buttons?: AlertBtnType | null,
    callback: CallBackVo | null = null,
    options: AlertOptions = {},
  ): MyAlertWindow {
    const { modal = true, fontSize, animated = true, asWindow = true, untracked = false } = options
    const alert = new MyAlertWindow(animated)
    alert.showModal = modal
    alert.createContent(null, false)
    if (this.alertsEnabled) {
      if (asWindow) alert.show()
      else MyLayerMgr.instance.gameMessageLayer.addChild(alert)
    }
    alert.setData(text, callback, buttons, fontSize)
    if (!untracked) this.track(alert)
    return alert
  }

  /** Callers get no answer. */
  clearAllAlert(): void {
    for (const dialog of this.m_pAlertList.splice(0)) {
      if (dialog.isShowing) dialog.hideNow()
      dialog.dispose()
    }
  }

  private track(dialog: BaseWindow): void {
    this.m_pAlertList.push(dialog)
  }

  /** In a battle this is only a toast. Without a callback, the sure button leads to the shop. */
  createNoMoneyAlert(moneyType: MoneyType = MoneyType.emoney, callback: CallBackVo | null = null, modal = true, animated = true): MyAlertWindow | null {
    const texts = CommStrConfig.inst
    if (GlobalValue.isInBattle) {
      this.createBlack(texts.getNoMoneyTip(moneyType, false) ?? '')
      return null
    }
    const isSold = moneyType !== MoneyType.emoney || FunctionSwitchConfig.inst.enableShopRMB
    const text = texts.getNoMoneyTip(moneyType, isSold)
    if (!isSold) return this.createAlert(text, AlertBtnType.SURE, callback, { modal, animated })
    const answer =
      callback ??
      new CallBackVo((_bound: unknown, button: AlertBtnType) => {
        if (button === AlertBtnType.SURE) openShop(moneyType)
      })
    return this.createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, answer, { modal, animated })
  }

  // --- before something is spent: the callback gets the pressed button and what was chosen, and sends the request itself

  /** With a `count` above 1 the player can choose up to so many. The picture is that of the goods, unless another one is named. */
  createBuyWindow(price: number, currency: Currency, goods: Goods, callback: CallBackVo | null, count = 1, iconName?: string, bundleName?: string): void {
    const { BuyOneWindow, BuyMoreWindow } = dialogs()
    if (count > 1) this.open(new BuyMoreWindow()).setData(price, currency, goods, callback, count, iconName, bundleName)
    else this.open(new BuyOneWindow()).setData(price, currency, goods, callback, iconName, bundleName)
  }

  createBuyItemWindow(...data: Parameters<BuyOneItemWindow['setData']>): void {
    const { BuyOneItemWindow } = dialogs()
    this.open(new BuyOneItemWindow()).setData(...data)
  }

  createBuyRoleWindow(...data: Parameters<BuyRoleWindow['setData']>): void {
    const { BuyRoleWindow } = dialogs()
    this.open(new BuyRoleWindow()).setData(...data)
  }

  /** The whole purchase, from the choice of coupons to the request. */
  openBuyRoleWin(goods?: ShopTypeData | null, skin?: RoleSkinTypeData | null, logIds?: LogIds | null, closed?: ((button: AlertBtnType) => void) | null): void {
    if (goods && skin) dialogs().buyRole(goods, skin, logIds, closed)
  }

  /** `amount` and `cost` are those of one exchange; `limit` 0: none. */
  createExchWindow(itemId: number, paidItemId: number, amount = 0, cost = 0, limit = 0, isBatch = false, callback: CallBackVo | null = null): ExchItemWindow {
    const { ExchItemWindow } = dialogs()
    const dialog = this.open(new ExchItemWindow())
    dialog.setData(itemId, paidItemId, amount, cost, limit, isBatch, callback)
    return dialog
  }

  createCostTrainingTicketWindow(tickets: string, roleNames: readonly string[], answered: (starts: boolean) => void): BaseWindow {
    const { CostTrainingTicketWindow } = dialogs()
    const dialog = this.open(new CostTrainingTicketWindow())
    dialog.setData(tickets, roleNames, answered)
    return dialog
  }

  private open<Dialog extends BaseWindow>(dialog: Dialog): Dialog {
    dialog.show()
    this.track(dialog)
    return dialog
  }

  // --- small windows

  /** The caller places it. */
  createCommTextTipsWindow(title: string, text: string, closesOnTouch = true): CommTextTipsWindow {
    const { CommTextTipsWindow } = dialogs()
    const tips = new CommTextTipsWindow()
    tips.show()
    tips.setData(title, text, closesOnTouch)
    return tips
  }

  /** One window for each decoration that has run out, one after another. */
  createFrameTimeoutAlert(frameIds: readonly number[]): void {
    const { FrameTimeoutWindow } = dialogs()
    for (const id of frameIds.filter((one) => FrameConfig.inst.getTypeData(one))) {
      MVCMgr.delayProxy.addDelayHandler((cookie) => {
        const notice = new FrameTimeoutWindow(id, () => MVCMgr.delayProxy.delDelayNotice(cookie))
        notice.createContent(null, false)
        notice.show()
      })
    }
  }

  // --- toasts and notices

  /** A toast. It takes the place of the one that is shown. */
  createBlack(text: unknown, fontName = '', startY?: number, endY?: number): GameBlackUI | null {
    return Toasts.show(text, fontName, startY, endY)
  }

  /** A line that crosses the screen that many times. The callback belongs to its button. */
  createNotice(text: string, passes = 3, sender = '', callback: CallBackVo | null = null): void {
    this.notice?.dispose()
    this.notice = FuiPackage.create(UIDefine.commui, 'GameNotice', GameNoticeUI)
    if (!this.notice) return
    this.notice.setPosition((GlobalValue.getScreenSize().width - this.notice.width) / 2, 80)
    this.notice.setData(text, passes, sender, callback)
    MyLayerMgr.instance.gameMessageLayer.addChild(this.notice)
  }

  /** true for a gagged player, who is also told so. To be asked before anything is sent that the player wrote. */
  checkGagSpeak(): boolean {
    const { userInfo } = GlobalValue
    if (!userInfo.checkGagSpeak()) return false
    ModuleMgr.openModule(UIDefine.GmModule, false, { type: GmTap.sealOrBanUserTap, subIdx: 2, userInfo })
    return true
  }

  /** One panel for the whole run; the caller places it. */
  createSkillInfoPanel(skillId: number, roleId: number, closeOnRelease = true, closeOnMove = false): SkillPanel | null {
    this.skillPanel ??= uiHooks.createSkillPanel()
    this.skillPanel?.show()
    this.skillPanel?.showSkillInfo(skillId, roleId, closeOnRelease, closeOnMove)
    return this.skillPanel
  }
}

function dialogs() {
  if (!uiHooks.dialogs) throw new Error('the dialogs of the widgets are not loaded')
  return uiHooks.dialogs
}

function openShop(moneyType: MoneyType): void {
  const gotoPage = shopPages[moneyType]
  if (gotoPage === undefined) Log.e('createNoMoneyAlert', '没有定义要跳转的商店页面', moneyType)
  else ModuleMgr.openModule(UIDefine.Store, true, { gotoPage })
}
