import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** The rules stand in its package. */
export class EquipRuleWindow extends DialogWindow {
  override onTouchModalLayer(): void {
    this.closeWindow()
  }
}
