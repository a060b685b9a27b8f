/*
 * A list button that hands its row to the `PrivilegeBox` inside it and writes the name where the
 * layout has a label.
 */
import { MyComponent } from '#framework/module/MyComponent'
import type { PrivilegeBox } from '#modules/VIP/PrivilegeBox'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'

/** A privilege that the player can select, to see its preview. */
export class PrivilegeItem extends MyComponent(FuiButton) {
  private icoCom!: PrivilegeBox
  private labName?: FuiTextField

  /**
   * The row is kept in the box alone, so this is undefined until `setData` has run.
   */
  get privData(): NoblePrivilegeTypeData {
    return this.icoCom.privData
  }

  setData(row: NoblePrivilegeTypeData, level: number): void {
    this.icoCom.setData(row, level)
    if (this.labName) this.labName.text = row.name
  }
}
