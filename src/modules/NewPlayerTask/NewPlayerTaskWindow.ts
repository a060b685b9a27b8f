/*
 * Lists the tasks of one chosen day, beside a row of day buttons and a panel for the first day's
 * reward. The field "day" links the parts: onStartUp sets it, a tap on an unlocked day changes it,
 * and refresh and tasks read it. Changes in the user's or the roles' data redraw the same day. A
 * task's go button either opens the guide window, which is built once and kept, or follows the
 * task's rule directly.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { buildWindow } from '#framework/module/OwnedWindow'
import { Toasts } from '#framework/ui/Toasts'
import { NewPlayerTaskBtnDay } from '#modules/NewPlayerTask/child/NewPlayerTaskBtnDay'
import { NewPlayerTaskFirstDay } from '#modules/NewPlayerTask/child/NewPlayerTaskFirstDay'
import type { NewPlayerTask } from '#modules/NewPlayerTask/child/NewPlayerTaskListItem'
import { NewPlayerTaskListItem } from '#modules/NewPlayerTask/child/NewPlayerTaskListItem'
import { NewPlayerStoryGuideWin } from '#modules/NewPlayerTask/NewPlayerStoryGuideWin'
import { markDaySeen } from '#modules/NewPlayerTask/seenDays'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { NewPlayerTaskTypeData } from '#tables/readers/NewPlayerTaskConfig'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { TaskPage } from '#widgets/features/activity/TaskPage'
import { claimState } from '#widgets/features/ClaimButton'
import { selectPage } from '#widgets/selectPage'

/**
 * A function, so that the table is looked up at each use and not while this module loads.
 */
const tasksTable = () => NewPlayerTaskConfig.inst

/** The first day with a reward to claim, else the first unfinished one. Locked days are never chosen. */
function openingDay(): number {
  const days = Array.from({ length: tasksTable().totalDay }, (_, i) => i + 1)
  // With rewards to claim on days 3 and 5, day 3 opens even if day 1 is unfinished. With none to
  // claim, it is the first unfinished day, or day 1 if all are finished.
  const day = days.find((one) => tasksTable().canRewardByDay(one).length > 0) ?? days.find((one) => !tasksTable().finishTaskDay(one)) ?? 1
  // With days 1 and 2 finished and a loginDay of 2, the search gives 3, and the limit brings it
  // back to 2.
  return Math.min(day, GlobalValue.userInfo.loginDay)
}

/** One day's tasks, and a button for each day. The reward of the first day, a role, stays in sight until it is claimed. */
export class NewPlayerTaskWindow extends TaskPage<object, object, NewPlayerTask> {
  static readonly packageNames = { lstTask: 'taskList' }
  private bgImg!: FuiObject
  private dayList!: FuiList
  private firstDayTask!: NewPlayerTaskFirstDay
  private day = 1
  private storyGuide: NewPlayerStoryGuideWin | null = null

  protected override get rowClass(): typeof NewPlayerTaskListItem {
    return NewPlayerTaskListItem
  }

  protected override initComponents(): void {
    super.initComponents()
    this.registerComponent('FirstDayTask', NewPlayerTaskFirstDay)
    this.registerComponent('BtnDay', NewPlayerTaskBtnDay)
  }

  protected override initView(): void {
    super.initView()
    // The list counts from 0 and the days from 1, so the button at index 0 stands for day 1.
    this.dayList.itemRenderer = (index, button: NewPlayerTaskBtnDay) => button.updateRedDay(index + 1, index + 1 === this.day)
    this.dayList.onItemClick(({ day }: NewPlayerTaskBtnDay) => this.onClickItemDay(day))
    this.firstDayTask.getChild('btnGet').onClick(() => this.send('dayBonus'))
  }

  protected override AdaptAfter(): void {
    this.bgImg.fillScreen()
  }

  override onStartUp(): void {
    // The day is chosen before the base class starts up, so that whatever is drawn from then on
    // belongs to it.
    this.day = openingDay()
    markDaySeen(this.day)
    super.onStartUp()
  }

  $USER_DATA_UPDATE(): void {
    this.refreshIfShown()
  }

  $ROLE_DATA_UPDATE(): void {
    this.refreshIfShown()
  }

  $ROLE_DATA_OUTLINE(): void {
    this.refreshIfShown()
  }

  protected override refresh(): void {
    selectPage(this, 'stateC', tasksTable().firstTaskHasGet())
    this.firstDayTask.setFirstDayData()
    this.dayList.numItems = tasksTable().totalDay
    this.dayList.selectedIndex = this.day - 1
    // Runs at each refresh, so the list returns to the top after a change in the data too, not
    // only after a change of day.
    this.lstTask.scrollPane?.scrollToTop()
    super.refresh()
  }

  private onClickItemDay(day: number): void {
    if (day > GlobalValue.userInfo.loginDay) {
      Toasts.show('暂未开启任务')
      // Puts the selection back on the day whose tasks are still shown, for example index 1 for
      // day 2. The field "day" stays as it was.
      this.dayList.selectedIndex = this.day - 1
      return
    }
    this.day = day
    // Records the rewards that can be claimed now, so the day's button has no red dot for them
    // once another day is chosen.
    markDaySeen(day)
    this.refresh()
  }

  // --- the tasks

  protected tasks(): NewPlayerTask[] {
    const table = tasksTable()
    // The rows are built anew at each call, with claim and go bound to their own task, so they
    // hold no state between refreshes.
    return table.getTaskList(this.day).map((task) => ({
      words: task.desc,
      rewards: RewardUtil.analysisBonus(task.bonus) ?? [],
      progress: { count: table.progressOfTasks(task), goal: task.num },
      state: claimState(table.hasGetReward(task), table.taskCanGetReward(task)),
      isSee: !!task.isSee,
      claim: () => this.claim('getReward', { id: task.id }),
      go: () => this.go(task),
    }))
  }

  protected override offersOneKey(claimable: number): boolean {
    // Until the reward of the first day is claimed, no button to claim everything is offered,
    // whatever the base class would decide.
    return tasksTable().firstTaskHasGet() && super.offersOneKey(claimable)
  }

  protected override claimAll(): void {
    // Names the day and not the tasks, so the request covers the day on show; a single claim sends
    // the task's id instead.
    void this.claim('oneKeyGetReward', { day: this.day })
  }

  /**
   * A task with isSee goes to the guide window first, whose own button then follows the same rule.
   * logGo is called only on the direct way.
   */
  private go(task: NewPlayerTaskTypeData): void {
    if (task.isSee) {
      // Built at the first need and reused. setTaskData runs before each show, so the title and
      // the rule never belong to the task opened before.
      this.storyGuide ??= buildWindow(NewPlayerStoryGuideWin, UIDefine.NewPlayerTask, 'StoryGuideWin')
      this.storyGuide.setTaskData(task)
      this.storyGuide.show()
      return
    }
    this.logGo()
    RecommendRuleParser.parseRule(task.rule)
  }

  override onHide(): void {
    super.onHide()
    // The guide is a window of its own, so it is hidden and disposed of along with this one. It
    // may not have been built yet.
    this.storyGuide?.hide()
  }

  override dispose(): void {
    this.storyGuide?.dispose()
    super.dispose()
  }
}
