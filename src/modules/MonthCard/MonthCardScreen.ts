import { Click } from '#framework/module/bindings'
import { MonthCardWindow } from '#modules/MonthCard/MonthCardWindow'

/** The cards as a screen of their own, without a center around them. */
export class MonthCardScreen extends MonthCardWindow {
  override fullScreen = true
  override adaptScreen = true

  override doAdaptScreen(): void {
    this.fillScreen()
  }

  @Click('btnClose')
  onBack(): void {
    this.closeWindow()
  }
}
