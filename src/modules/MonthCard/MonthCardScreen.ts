import { Click } from '#framework/module/bindings'
import { MonthCardWindow } from '#modules/MonthCard/MonthCardWindow'

/** Shows the cards as a separate screen, outside the activity center. */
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
