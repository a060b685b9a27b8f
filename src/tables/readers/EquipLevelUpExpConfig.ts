/*
 * Finds the experience for a level of equipment by a key made of sub-type and level, and reports a
 * missing row through `tableHooks`.
 */
import type { ItemSubType } from '#common/define/Enums'
import { ClientBugAppearEnum } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'

/** What raising equipment by a level takes; `class_id` is 100 × sub-type + level. */
export class EquipLevelUpExpTypeData extends rowOf<'equipLevelUpExp'>() {}

export class EquipLevelUpExpConfig extends BaseConfig<EquipLevelUpExpTypeData> {
  declare static readonly inst: EquipLevelUpExpConfig
  protected readonly typeDataClass = EquipLevelUpExpTypeData

  getLvUpExp(subType: ItemSubType, level: number): number {
    // Sub-type 3 at level 12 reads row 312. Levels must stay below 100, or keys collide: 3 at
    // level 100 gives 400, as does 4 at level 0.
    const row = this.getTypeData(100 * subType + level)
    if (!row) {
      tableHooks.reportBug(ClientBugAppearEnum.BUG_XX_21803)
      tableHooks.reportFault({ getLvUpExp: subType, curLv: level })
    }
    // A missing row does not stop the caller, who gets 0 after the reports.
    return row?.levelUpExp ?? 0
  }
}

registerTable('equipLevelUpExp', EquipLevelUpExpConfig)
