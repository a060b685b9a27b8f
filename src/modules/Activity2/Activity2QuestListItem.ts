/*
 * Draws one quest row: the sentence with its goal and progress, the prizes, and a claim button
 * that works on the row's own controller "stat". All of it is set by show, and taskState reads the
 * state back from that controller.
 */
import type { TaskState } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import type { Claim } from '#widgets/features/ClaimButton'
import { ClaimButton } from '#widgets/features/ClaimButton'
import { RewardRow } from '#widgets/features/RewardRow'

export interface Quest extends Claim {
  count: number
  goal: number
  /** Tells the server which quest is claimed. */
  flag: number
}

/** A quest of the list. Its sentence stands in the package, with places for the goal and the progress. */
export class Activity2QuestListItem extends MyComponent(FuiLabel) {
  btnReceive!: FuiComponent
  typeData: ActivityTypeData | undefined = undefined
  questFlag = 0
  private lstPrize!: FuiList
  private button!: ClaimButton
  private prizes!: RewardRow

  override onConstruct(): void {
    super.onConstruct()
    this.button = new ClaimButton(this.btnReceive, 'stat', this)
    this.prizes = new RewardRow(this.lstPrize)
  }

  get taskState(): TaskState {
    // The selected page doubles as the state, so there is no second copy to keep in step; it is
    // meaningful once show has run.
    return this.getController('stat').selectedIndex
  }

  show(quest: Quest, bonus: Bonus): void {
    const { count, goal, state, flag } = quest
    this.questFlag = flag
    // A count of 2 for a goal of 5 gives "(2/5)". With a count of 0 or a goal of 1 the place stays
    // empty.
    const progress = count > 0 && goal > 1 ? `(${count}/${goal})` : ''
    this.getChild<FuiTextField>('title').setVar('req', goal).setVar('progress', progress).flushVars()
    // Sorted by rising quality, so the best prize stands last.
    const prizes = RewardUtil.analysisBonus(bonus).sort((a, b) => a.itemTypeData.quality - b.itemTypeData.quality)
    this.prizes.show(prizes, state === 'claimed')
    this.button.show(quest)
  }
}
