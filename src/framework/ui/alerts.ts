import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, MoneyType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { Toasts } from '#framework/ui/Toasts'
import { filmHooks } from '#platform/engine/widgets/place'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'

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
  /** true: `clearAllAlert` spares it, and the caller disposes it. */
  untracked?: boolean
}

/** Dialogs that `clearAllAlert` removes. Closed ones stay in the list until then. */
const trackedDialogs: BaseWindow[] = []
let areAlertsShown = true

/** The callback gets its bound arguments as one list, then the pressed button and, if there is a check box, its state. */
export function createAlert(text: TextValue, buttons?: AlertBtnType | null, callback: CallBackVo | null = null, options: AlertOptions = {}): MyAlertWindow {
  const { modal = true, fontSize, animated = true, asWindow = true, untracked = false } = options
  const alert = new MyAlertWindow(animated)
  alert.showModal = modal
  alert.createContent(null, false)
  if (areAlertsShown) {
    if (asWindow) alert.show()
    // Ends the typing, as windows do: a text field would lie over the alert.
    else MyLayerMgr.instance.gameMessageLayer.addChild(alert).requestFocus()
  }
  alert.setData(text, callback, buttons, fontSize)
  if (!untracked) trackDialog(alert)
  return alert
}

/** A message with the button sure. */
export function showAlert(text: TextValue, onSure?: () => unknown): MyAlertWindow {
  return createAlert(text, AlertBtnType.SURE, onSure ? new CallBackVo(onSure) : null)
}

/** Asks a question with the buttons sure and cancel. */
export function askSure(text: TextValue, onSure: () => unknown, onCancel?: () => unknown): MyAlertWindow {
  const onAnswer = new CallBackVo((_bound: unknown, button: AlertBtnType) => (button === AlertBtnType.SURE ? onSure() : onCancel?.()))
  return createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, onAnswer)
}

/** The same with a box such as "don't ask again". `isTicked`: whether the player has ticked it. */
export function askWithTick(text: TextValue, tickText: string, onSure: (isTicked: boolean) => unknown, onCancel?: () => unknown): MyAlertWindow {
  const question: MyAlertWindow = askSure(text, () => onSure(question.selectBox.selected), onCancel)
  return question.setBottomTipText(tickText).setShowSelectBox(true)
}

/** For screens above all windows, which would hide the alerts among these: call it in every frame. Films there do it by themselves. */
export function liftAlerts(): void {
  const { windowLayer, gameMessageLayer } = MyLayerMgr.instance
  for (const one of windowLayer.children.filter(isAlert)) gameMessageLayer.addChild(one)
}

/** Films go on under an alert or the overlay of a reconnect, but aren't seen, because they would cover it. One that belongs to it, or lies above it, stays. */
filmHooks.isCovered = (film) => {
  const { windowLayer, loaderLayer, gameMessageLayer } = MyLayerMgr.instance
  const holdsFilm = ({ node }: FuiObject) => film.isWithin(node)
  if (!holdsFilm(windowLayer)) liftAlerts()
  const fromTop = [windowLayer, loaderLayer, gameMessageLayer].flatMap(({ children }) => children).reverse()
  const isOverlay = (one: FuiObject) => one.parent === loaderLayer && one instanceof BaseWindow && one.showModal
  const top = fromTop.find((one) => isAlert(one) || isOverlay(one) || holdsFilm(one))
  return !!top && !holdsFilm(top)
}

const isAlert = (object: FuiObject) => object instanceof MyAlertWindow

/** For the end of a run, whose last message must stay on top: later alerts are made, but never shown. */
export function showNoMoreAlerts(): void {
  areAlertsShown = false
}

export function trackDialog(dialog: BaseWindow): void {
  trackedDialogs.push(dialog)
}

/** Removes alerts and purchase dialogs when a battle begins. Their callbacks aren't called. */
export function clearAllAlert(): void {
  for (const dialog of trackedDialogs.splice(0)) {
    if (dialog.isShowing) dialog.hideNow()
    dialog.dispose()
  }
}

/** Tells the player that he has too little money. In a battle this is only a toast. Without a callback, the sure button opens the shop. */
export function createNoMoneyAlert(
  moneyType: MoneyType = MoneyType.emoney,
  callback: CallBackVo | null = null,
  modal = true,
  animated = true,
): MyAlertWindow | null {
  const texts = CommStrConfig.inst
  if (GlobalValue.isInBattle) {
    Toasts.show(Tagged.of(texts.getNoMoneyTip(moneyType, false)))
    return null
  }
  const isSold = moneyType !== MoneyType.emoney || FunctionSwitchConfig.inst.enableShopRMB
  const text = Tagged.of(texts.getNoMoneyTip(moneyType, isSold))
  if (!isSold) return createAlert(text, AlertBtnType.SURE, callback, { modal, animated })
  const openShopIfSure = new CallBackVo((_bound: unknown, button: AlertBtnType) => {
    if (button === AlertBtnType.SURE) openShop(moneyType)
  })
  return createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, callback ?? openShopIfSure, { modal, animated })
}

function openShop(moneyType: MoneyType): void {
  const gotoPage = shopPages[moneyType]
  if (gotoPage === undefined) Log.e('createNoMoneyAlert', '没有定义要跳转的商店页面', moneyType)
  else ModuleMgr.openModule(UIDefine.Store, true, { gotoPage })
}
