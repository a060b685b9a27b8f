import { hasBit } from '#common/CBitOperation'
import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'

const STRATEGY = 2

/** A page of the help. The row "config" has the reward of the quiz in `bonus`. */
export class TownWikiTypeData extends rowOf<'townWiki'>() {
  /** The entry's bit in the player's flags, from 1. */
  index!: number
  /** `condition`: least values of the player's numbers in the free mode. */
  bonus!: { condition?: Record<string, number>; bonus?: object } | null
}

export class TownWikiConfig extends BaseConfig<TownWikiTypeData> {
  declare static readonly inst: TownWikiConfig
  protected readonly typeDataClass = TownWikiTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>

  getStrategyList(): TownWikiTypeData[] {
    return this.dicList.filter((row) => row.type === STRATEGY)
  }

  getStrategyUnlockList(): TownWikiTypeData[] {
    return this.getStrategyList().filter((row) => this.checkCondition(row))
  }

  getStrategyCanGetList(): TownWikiTypeData[] {
    return this.getStrategyUnlockList().filter((row) => this.checkCanGet(row))
  }

  /** Whether the entry is unlocked. */
  checkCondition({ bonus }: TownWikiTypeData): boolean {
    if (!bonus) return false
    const reached = GlobalValue.userInfo.getModeData(GameModeID.free)
    return !Object.entries(bonus.condition ?? {}).some(([field, least]) => reached[field as keyof ModeDataInfo] < least)
  }

  /** Whether the reward can still be taken. */
  checkCanGet(row: TownWikiTypeData): boolean {
    return !isMarked(row, GlobalValue.userInfo.townWiki?.flag)
  }

  checkRedDot(row: TownWikiTypeData): boolean {
    return this.checkCanGet(row) && !isMarked(row, tableHooks.strategyDot())
  }
}

function isMarked({ index }: TownWikiTypeData, bits: number | undefined): boolean {
  return hasBit(bits, index - 1)
}

registerTable('townWiki', TownWikiConfig)
