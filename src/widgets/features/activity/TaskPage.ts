import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { FingerState } from '#framework/module/FingerTips'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'

/** "3/5"; before the first step only the goal. */
export function progressText(count: number | undefined, goal: number): string {
  return count ? `${Math.min(count, goal)}/${goal}` : String(goal)
}

/** Stands for the first claimable row as the finger's target, because the list reuses its rows while it scrolls. */
const ROW_FINGER_KEY = 'firstClaimableTask'
/** From the right edge of a row's button to the end of its text, which the hand mustn't cover. */
const BUTTON_INSET = 16
/** The finger points at `btnOneKey` rather than at a row. */
const ONE_KEY_PRIORITY = 2

/** A page around `taskList` of the content kit. From two rewards up it offers them all at once, if it has `btnOneKey`. */
export abstract class TaskPage<Fields = object, Args = object, Row extends Task = Task> extends ActivityPage<Fields, Args> {
  protected lstTask!: FuiList
  protected btnOneKey?: FuiObject
  private shown: readonly Row[] = []

  /** In the order of the list. */
  protected abstract tasks(): Row[]

  /** The package's item for the rows. */
  protected get rowItem(): string {
    return 'TaskListItem'
  }

  /** For rows that show more than a task. */
  protected get rowClass(): new () => TaskRow {
    return TaskRow
  }

  protected claimAll(): void {
    this.send('oneKeyGetReward')
  }

  /** Whether `btnOneKey` is shown. `claimable`: the number of claimable tasks. */
  protected offersOneKey(claimable: number): boolean {
    return claimable >= 2
  }

  protected override initComponents(): void {
    this.registerComponent(this.rowItem, this.rowClass)
  }

  protected override initView(): void {
    super.initView()
    this.prepareRows()
    this.lstTask.on(FuiEvents.SCROLL, () => MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_UPDATE_FINGER))
    this.btnOneKey?.onClick(() => this.claimAll())
  }

  protected prepareRows(): void {
    this.lstTask.defaultItem ||= FuiPackage.itemUrl(this.contentPkgName, this.rowItem)
    this.lstTask.itemRenderer = (index, row) => (row as TaskRow).show({ missed: () => this.logClaim(), ...this.shown[index] })
    this.lstTask.setVirtual()
  }

  protected showRows(tasks: readonly Row[]): void {
    this.lstTask.numItems = tasks.length
  }

  override onStartUp(): void {
    // First, since a page may scroll to a row of its own as it draws.
    this.lstTask.scrollPane?.scrollToTop()
    super.onStartUp()
  }

  protected refresh(): void {
    this.shown = this.tasks()
    this.showRows(this.shown)
    const claimable = this.shown.filter(({ state }) => state === 'claimable').length
    if (this.btnOneKey) {
      this.btnOneKey.visible = this.offersOneKey(claimable)
      pointAt(this.btnOneKey, this.btnOneKey.visible, { priority: ONE_KEY_PRIORITY })
    }
    pointAt(ROW_FINGER_KEY, claimable > 0, { container: this, getPos: (_key, out) => this.placeFinger(out) })
  }

  private placeFinger(out: Vec2): FingerState {
    if (this.isDisposed || !this.onStage) return FingerState.GONE
    const list = this.lstTask
    const row = list.itemAt(this.shown.findIndex(({ state }) => state === 'claimable'))
    if (!(row instanceof TaskRow) || !row.btnGet.node.activeInHierarchy) return FingerState.HIDDEN
    row.btnGet.localToGlobal(row.btnGet.width - BUTTON_INSET, row.btnGet.height / 2, out)
    const { y } = list.globalToLocal(out.x, out.y)
    return y >= 0 && y <= list.height ? FingerState.SHOWN : FingerState.HIDDEN
  }
}
