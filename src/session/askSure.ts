import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'

/** An alert with two buttons, sure and cancel. */
export function askSure(text: string, onSure: () => unknown, onCancel?: () => unknown): MyAlertWindow {
  const onAnswer = new CallBackVo((_bound: unknown, button: AlertBtnType) => (button === AlertBtnType.SURE ? onSure() : onCancel?.()))
  return GameTextTipsMgr.getInstance().createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, onAnswer)
}
