import type { ItemSubType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { rowOf } from '#tables/rowOf'

/** A slot for equipment; `id` is its place on the role's panel. */
export class BaseEquipSlotTypeData extends rowOf<'equipSlotHuman'>() {
  /** Opens it. */
  roleLevel!: number
  /** What it takes. */
  subType!: ItemSubType
  /** How many slots are open once this one is. Slots don't open in the order of their places. */
  slotId!: number
}

/** Slots by the role level that opens them. Levels come in ascending order. */
type SlotsByLevel<Row> = Record<number, Row[]>

/** Slots of one side: common ones, and special ones for equipment that belongs to one role. */
export abstract class BaseEquipSlotConfig<Row extends BaseEquipSlotTypeData = BaseEquipSlotTypeData> extends BaseConfig<Row> {
  protected abstract readonly commonSubType: ItemSubType
  protected abstract readonly specialSubType: ItemSubType

  private readonly splitDaoAndShuSlotForLevel = derived((rows: readonly Row[]) => {
    const common = rows.filter((row) => row.subType === this.commonSubType)
    const special = rows.filter((row) => row.subType === this.specialSubType)
    return { all: byLevel(rows), common: byLevel(common), special: byLevel(special), commonIds: idsOf(common), specialIds: idsOf(special) }
  })

  get mapForLevel(): SlotsByLevel<Row> {
    return this.indexes.all
  }

  get commSlotForLevel(): SlotsByLevel<Row> {
    return this.indexes.common
  }

  get specialSlotForLevel(): SlotsByLevel<Row> {
    return this.indexes.special
  }

  get commSlotForID(): readonly number[] {
    return this.indexes.commonIds
  }

  get specialSlotForID(): readonly number[] {
    return this.indexes.specialIds
  }

  getSlotDataByLevel(level: number): Row[] | undefined {
    return this.mapForLevel[level]
  }

  private get indexes() {
    return this.splitDaoAndShuSlotForLevel(this.dicList)
  }
}

function byLevel<Row extends BaseEquipSlotTypeData>(rows: readonly Row[]): SlotsByLevel<Row> {
  const levels: SlotsByLevel<Row> = {}
  for (const row of rows) {
    levels[row.roleLevel] ??= []
    levels[row.roleLevel].push(row)
  }
  return levels
}

function idsOf(rows: readonly BaseEquipSlotTypeData[]): number[] {
  return rows.map((row) => row.id).sort((a, b) => a - b)
}
