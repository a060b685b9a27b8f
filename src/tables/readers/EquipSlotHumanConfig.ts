/*
 * Ties the slot logic of `BaseEquipSlotConfig` to the table `equipSlotHuman`, with `Dao` as the
 * common sub-type of items and `ShuFive` as the special one; the rows add no fields.
 */
import { ItemSubType } from '#common/define/Enums'
import { BaseEquipSlotConfig, BaseEquipSlotTypeData } from '#tables/BaseEquipSlotConfig'
import { registerTable } from '#tables/registry'

export class EquipSlotHumanTypeData extends BaseEquipSlotTypeData {}

export class EquipSlotHumanConfig extends BaseEquipSlotConfig<EquipSlotHumanTypeData> {
  declare static readonly inst: EquipSlotHumanConfig
  protected readonly typeDataClass = EquipSlotHumanTypeData
  protected readonly commonSubType = ItemSubType.Dao
  protected readonly specialSubType = ItemSubType.ShuFive
}

registerTable('equipSlotHuman', EquipSlotHumanConfig)
