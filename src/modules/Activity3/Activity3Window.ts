import { GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { GrowthTask } from '#modules/Activity3/child/Activity3TaskListItem'
import { Activity3TaskListItem } from '#modules/Activity3/child/Activity3TaskListItem'
import { RewardUtil } from '#session/rules/RewardUtil'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { pointAt } from '#widgets/features/activity/pageContract'
import { claimStates, progressText, TaskPage } from '#widgets/features/activity/TaskPage'

const TUTORIAL_PRIORITY = 3

/** Goals of role levels and of games played, each with a reward to take once. */
export class Activity3Window extends TaskPage<object, object, GrowthTask> {
  protected override get rowClass() {
    return Activity3TaskListItem
  }

  protected tasks(): GrowthTask[] {
    const games = GlobalValue.userInfo.getModeData(GameModeID.free).completeGameCnt
    return Activity3Config.inst.getTaskList().map((row) => ({
      words: row.completeGameCnt ? row.desc.replace('{num}', progressText(games, row.completeGameCnt)) : row.desc,
      rewards: RewardUtil.analysisBonusForItemGain(row.bonus) ?? [],
      special: row.arg?.specReward ? RewardUtil.analysisBonus(row.bonusArg)?.[0] : undefined,
      needGuide: row.arg?.needGuide === 1,
      state: claimStates[row.taskState],
      claim: () => this.claim('getReward', { flag: row.id }),
    }))
  }

  /** The button for all rewards isn't offered while the tutorial waits for a tap on its own row. */
  protected override offersOneKey(claimable: number): boolean {
    return !GlobalValue.userInfo.isNewPlayer() && super.offersOneKey(claimable)
  }

  protected override claimAll(): void {
    if (!this.typeData.isExpired) super.claimAll()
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
    pointAt(button, true, { priority: TUTORIAL_PRIORITY, container: MyLayerMgr.instance.gameMessageLayer })
  }
}
