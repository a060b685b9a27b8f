import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { TextValue } from '#platform/ui/text/Tagged'

/** Asks a question that has a box "don't ask again". `isTicked`: whether the player has ticked it. */
export function askWithTick(text: TextValue, tickText: string, onSure: (isTicked: boolean) => void, onCancel?: () => void): void {
  const answer = new CallBackVo((_bound: unknown, button: AlertBtnType, isTicked: boolean) => (button === AlertBtnType.SURE ? onSure(isTicked) : onCancel?.()))
  GameTextTipsMgr.getInstance()
    .createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL, answer)
    .setBottomTipText(tickText)
    .setShowSelectBox(true)
}
