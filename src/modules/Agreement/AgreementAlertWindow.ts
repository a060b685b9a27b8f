/*
 * Builds an alert on the game message layer and passes presses of its sure and cancel buttons on
 * as answers. createAlert creates the content first, adds the window to the layer and then fills
 * in text, callback and buttons.
 */
import type { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { TextValue } from '#platform/ui/text/Tagged'

/** Says why the game can't be started. Its buttons work, but don't close it. */
export class AgreementAlertWindow extends MyAlertWindow {
  static createAlert(text: TextValue, callback: CallBackVo | null, buttons: AlertBtnType, fontSize?: number): AgreementAlertWindow {
    const alert = new AgreementAlertWindow()
    alert.createContent(null, false)
    MyLayerMgr.instance.gameMessageLayer.addChild(alert)
    return alert.setData(text, callback, buttons, fontSize)
  }

  /**
   * Any other name is ignored.
   */
  override buttonTrigger(name: string): void {
    if (name === 'sureBtn') this.answer(AlertBtnType.SURE)
    else if (name === 'cancelBtn') this.answer(AlertBtnType.CANCEL)
  }
}
