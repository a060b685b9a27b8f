import type { RoleType } from '#common/define/Enums'
import { EquipModel } from '#models/EquipModel'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { EquipSlot } from '#widgets/features/items/EquipSlot'
import { selectPage } from '#widgets/selectPage'

export const SLOT_NAMES = Array.from({ length: 12 }, (_, i) => `slot${i + 1}`)

/** The twelve slots of a role, the player's own or another's. Its look is `slotBoard` of the content kit. */
export class SlotBoard extends FuiComponent {
  declare protected slots: readonly EquipSlot[]

  override onConstruct(): void {
    super.onConstruct()
    this.slots = SLOT_NAMES.map((name) => this.getChild<EquipSlot>(name))
    for (const [i, slot] of this.slots.entries()) slot.slotPos = i + 1
  }

  /** Slots of two kinds open with the role's level; for each kind the next level is written on its closed slots. */
  showSlots(camp: RoleType, level: number, itemAt: (pos: number) => ItemInfo | undefined): void {
    const rows = EquipModel.inst.getSlotConfig(camp).dicList
    const closed = rows.filter(({ roleLevel }) => roleLevel > level)
    const nextLevels = closed.map(({ subType }) => Math.min(...closed.filter((row) => row.subType === subType).map((row) => row.roleLevel)))
    // First, because the page may put another background there.
    selectPage(this, 'ctrlPage', camp)
    const lines = this.getChild<FuiLoader>('bg').component
    for (const { id, subType, roleLevel } of rows) {
      const slot = this.slots[id - 1]
      slot.initSlot(subType)
      slot.setContent(level >= roleLevel, itemAt(id), nextLevels.includes(roleLevel) ? roleLevel : undefined)
      const line = lines?.getChild(`line${id}`)
      if (line) this.showLine(line, !slot.isLock)
    }
  }

  /** The line from the middle to a slot. */
  protected showLine(line: FuiObject, isOpen: boolean): void {
    line.grayed = !isOpen
  }
}
