/*
 * Ties the slot logic of `BaseEquipSlotConfig` to the table `equipSlotGhost`, with `Gui` as the
 * common sub-type of items and `ShuJudge` as the special one; the rows add no fields.
 */
import { ItemSubType } from '#common/define/Enums'
import { BaseEquipSlotConfig, BaseEquipSlotTypeData } from '#tables/BaseEquipSlotConfig'
import { registerTable } from '#tables/registry'

export class EquipSlotGhostTypeData extends BaseEquipSlotTypeData {}

export class EquipSlotGhostConfig extends BaseEquipSlotConfig<EquipSlotGhostTypeData> {
  declare static readonly inst: EquipSlotGhostConfig
  protected readonly typeDataClass = EquipSlotGhostTypeData
  protected readonly commonSubType = ItemSubType.Gui
  protected readonly specialSubType = ItemSubType.ShuJudge
}

registerTable('equipSlotGhost', EquipSlotGhostConfig)
