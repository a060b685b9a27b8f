/*
 * Base for full-screen windows that show currencies: the display is created in initView, then
 * refreshed by show and by $USER_DATA_UPDATE.
 */
import { Config } from '#common/Config'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { selectPageIfThere } from '#widgets/selectPage'

/** A full screen with the currencies in its "moneyBox". */
export class ScreenWindow extends MyModuleWindow {
  override fullScreen = true
  override showModal = false

  private moneyBox!: FuiComponent
  declare private money: MoneyCom

  /** The component with the screen's controllers. */
  protected get controls(): FuiComponent {
    return this.contentPane!
  }

  protected override initView(): void {
    super.initView()
    // Both show and $USER_DATA_UPDATE use this field without a null check, so initView has to run
    // before either of them.
    this.money = MoneyCom.create(this.moneyBox)
    selectPageIfThere(this.controls, 'isIOS', !!Config.iosGameReview)
  }

  override show(): void {
    super.show()
    this.money.updateMoney()
  }

  $USER_DATA_UPDATE(_body?: unknown): void {
    this.money.updateMoney()
  }
}
