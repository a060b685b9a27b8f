import { DateUtil } from '#common/DateUtil'
import { TrainingCampTaskProgressStyle, TrainingCampTaskState, TrainingStateInHud, TrainingStatus } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MainTimer } from '#framework/MainTimer'
import { MVCMgr } from '#framework/MVCMgr'
import type { TrainingCampRecord, TrainingCampTaskEntry, TrainingTaskProgress } from '#models/vo/trainingCamp'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import type { TrainingCampTaskTypeData } from '#tables/readers/TrainingCampTaskConfig'
import { TrainingCampTaskConfig } from '#tables/readers/TrainingCampTaskConfig'

/** Value of a time field while nothing is running. */
const NOT_WAITING = -2
/** Value of a time field when the time is up and the server has to be asked for the result. */
const TIME_IS_UP = -1
const REQUEST_PAUSE_SECONDS = 5

const { COMPLETED, UNDONE, OVER } = TrainingCampTaskState

/** The gym in which the server plays battles for the player's roles. The server sends nothing when a time is up, so the model requests the new state. */
export class TrainingCampProxy extends BaseProxy {
  static override readonly NAME = 'TrainingCampProxy'

  trainingCampData: TrainingCampRecord | undefined
  private _enableRoleIdList: readonly number[] = []
  private _sortedTaskArr: TrainingCampTaskEntry[] | undefined
  private allAvaliableTask: readonly TrainingCampTaskTypeData[] | undefined

  // All in seconds.
  /** Length of the running training. */
  private trainingTotalTime = NOT_WAITING
  /** Time until the task that counts the time online is done. */
  private leftOnlineTime = NOT_WAITING
  /** Time until the server may be asked again. */
  private lastReqstTraingDataTime = 0
  private lastReqstTaskDataTime = 0

  override onRegister(): void {
    MainTimer.instance?.node.on(MainTimer.ON_TIMER, this.update, this)
  }

  set enableRoleIdList(roleIds: readonly number[]) {
    this._enableRoleIdList = roleIds
  }

  getRoleTrainingEnable(roleId: number | string): boolean {
    return this._enableRoleIdList.includes(Number(roleId))
  }

  // --- tasks

  /** Tasks with a reward to take come first, finished ones last. */
  get sortedTaskArr(): TrainingCampTaskEntry[] | undefined {
    return this._sortedTaskArr
  }

  updateTaskProgress(record: TrainingTaskProgress): void {
    this.allAvaliableTask ??= TrainingCampTaskConfig.inst.getAllAvaliableTask()
    const entries = this.allAvaliableTask.map((row) => createEntry(row, record))
    const timed = entries.filter(({ state, typeData }) => state === UNDONE && typeData.progressStyle === TrainingCampTaskProgressStyle.TIME).at(-1)
    this.leftOnlineTime = timed ? timed.typeData.condition.result - timed.progress : NOT_WAITING
    this._sortedTaskArr = [COMPLETED, UNDONE, OVER].flatMap((state) => entries.filter((entry) => entry.state === state))
    this.sendNotification(MainNotes.TRAINING_TASK_UPDATE)
    this.updateStateToHud()
  }

  // --- the lobby's button

  updateStateToHud(): void {
    const camp = this.trainingCampData
    this.trainingTotalTime = camp?.trainingStatus === TrainingStatus.RUNNING ? camp.training.trainingTime : NOT_WAITING
    this.sendNotification(MainNotes.UPDATE_TRAINING_STATE_IN_HUD, this.stateInHud())
  }

  private stateInHud(): TrainingStateInHud {
    const hasReward = this._sortedTaskArr?.some((entry) => entry.state === COMPLETED)
    switch (this.trainingCampData ? this.trainingCampData.trainingStatus : TrainingStatus.IDLE) {
      case TrainingStatus.RUNNING:
        return hasReward ? TrainingStateInHud.BONUS : TrainingStateInHud.TRAINING
      case TrainingStatus.IDLE:
        return hasReward ? TrainingStateInHud.BONUS : TrainingStateInHud.IDLE
      case TrainingStatus.FINISHED:
        return TrainingStateInHud.BONUS
      default:
        return TrainingStateInHud.IDLE
    }
  }

  // --- every frame

  update(dt: number): void {
    this.updateTraining(dt)
    this.updateOnlineTime(dt)
  }

  private updateTraining(dt: number): void {
    if (this.trainingTotalTime > 0) {
      const startTime = this.trainingCampData?.training.startTime ?? 0
      if (DateUtil.secondsLeft(startTime + this.trainingTotalTime) < 0) this.trainingTotalTime = TIME_IS_UP
    } else if (this.trainingTotalTime === TIME_IS_UP) {
      this.lastReqstTraingDataTime = requestAfterPause(this.lastReqstTraingDataTime, dt, requestCamp)
    }
  }

  private updateOnlineTime(dt: number): void {
    if (this.leftOnlineTime > 0) this.leftOnlineTime = this.leftOnlineTime <= dt ? TIME_IS_UP : this.leftOnlineTime - dt
    else if (this.leftOnlineTime === TIME_IS_UP) this.lastReqstTaskDataTime = requestAfterPause(this.lastReqstTaskDataTime, dt, requestTasks)
  }
}

const requestCamp = () => TrainingCampHandler.instance.openTrainingCamp(false)
const requestTasks = () => TrainingCampHandler.instance.getTrainingTask()

/** Sends the request when the pause since the last one is over. Returns the remaining pause. */
function requestAfterPause(pause: number, dt: number, request: () => void): number {
  if (pause > 0) return pause - dt
  request()
  return REQUEST_PAUSE_SECONDS
}

function createEntry(typeData: TrainingCampTaskTypeData, { task, finishTask }: TrainingTaskProgress): TrainingCampTaskEntry {
  const progress = task?.[typeData.id]?.value ?? 0
  if (finishTask?.some((id) => Number(id) === typeData.id)) return { typeData, progress, state: OVER }
  return { typeData, progress, state: progress >= typeData.condition.result ? COMPLETED : UNDONE }
}

MVCMgr.enter('trainingCampProxy', TrainingCampProxy)
