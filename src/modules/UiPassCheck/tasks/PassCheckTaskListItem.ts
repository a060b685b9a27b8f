/*
 * Draws one weekly task as a list row and lets the player exchange it for another. setTaskItem
 * derives the texts, the page and the refresh button from the pass model. An exchange runs from
 * onRefresh through the dialog to replaceTask, which stores the week's task ids in a variable
 * shared by the rows. The next row of the current week that is given an id outside that list
 * flashes and clears the variable.
 */
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { buildWindow } from '#framework/module/OwnedWindow'
import { isStillPaying } from '#models/wallet'
import { PassRefreshTaskWin } from '#modules/UiPassCheck/dialogs/PassRefreshTaskWin'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { PassCheckHandler } from '#session/handlers/PassCheckHandler'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { PassCheckTaskTypeData } from '#tables/readers/PassCheckTaskConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

/** Pages of "showC". */
enum TaskPage {
  COUNT_AND_BUTTON,
  COUNT,
  BUTTON,
  NOTHING,
  EARLIER_WEEK,
}

const FLASH_MS = 1000
/** Ids of the week's tasks before one of them was replaced. The new one appears with a flash, in whatever row the list puts it. */
let replaced: readonly string[] | undefined

export class PassCheckTaskListItem extends MyFuiComponent {
  private task: PassCheckTaskTypeData | undefined = undefined
  private dialog: PassRefreshTaskWin | undefined = undefined

  setTaskItem(task: PassCheckTaskTypeData, week: number): void {
    const { pass, season, weekExpCap } = PassCheckModel.inst
    // While the pass has no week number, week 1 counts as the current one.
    const isThisWeek = week === (pass.week || 1)
    const isWeekFull = pass.weekExp >= weekExpCap
    const progress = tagged`[color=#EAC659]${pass.weekTask[week]?.[task.id]?.num ?? 0}/${task.num}[/color]`
    const [page, count] = isThisWeek ? stateOf(task, pass.weekTaskFinishCnt?.[task.id] ?? 0, isWeekFull) : [TaskPage.EARLIER_WEEK, '']
    // The experience grows by quotiety for each week after the first: exp 100 and quotiety 2.5
    // give 107.5 in week 4, shown as 107.
    this.getChild('txtExp').text = Math.floor(task.exp + (task.quotiety || 0) * (week - 1))
    this.getChild('txtTitle').text = Tagged.of(task.title)
    this.getChild('txtContent').text = Tagged.of(task.desc).replace('{num}', () => progress)
    this.getChild('txtFinishNum').text = count
    // Without season data the limit is 0, so the button stays hidden.
    this.getChild('btnRefresh').visible = isThisWeek && !isWeekFull && !task.noRefresh && pass.refreshCnt < (season?.refreshCntMax ?? 0)
    selectPage(this, 'showC', page)
    // The stored ids are object keys, hence the String call. Drawing the same task of this week
    // again leaves "aniC" alone, so an update during the flash does not cut it short. A row that
    // gets another task is reset, because it may still be on the flash page.
    if (isThisWeek && replaced && !replaced.includes(String(task.id))) this.flash()
    else if (!isThisWeek || task !== this.task) selectPage(this, 'aniC', 0)
    this.task = task
  }

  private flash(): void {
    // Cleared at once, so that the sound and the flash are not repeated on the next redraw.
    replaced = undefined
    selectPage(this, 'aniC', 1)
    SoundMgr.instance.playEffect(SoundEnum.REFRESH_TASK)
    this.scheduleOnce(() => selectPage(this, 'aniC', 0), FLASH_MS)
  }

  @Click('btnGo')
  onGo(): void {
    CMD.instance.operlog(LogId.Log_3623)
    RecommendRuleParser.parseRule(this.task?.rule)
  }

  @Click('btnRefresh')
  onRefresh(): void {
    const task = this.task
    // The dialog keeps the price with which it opens.
    if (!task || isStillPaying()) return
    this.dialog ??= buildWindow(PassRefreshTaskWin, UIDefine.PassCheck, 'RefreshTaskWin')
    this.dialog.show()
    // The callback holds the task that was shown at the tap, even if the row is given another one
    // meanwhile.
    this.dialog.setRefreshData(() => this.replaceTask(task))
  }

  /** `replaced` is set before the request, because the push with the new task can arrive before the answer. */
  private replaceTask({ id }: PassCheckTaskTypeData): void {
    const { week, weekTask } = PassCheckModel.inst.pass
    replaced = Object.keys(weekTask[week || 1] ?? {})
    PassCheckHandler.instance.cmdRefreshWeekTask(id, (reply) => {
      // Ids left here after a refusal would make the next unfamiliar task flash.
      if (!isAccepted(reply)) replaced = undefined
    })
  }

  closeQuestion(): void {
    this.dialog?.hideNow()
  }

  override dispose(): void {
    this.dialog?.dispose()
    super.dispose()
  }
}

/**
 * Chooses the page and the count text for a task of the current week. With a weekMaxCnt of 3, 0
 * finished gives no text, 2 gives "已完成2/3次" and 3 gives "已完成". A weekMaxCnt of 0 sets no limit, so
 * 5 finished gives "已完成5次". A full week shows a task as done even if it was not finished.
 */
function stateOf({ weekMaxCnt, rule }: PassCheckTaskTypeData, finished: number, isWeekFull: boolean): [TaskPage, count: string] {
  if (isWeekFull || (weekMaxCnt > 0 && finished >= weekMaxCnt)) return [TaskPage.COUNT, '已完成']
  if (finished === 0) return [rule ? TaskPage.BUTTON : TaskPage.NOTHING, '']
  return [rule ? TaskPage.COUNT_AND_BUTTON : TaskPage.COUNT, `已完成${finished}${weekMaxCnt ? `/${weekMaxCnt}` : ''}次`]
}
