/*
 * Shows the tasks of one week at a time, together with the weekly experience, the sign-in button
 * and the way to the challenge tab. setData starts at the current week, while updateData redraws
 * the tab and stays on the week being viewed. Both end in onPage, as do the arrow buttons, and it
 * limits the week and fills the list. The rows own their dialogs, so resetUI closes them row by
 * row.
 */
import { LogId, PassCheckTabType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import { PassCheckDefine } from '#modules/UiPassCheck/PassCheckDefine'
import { PassTab } from '#modules/UiPassCheck/PassTab'
import type { PassCheckTaskListItem } from '#modules/UiPassCheck/tasks/PassCheckTaskListItem'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { tagged } from '#platform/ui/text/Tagged'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

/** The tasks of this week and of the previous weeks. */
export class PassCheckTaskUI extends PassTab {
  private taskList!: FuiList
  private btnWeekSign!: FuiButton
  private btnChallenge!: FuiButton
  /** The week that is shown. */
  private week = 1

  override onConstruct(): void {
    super.onConstruct()
    // A virtual list reuses its rows while it scrolls, so a row does not stay with one task.
    this.taskList.setVirtual()
  }

  override setData(): void {
    this.week = PassCheckModel.inst.pass.week || 1
    this.updateData()
  }

  override updateData(): void {
    const model = PassCheckModel.inst
    this.getChild('txtEndTime').text = model.season?.seasonTime ?? ''
    this.showLevel()
    this.showSignIn()
    this.getChild('txtWeekExp').text = tagged`[color=#FFC659]${model.pass.weekExp}[/color]/${model.weekExpCap}`
    this.btnChallenge.title = `${model.hasFinishNum}/${model.challengeMaxNum}`
    selectPage(this.btnChallenge, 'isRedC', model.checkGetReward())
    this.onPage(this.week)
  }

  override resetUI(): void {
    for (const row of this.taskList.children) (row as PassCheckTaskListItem).closeQuestion()
  }

  private showSignIn(): void {
    const { adv, flag } = PassCheckModel.inst.pass
    const button = this.btnWeekSign
    const fingerBox = button.getChild<FuiComponent>('fingerBox')
    selectPage(button, 'upC', !!adv)
    selectPage(button, 'c1', !!flag)
    // The loop and the finger are removed before the flag is tested. Repeated updates therefore do
    // not pile up fingers, and the button comes to rest after the sign-in.
    button.getTransition('t0').stop()
    fingerBox.removeChildren()
    if (flag) return
    PassCheckDefine.createFingerTip(fingerBox)
    // -1 repeats the animation until it is stopped.
    button.getTransition('t0').play(null, -1)
  }

  /**
   * Limits the request to the range from 1 to the current week: if that is 5, a request for 0
   * shows week 1 and a request for 6 shows week 5. An arrow is hidden where there is no further
   * week.
   */
  private onPage(requestedWeek: number): void {
    const model = PassCheckModel.inst
    const curWeek = model.pass.week || 1
    const week = Math.max(1, Math.min(requestedWeek, curWeek))
    this.week = week
    this.getChild('btnLeft').visible = week > 1
    this.getChild('btnRight').visible = week < curWeek
    this.getChild('txtWeek').text = `第${week}周任务`
    // Ids that the task table does not know are dropped, because flatMap flattens the empty array
    // away.
    const tasks = Object.keys(model.pass.weekTask[week] ?? {}).flatMap((id) => model.passCheckTaskTD(Number(id)) ?? [])
    // The sort is stable and Object.keys lists whole numbers in ascending order, so tasks of one
    // type stay ordered by id.
    tasks.sort((a, b) => a.type - b.type)
    this.taskList.itemRenderer = (index, cell: PassCheckTaskListItem) => cell.setTaskItem(tasks[index], week)
    this.taskList.numItems = tasks.length
  }

  @Click('btnLeft')
  onEarlier(): void {
    this.onPage(this.week - 1)
  }

  @Click('btnRight')
  onLater(): void {
    this.onPage(this.week + 1)
  }

  @Click('btnWeekSign')
  onWeekSign(): void {
    if (PassCheckModel.inst.pass.flag) {
      Toasts.show('本周签到奖励已领取')
      return
    }
    CMD.instance.operlog(LogId.Log_3626)
    PassCheckDefine.claim('week', (handler, answered) => handler.cmdWeekSign(answered))
  }

  @Click('btnChallenge')
  onChallenge(): void {
    this.sendRequest(LogId.Log_3624, 'ON_SKIP_SET_TAB', { type: PassCheckTabType.challenge })
  }

  @Click('btnBuyLevel')
  onBuyLevel(): void {
    this.sendRequest(LogId.Log_3625, 'ON_BUY_LEVEL')
  }
}
