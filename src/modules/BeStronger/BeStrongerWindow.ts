/*
 * Shows the activity's tasks on the shared task page. `tasks` turns each table row into the record
 * that a list row draws, with its claim and go actions, and changes of user, role or item data
 * refresh the page.
 */
import { BeStrongerListItem } from '#modules/BeStronger/BeStrongerListItem'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { RewardUtil } from '#session/rules/RewardUtil'
import { Activity20Config } from '#tables/readers/Activity20Config'
import { TaskPage } from '#widgets/features/activity/TaskPage'
import { claimStates } from '#widgets/features/ClaimButton'
import type { Task } from '#widgets/features/TaskRow'

/** Tasks of wearing and upgrading equipment. */
export class BeStrongerWindow extends TaskPage {
  static readonly packageNames = { lstTask: 'taskList' }
  private bgImg!: FuiObject

  protected override get rowClass() {
    return BeStrongerListItem
  }

  protected override AdaptAfter(): void {
    this.bgImg.fillScreen()
  }

  /**
   * User, role and item changes share one handler.
   */
  $USER_DATA_UPDATE = this.refreshIfShown
  $ROLE_DATA_UPDATE = this.refreshIfShown
  $ROLE_DATA_OUTLINE = this.refreshIfShown
  $ITEM_DATA_UPDATE = this.refreshIfShown

  override onStartUp(): void {
    super.onStartUp()
    const states = Activity20Config.inst.getAllTaskState()
    // The same states serve as the last seen ones and as the known rewards.
    this.saveSeen({ lastState: states, newRewardDic: states })
  }

  protected override refresh(): void {
    super.refresh()
    // Each refresh brings the list back to its top, wherever the player had scrolled.
    this.lstTask.scrollPane?.scrollToTop()
  }

  protected tasks(): Task[] {
    // `taskState` is the key into `claimStates`, and a bonus that can't be analysed gives an empty
    // reward list.
    return Activity20Config.inst.getTaskList().map((row) => ({
      words: row.desc,
      rewards: RewardUtil.analysisBonus(row.bonus) ?? [],
      progress: { count: row.taskCount, goal: row.num },
      state: claimStates[row.taskState],
      claim: () => this.claim('getReward', { id: row.id }),
      go: () => {
        this.logGo()
        RecommendRuleParser.parseRule(row.rule)
      },
    }))
  }
}
