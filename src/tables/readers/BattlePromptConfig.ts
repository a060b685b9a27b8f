import type { GameModeID } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const misc = settingsOf('misc')

/** A line in the battle's list of prompts. */
export class BattlePromptTypeData extends rowOf<'battlePrompt'>() {
  id = 0
  /** How long it stays, ms; 0: until it is removed. */
  times = 0
  /** 0 for the player it concerns, 1 for humans, 2 for the ghost, else for all. */
  showType = 0
  showDesc = ''
  sortNum = 0
  /** Added to `sortNum` when it concerns the player. */
  mySortNum = 0
  /** A new one replaces the one that is shown. */
  isOnlyOne = false
  bgTypeData: { type: number; loop?: number } | null = null
  useImgFont = 0

  @misc.value('') readonly battleGroundDesc!: string
  @misc.value(undefined, 'modeList') private readonly hiddenIn!: GameModeID[] | undefined

  checkShowByMode(mode: GameModeID): boolean {
    return !listOf(this.hiddenIn).includes(mode)
  }
}

export class BattlePromptConfig extends BaseConfig<BattlePromptTypeData> {
  declare static readonly inst: BattlePromptConfig
  protected readonly typeDataClass = BattlePromptTypeData
}

registerTable('battlePrompt', BattlePromptConfig)
