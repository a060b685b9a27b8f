/** What the session's alerts share. */
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { BaseWindow } from '#framework/module/BaseWindow'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import type { TextValue } from '#platform/ui/text/Tagged'

export const CONNECTION_LOST = '断开连接了，请点击确定重新登录游戏'
export const LOGIN_FAILED = '登录失败，请重新登录'

export function restart(): void {
  app.restart()
}

/** An alert above all windows and loading views, with a button for each function. It stays when a battle that begins, or a room that closes, removes other alerts. */
export function topAlert(text: TextValue, onSure?: () => void, onCancel?: () => void): MyAlertWindow {
  const buttons = (onSure ? AlertBtnType.SURE : AlertBtnType.NONE) | (onCancel ? AlertBtnType.CANCEL : AlertBtnType.NONE)
  const onAnswer = new CallBackVo((_bound: unknown, button: AlertBtnType) => (button === AlertBtnType.SURE ? onSure?.() : onCancel?.()))
  const alert = GameTextTipsMgr.getInstance().createAlert(text, buttons, onAnswer, { asWindow: false, untracked: true })
  // Not at once, because a package without a closing animation hides it before the callback is called.
  alert.on(BaseWindow.HIDDEN, () => Promise.resolve().then(() => alert.dispose()))
  return alert
}
