/*
 * Lists the daily tasks as rows, with four boxes that open at rising numbers of activity points.
 * The points and the claimed tasks are read from the player's record, and `refresh` passes the
 * points to the boxes, which work out their own states. Those states then decide which box is
 * pointed at and whether claiming everything at once is offered. Claims go to `TaskHandler`, and a
 * change of the record comes back through `$USER_DATA_UPDATE`.
 */
import { ItemId, TaskState } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { UserInfo } from '#models/vo/UserInfo'
import { PointsBox } from '#modules/Activity7/child/PointsBox'
import { goToTask } from '#modules/Activity7/goJumps'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { TaskHandler } from '#session/handlers/TaskHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { TaskDailyTypeData } from '#tables/readers/TaskDailyConfig'
import { TaskDailyConfig, TaskDailyGroup } from '#tables/readers/TaskDailyConfig'
import { pointAt } from '#widgets/features/activity/pageContract'
import { progressText, TaskPage } from '#widgets/features/activity/TaskPage'
import { claimStates } from '#widgets/features/ClaimButton'
import type { Task } from '#widgets/features/TaskRow'
import { claimableFirst, TaskRow } from '#widgets/features/TaskRow'
import { selectPage } from '#widgets/selectPage'

/** Rows of the table, for the children "box1" to "box4". */
const BOXES = [101, 102, 103, 104]

class DailyTaskRow extends TaskRow {
  static readonly packageNames = { title: 'labDesc', bonusList: 'lstbonus' }
  protected override readonly cell: [number] = [0.77]
}

/** The daily tasks, and the boxes that their activity points open. Their state is part of the player's record. */
export class Activity7Window extends TaskPage {
  private labAct!: FuiObject
  private progAct!: FuiProgressBar
  private boxes: PointsBox[] = []

  protected override get rowItem() {
    return '领取底板'
  }

  protected override get rowClass() {
    return DailyTaskRow
  }

  /**
   * The children have to be known as `PointsBox` before `initView` fetches them and calls `init`.
   */
  protected override initComponents(): void {
    super.initComponents()
    for (const i of BOXES.keys()) this.registerComponent(`box${i + 1}`, PointsBox)
  }

  protected override initView(): void {
    super.initView()
    this.boxes = BOXES.map((taskID, i) => {
      const box = this.getComponent<PointsBox>(`box${i + 1}`)
      box.init(TaskDailyConfig.inst.getTypeData(taskID)!, () => this.onBoxClick(box))
      return box
    })
  }

  /**
   * An update holds just a part of the record. One without `taskDaily` changes nothing on this
   * page.
   */
  $USER_DATA_UPDATE({ data }: { data: Partial<UserInfo> }): void {
    if (data.taskDaily) this.refreshIfShown()
  }

  protected override refresh(): void {
    const points = GlobalValue.userInfo.taskDaily?.actNum ?? 0
    this.labAct.text = points
    // The last box sets the length of the bar, so `BOXES` has to end with the one that needs the
    // most points. The value is capped: with 120 points and a last box at 100, the bar stops at
    // 100 while the label says 120.
    this.progAct.max = this.boxes.at(-1)!.row.num
    this.progAct.value = Math.min(points, this.progAct.max)
    for (const box of this.boxes) box.show(points)
    // Needs a loop of its own: `claimableBoxes` reads the states that `show` has just set. If two
    // boxes can be opened, the first one gets the pointer.
    for (const box of this.boxes) pointAt(box, box === this.claimableBoxes[0])
    // The page is the number of boxes reached, claimed or not: 50 points with boxes at 20, 40, 60
    // and 80 give page 2.
    selectPage(this.contentPane, 'box', this.boxes.filter(({ row }) => points >= row.num).length)
    super.refresh()
    this.saveSeen({ lastReadCnts: TaskDailyConfig.inst.getFinishCount() })
  }

  private get claimableBoxes(): PointsBox[] {
    return this.boxes.filter(({ stateIndex }) => stateIndex === TaskState.COMPLETED)
  }

  protected tasks(): Task[] {
    const rows = TaskDailyConfig.inst.dicList.filter(({ group }) => group === TaskDailyGroup.TASK).sort((a, b) => a.taskID - b.taskID)
    return claimableFirst(rows.map((row) => this.task(row)))
  }

  private task({ taskID, num, actNum, desc, bonusIcon, taskType, condition }: TaskDailyTypeData): Task {
    // A claimed task shows its full count, whatever `doing` says about it.
    const count = TaskDailyConfig.inst.isClaimed(taskID) ? num : GlobalValue.userInfo.taskDaily?.doing?.[taskID]?.num
    const points = actNum > 0 ? RewardUtil.analysisBonus({ itemList: [{ id: ItemId.ACT, amount: actNum }] }) : []
    return {
      words: desc.replaceAll('{num}', progressText(count, num)),
      rewards: [...(RewardUtil.analysisBonus(bonusIcon) ?? []), ...points],
      state: claimStates[TaskDailyConfig.inst.getState(taskID)],
      claim: () => this.claimOne(taskID),
      go: () => {
        this.logGo()
        goToTask(taskType, condition)
      },
    }
  }

  /**
   * Runs at the start of a touch, in whatever state the box is; if it can't be opened, the touch
   * is merely logged. After a claim with code 0 the box is changed here, without waiting for a
   * refresh. Other codes leave it claimable.
   */
  private async onBoxClick(box: PointsBox): Promise<void> {
    if (box.stateIndex !== TaskState.COMPLETED) return this.logClaim()
    const code = await this.claimOne(box.row.taskID)
    if (code !== 0 || this.isDisposed) return
    box.stateIndex = TaskState.RECEIVED_REWARD
    pointAt(box, false)
  }

  /**
   * Boxes count as well, so that the button can be offered when no task is left to claim.
   */
  protected override offersOneKey(claimable: number): boolean {
    return super.offersOneKey(claimable + this.claimableBoxes.length)
  }

  protected override claimAll(): void {
    this.logClaim()
    void this.guarded('all', () => TaskHandler.instance.oneKeyGetReward())
  }

  private claimOne(taskID: number): Promise<unknown> {
    this.logClaim()
    return this.guarded(`task ${taskID}`, () => TaskHandler.instance.taskDailyReward(taskID))
  }
}
