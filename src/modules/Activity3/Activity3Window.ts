import { GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Debounce } from '#framework/ui/Debounce'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { GrowthTask } from '#modules/Activity3/child/Activity3TaskListItem'
import { Activity3TaskListItem } from '#modules/Activity3/child/Activity3TaskListItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { pointAt } from '#widgets/features/activity/pageContract'
import { progressText, TaskPage } from '#widgets/features/activity/TaskPage'
import { claimStates } from '#widgets/features/ClaimButton'

const TUTORIAL_PRIORITY = 3

/** A second claim within a second is ignored. */
const claims = new Debounce(1000)

/** Goals of role levels and of games played, each with a reward to take once. */
export class Activity3Window extends TaskPage<object, object, GrowthTask> {
  static readonly packageNames = { lstTask: 'taskList' }

  /** The button at which the tutorial's hand points. */
  private guided: FuiComponent | undefined = undefined

  protected override get rowClass() {
    return Activity3TaskListItem
  }

  protected tasks(): GrowthTask[] {
    const games = GlobalValue.userInfo.getModeData(GameModeID.free).completeGameCnt
    return Activity3Config.inst.getTaskList().map((row) => ({
      words: row.completeGameCnt ? row.desc.replace('{num}', progressText(games, row.completeGameCnt)) : row.desc,
      rewards: RewardUtil.analysisBonusForItemGain(row.bonus) ?? [],
      special: row.arg?.specReward ? RewardUtil.analysisBonus(row.bonusArg)?.[0] : undefined,
      specialPage: row.arg?.specReward ?? 0,
      needGuide: row.arg?.needGuide === 1,
      state: claimStates[row.taskState],
      claim: () => this.claimOne(row.id),
    }))
  }

  protected override refresh(): void {
    super.refresh()
    if (!this.guided || this.tasks().some(({ needGuide, state }) => needGuide && state === 'claimable')) return
    pointAt(this.guided, false)
    this.guided = undefined
  }

  private async claimOne(flag: number): Promise<void> {
    this.logClaim()
    if (this.showIfExpired() || !claims.accepts()) return
    const reply = ActivityHandler.instance.getReward(this.activityId, { flag })
    // Otherwise a record that begins with this claim would count as new until the page is opened again.
    if (ActivityMgr.getActivityData(this.activityId)?.isNew ?? true) ActivityHandler.instance.clearNewActivityFlag(this.activityId)
    await reply
  }

  /** The button for all rewards isn't offered while the tutorial waits for a tap on its own row. */
  protected override offersOneKey(claimable: number): boolean {
    return !GlobalValue.userInfo.isNewPlayer() && super.offersOneKey(claimable)
  }

  protected override claimAll(): void {
    if (!this.typeData.isExpired && claims.accepts()) void this.guarded('all', () => ActivityHandler.instance.oneKeyGetReward(this.activityId))
  }

  override onOpenTransComplete(): void {
    const row = (this.lstTask.children as Activity3TaskListItem[]).find(({ needGuide }) => needGuide)
    if (row && GlobalValue.userInfo.isNewPlayer()) this.doGuide(row)
  }

  /** A tutorial step that waits for the button moves it into its own layer, so its place on the screen is kept. */
  private doGuide(row: Activity3TaskListItem): void {
    const button = row.btnGet
    const place = button.localToGlobal()
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_GET_MODULE_UI, { ui: row, module: UIDefine.Activity3 })
    if (!button.parent || button.parent === row) return
    const { x, y } = button.parent.globalToLocal(place.x, place.y)
    button.setPosition(x, y)
    this.guided = button
    pointAt(button, true, { priority: TUTORIAL_PRIORITY, container: MyLayerMgr.instance.gameMessageLayer })
  }
}
