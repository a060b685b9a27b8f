import { isViewedUser } from '#battle/context/player'
import type { Id } from '#battle/define/snapshot'
import type { TextValue } from '#platform/ui/text/Tagged'
import type { BattlePromptTypeData } from '#tables/readers/BattlePromptConfig'

/** One line of the prompt list. */
export class BattlePromptInfo {
  id = 0
  /** User id of the player whom the line is about. */
  userId: Id | null = null
  typeData!: BattlePromptTypeData
  /** Battle ms at which it was added or renewed. */
  startTime = 0
  /** How often it has blinked. */
  loopNum = 0
  exData: object | null = null
  desc: TextValue = ''
  private ownTimes = 0

  /** ms for which it stays. */
  get times(): number {
    return this.ownTimes || this.typeData.times
  }

  set times(ms: number) {
    this.ownTimes = ms
  }

  /** The line's place in the list. */
  get num(): number {
    const isAboutViewer = isViewedUser(this.userId)
    return this.typeData.sortNum + (isAboutViewer ? this.typeData.mySortNum : 0)
  }
}
