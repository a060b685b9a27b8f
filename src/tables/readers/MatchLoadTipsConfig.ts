import { Config } from '#common/Config'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupBy } from '#tables/derived'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

// Values of `platType`.
const EVERYWHERE = 1
const NOT_ON_PHONES = 2
const ON_PHONES = 3

/** Whom a tip is for, or what it is about. */
export enum TipType {
  HUMAN = 1,
  GHOST,
  /** About the ghost of `roleID`. */
  ABOUT_GHOST,
  BATTLEGROUND,
  HUNTING,
}

/** A tip that is shown while a battle loads. */
export class MatchLoadTipsTypeData extends rowOf<'matchLoadTips'>() {
  type!: TipType
}

export class MatchLoadTipsConfig extends BaseConfig<MatchLoadTipsTypeData> {
  declare static readonly inst: MatchLoadTipsConfig
  protected readonly typeDataClass = MatchLoadTipsTypeData

  private readonly byType = derived((rows: readonly MatchLoadTipsTypeData[]) => {
    const platforms = [EVERYWHERE, Config.isPhone ? ON_PHONES : NOT_ON_PHONES]
    return groupBy(
      rows.filter((row) => platforms.includes(row.platType)),
      (row) => row.type,
    )
  })

  /** The tips for this kind of device. */
  getTipsDescList(type: TipType): readonly MatchLoadTipsTypeData[] {
    return this.byType(this.dicList).get(type) ?? []
  }

  getTipsByRoleID(type: TipType, roleID: number): MatchLoadTipsTypeData[] {
    return this.getTipsDescList(type).filter((row) => row.roleID === roleID)
  }
}

registerTable('matchLoadTips', MatchLoadTipsConfig)
