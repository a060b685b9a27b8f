import type { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** In the mode `conditionMode`, one of the star limits has to be reached. */
interface OpenCondition {
  conditionMode?: GameModeID
  limitStar?: number
  limitHumanStar?: number
  limitGhostStar?: number
}

const misc = settingsOf('misc')
const openCondition = settingsOf('openCondition')

/** A game mode; `id` is its `GameModeID`. */
export class ModeTypeData extends rowOf<'mode'>() {
  id = 0
  openCondition!: OpenCondition | null

  /** Seats of a room, and those of them that are for commentators. */
  @misc.filled(1) readonly roomMaxNum!: number
  @misc.filled(1) readonly commentatorMaxNum!: number
  @misc.filled(1) readonly teamsNum!: number
  /** Normal games as a human that the mode asks for. */
  @openCondition.filled(0, 'limithHumanNomalCnt') readonly humanNomalCnt!: number
  @openCondition.filled(0) readonly maxStar!: number

  get audienceMaxNum(): number {
    return this.roomMaxNum - this.commentatorMaxNum - (this.humanNum + this.ghostNum)
  }

  checkModeIsOpenByDan(): boolean {
    const { conditionMode, limitStar, limitHumanStar, limitGhostStar } = this.openCondition ?? {}
    return !conditionMode || reachesStars(conditionMode, { maxStar: limitStar, humanStar: limitHumanStar, ghostStar: limitGhostStar })
  }
}

export class ModeConfig extends BaseConfig<ModeTypeData> {
  declare static readonly inst: ModeConfig
  protected readonly typeDataClass = ModeTypeData
}

/** Stars on the player's better side, as a human and as a ghost. */
export interface StarLimits {
  maxStar?: number
  humanStar?: number
  ghostStar?: number
}

/** The player has reached one of the limits that are set. */
export function reachesStars(mode: GameModeID, { maxStar = Infinity, humanStar = Infinity, ghostStar = Infinity }: StarLimits): boolean {
  const own = GlobalValue.userInfo.getModeData(mode)
  return Math.max(own.humanStar, own.ghostStar) >= maxStar || own.humanStar >= humanStar || own.ghostStar >= ghostStar
}

registerTable('mode', ModeConfig)
