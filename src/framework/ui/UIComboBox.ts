import { bindToKind } from '#framework/load/uiClasses'
import { FuiComboBox } from '#platform/ui/FuiComboBox'
import type { FuiList } from '#platform/ui/FuiList'

/** Every combo box of all packages. */
export class UIComboBox extends FuiComboBox {
  /** Whether the list still shows the last choice when it opens again. */
  dropDownSelected = false

  protected override clearChoice(list: FuiList): void {
    if (!this.dropDownSelected) super.clearChoice(list)
  }
}

bindToKind('comboBox', UIComboBox)
