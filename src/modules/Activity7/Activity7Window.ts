import { TaskState } from '#common/define/enums/activities'
import { ItemId } from '#common/define/enums/ItemId'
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
import { claimStates, progressText, TaskPage } from '#widgets/features/activity/TaskPage'
import { RequestGuard } from '#widgets/features/RequestGuard'
import type { Task } from '#widgets/features/TaskRow'
import { claimableFirst } from '#widgets/features/TaskRow'
import { selectPage } from '#widgets/selectPage'

/** Rows of the table, for the children "box1" to "box4". */
const BOXES = [101, 102, 103, 104]

/** The daily tasks, and the boxes that their activity points open. All of it stands in the player's record. */
export class Activity7Window extends TaskPage {
  private labAct!: FuiObject
  private progAct!: FuiProgressBar
  private _boxes: PointsBox[] = []
  private readonly _claiming = new RequestGuard()

  protected override initComponents(): void {
    super.initComponents()
    this.registerComponent('PointsBox', PointsBox)
  }

  protected override initView(): void {
    super.initView()
    this._boxes = BOXES.map((taskID, i) => {
      const box = this.getComponent<PointsBox>(`box${i + 1}`)
      box.init(TaskDailyConfig.inst.getTypeData(taskID)!, () => this.onBoxClick(box))
      return box
    })
  }

  $USER_DATA_UPDATE({ data }: { data: Partial<UserInfo> }): void {
    if (data.taskDaily) this.refreshIfShown()
  }

  protected override refresh(): void {
    const points = GlobalValue.userInfo.taskDaily?.actNum ?? 0
    this.labAct.text = points
    this.progAct.max = this._boxes.at(-1)!.row.num
    this.progAct.value = Math.min(points, this.progAct.max)
    for (const box of this._boxes) box.show(points)
    for (const box of this._boxes) pointAt(box, box === this._claimableBoxes[0])
    selectPage(this.contentPane, 'box', this._boxes.filter(({ row }) => points >= row.num).length)
    super.refresh()
    this.noteSeen({ lastReadCnts: TaskDailyConfig.inst.getFinishCount() })
  }

  private get _claimableBoxes(): PointsBox[] {
    return this._boxes.filter(({ stateIndex }) => stateIndex === TaskState.COMPLETED)
  }

  protected tasks(): Task[] {
    const rows = TaskDailyConfig.inst.dicList.filter(({ group }) => group === TaskDailyGroup.TASK).sort((a, b) => a.taskID - b.taskID)
    return claimableFirst(rows.map((row) => this._task(row)))
  }

  private _task({ taskID, num, actNum, desc, bonusIcon, taskType, condition }: TaskDailyTypeData): Task {
    const count = TaskDailyConfig.inst.isClaimed(taskID) ? num : GlobalValue.userInfo.taskDaily?.doing?.[taskID]?.num
    const points = actNum > 0 ? RewardUtil.analysisBonus({ itemList: [{ id: ItemId.ACT, amount: actNum }] }) : []
    return {
      words: desc.replaceAll('{num}', progressText(count, num)),
      rewards: [...(RewardUtil.analysisBonus(bonusIcon) ?? []), ...points],
      state: claimStates[TaskDailyConfig.inst.getState(taskID)],
      claim: () => this._claim(() => TaskHandler.instance.taskDailyReward(taskID)),
      go: () => {
        this.logGo()
        goToTask(taskType, condition)
      },
    }
  }

  private onBoxClick({ row, stateIndex }: PointsBox): void {
    if (stateIndex === TaskState.COMPLETED) this._claim(() => TaskHandler.instance.taskDailyReward(row.taskID))
    else this.logClaim()
  }

  protected override offersOneKey(claimable: number): boolean {
    return super.offersOneKey(claimable + this._claimableBoxes.length)
  }

  protected override claimAll(): void {
    this._claim(() => TaskHandler.instance.oneKeyGetReward())
  }

  private _claim(request: () => Promise<unknown>): Promise<unknown> {
    this.logClaim()
    return this._claiming.run(request)
  }
}
