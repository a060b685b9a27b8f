import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { TextValue } from '#platform/ui/text/Tagged'

/** An alert with two buttons, sure and cancel. */
export function askSure(text: TextValue, onSure: () => unknown, onCancel?: () => unknown): MyAlertWindow {
  const onAnswer = new CallBackVo((_bound: unknown, button: AlertBtnType) => (button === AlertBtnType.SURE ? onSure() : onCancel?.()))
  return GameTextTipsMgr.getInstance().createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, onAnswer)
}
