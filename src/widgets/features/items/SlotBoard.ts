import type { ItemSubType, RoleType } from '#common/define/Enums'
import { EquipModel } from '#models/EquipModel'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { EquipSlot } from '#widgets/features/items/EquipSlot'
import { selectPage } from '#widgets/selectPage'

const SLOTS = 12

/** The twelve slots of a role, the player's own or another's. Its look is `slotBoard` of the content kit. */
export class SlotBoard extends FuiComponent {
  declare protected slots: readonly EquipSlot[]

  override onConstruct(): void {
    super.onConstruct()
    this.slots = Array.from({ length: SLOTS }, (_, i) => this.getChild<EquipSlot>(`slot${i + 1}`))
    for (const [i, slot] of this.slots.entries()) slot.slotPos = i + 1
  }

  /** Among the closed slots, the next one of either kind shows when it opens. */
  showSlots(camp: RoleType, level: number, itemAt: (pos: number) => ItemInfo | undefined): void {
    const rows = EquipModel.inst.getSlotConfig(camp).dicList
    const nextLevelOf = (subType: ItemSubType) =>
      Math.min(...rows.filter((row) => row.subType === subType && row.roleLevel > level).map((row) => row.roleLevel))
    selectPage(this, 'ctrlPage', camp)
    for (const { id, subType, roleLevel } of rows) {
      const slot = this.slots[id - 1]
      slot.initSlot(subType)
      slot.setContent(level >= roleLevel, itemAt(id), roleLevel === nextLevelOf(subType) ? roleLevel : undefined)
      this.getChild<FuiComponent>('bg').getChild(`line${id}`).visible = !slot.isLock
    }
  }
}
