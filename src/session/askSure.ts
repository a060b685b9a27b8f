import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'

/** An alert with two buttons, of which only the sure one does something. */
export function askSure(text: string, onSure: () => void): MyAlertWindow {
  const answer = new CallBackVo((_bound: unknown, button: AlertBtnType) => {
    if (button === AlertBtnType.SURE) onSure()
  })
  return GameTextTipsMgr.getInstance().createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, answer)
}
