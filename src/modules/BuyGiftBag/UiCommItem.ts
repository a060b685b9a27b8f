/*
 * Shows a prop in a bag, without the box's background, and marks the camp that its subtype belongs
 * to.
 */
import { ItemSubType, RoleType } from '#common/define/Enums'
import { DropCell } from '#modules/BuyGiftBag/DropCell'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

const CAMPS: Readonly<Record<number, RoleType>> = { [ItemSubType.DaoJu]: RoleType.HUMAN, [ItemSubType.GuiJu]: RoleType.GHOST }

export class UiCommItem extends DropCell {
  override onConstruct(): void {
    super.onConstruct()
    this.cell.showBg(false)
  }

  protected campOf({ subType }: ItemTypeData): number {
    // A subtype outside the table gives 0, which stands for neither camp.
    return CAMPS[subType] ?? 0
  }
}
