import type { TableKey } from '#tables/BaseConfig'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A level of roles. */
export class RoleLevelUpExpTypeData extends rowOf<'roleLevelUpExp'>() {
  /** The experience that is needed for the next level; 0 at the top. */
  levelUpExp!: number
  /** All experience before it. */
  levelStartExp!: number
}

export class RoleLevelUpExpConfig extends BaseConfig<RoleLevelUpExpTypeData> {
  declare static readonly inst: RoleLevelUpExpConfig
  protected readonly typeDataClass = RoleLevelUpExpTypeData

  /** Fixed, however many rows the table has. */
  readonly maxLevel = 50

  /** All rows are read first, because each level's start is the sum of those before it. */
  override getTypeData(level: TableKey | null | undefined, report = true): RoleLevelUpExpTypeData | null {
    this.parseAll()
    return super.getTypeData(level, report)
  }

  override parseAll(): void {
    if (this.allDecoded) return
    super.parseAll()
    this._dicList.sort((a, b) => a.level - b.level)
    let total = 0
    for (const row of this._dicList) {
      if (row.level <= 0) continue
      row.levelStartExp = total
      total += row.levelUpExp
    }
  }

  getTotalExp(level: number, exp: number): number {
    return (this.getTypeData(level)?.levelStartExp ?? 0) + exp
  }
}

registerTable('roleLevelUpExp', RoleLevelUpExpConfig)
