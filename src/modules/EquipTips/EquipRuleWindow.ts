import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** The rules of equipment. Their text is part of the package. */
export class EquipRuleWindow extends DialogWindow {
  override onTouchModalLayer(): void {
    this.closeWindow()
  }
}
