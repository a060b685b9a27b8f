import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'

/** A question with a tick box that silences it; `onSure` learns whether the box was ticked. */
export function askWithTick(text: string, tickText: string, onSure: (isTicked: boolean) => void, onCancel?: () => void): void {
  const answer = new CallBackVo((_bound: unknown, button: AlertBtnType, isTicked: boolean) => (button === AlertBtnType.SURE ? onSure(isTicked) : onCancel?.()))
  GameTextTipsMgr.getInstance()
    .createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, answer)
    .setBottomTipText(tickText)
    .setShowSelectBox(true)
}
