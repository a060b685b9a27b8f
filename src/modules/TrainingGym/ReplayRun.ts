import type { BattleData } from '#battle/define/snapshot'
import { DateUtil } from '#common/DateUtil'
import { AlertBtnType, TrainingStatus } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { Training } from '#models/vo/trainingCamp'
import { startTrainingMsg } from '#modules/TrainingGym/gameLogic/commentary'
import { GameLogicTimer } from '#modules/TrainingGym/gameLogic/GameLogicTimer'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { startingPoint } from '#modules/TrainingGym/gameLogic/TrainingRecordPlayer'
import type { TrainingGymWindow } from '#modules/TrainingGym/TrainingGymWindow'
import type { TimerId } from '#platform/engine/time'
import { stopwatch, timers } from '#platform/engine/time'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

/** Body of `TRAINING_START_LOADING`. */
export interface LoadingOrder {
  videoUrl: string
  videoId: Training['videoId']
  training: Training
}

/** A training that nobody has watched yet is played from its start if it began less than this ago. */
const FROM_START_SECONDS = 5
/** A training that began less than this ago gets its opening line. */
const GREETING_SECONDS = 2
/** If loading takes longer than this, the replay catches up on the lost time. */
const SLOW_LOADING_MS = 5000
/** After faster loading the full bar is shown this long. */
const FULL_BAR_MS = 100

/** One attempt at showing a training: loads its record, starts it when the map is loaded too, and catches up on lost time. */
export class ReplayRun {
  private readonly gym = TrainingControler.inst
  private readonly loadingTime = stopwatch()
  private clock: GameLogicTimer | null = new GameLogicTimer(this.gym)
  private isMapLoaded = false
  private isDataLoaded = false
  private hasStarted = false
  /** Since the app went to the background. */
  private backgroundTime: (() => number) | null = null
  private startTimer: TimerId = 0
  private question: MyAlertWindow | undefined

  constructor(
    private readonly window: TrainingGymWindow,
    private readonly order: LoadingOrder,
  ) {
    const { videoId, videoUrl, training } = order
    const passed = -DateUtil.secondsLeft(training.startTime)
    const isFromStart = !training.startTrainingTime && passed < FROM_START_SECONDS
    if (!isFromStart && passed < GREETING_SECONDS) startTrainingMsg()
    const { fileIndex, skip } = startingPoint(isFromStart ? 0 : passed, training.trainingTime, training.videoTime ?? training.trainingTime)
    window.addLoadingPanel()
    this.gym.record.getRecordFile({
      videoId,
      url: videoUrl,
      fileIndex,
      loaded: ({ battleData }) => {
        if (this.isRunning) this.gym.start(battleData as unknown as BattleData, skip)
      },
      failed: () => {
        if (this.isRunning) this.offerRetry()
      },
    })
  }

  get isRunning(): boolean {
    return this.clock !== null
  }

  stop(): void {
    timers.clear(this.startTimer)
    this.clock?.dispose()
    this.clock = null
    this.question?.hideNow()
  }

  mapLoaded(): void {
    this.isMapLoaded = true
    this.checkAllComplete()
  }

  dataLoaded(): void {
    this.isDataLoaded = true
    this.checkAllComplete()
  }

  wentToBackground(): void {
    this.backgroundTime = stopwatch()
  }

  /** The time in the background is counted as loading time. */
  cameBack(): void {
    if (this.backgroundTime && this.hasStarted) this.catchUp(this.backgroundTime())
    this.backgroundTime = null
  }

  private checkAllComplete(): void {
    if (!this.isMapLoaded || !this.isDataLoaded || this.hasStarted || !this.isRunning) return
    this.hasStarted = true
    this.window.loadingSetToComplete()
    const loading = this.loadingTime()
    if (loading > SLOW_LOADING_MS) {
      this.catchUp(loading, 70 + 10 * Math.random())
      this.play()
      return
    }
    if (!this.order.training.startTrainingTime) TrainingCampHandler.instance.updateTrainingTime()
    this.startTimer = timers.once(() => {
      this.window.removeLoadingPanel()
      this.play()
    }, FULL_BAR_MS)
  }

  /** Requests the first frame. The clock requests the next ones. */
  private play(): void {
    if (!this.gym.frames.hasStarted) this.gym.record.getFrame()
  }

  /** The loading panel covers the map meanwhile. It is removed at the clock's `FAST_FORWARD_END`. */
  private catchUp(ms: number, percent = 0): void {
    if (!this.clock || ms <= 0) return
    this.window.addLoadingPanel(percent)
    this.clock.backGroundTime += ms
  }

  private offerRetry(): void {
    this.stop()
    this.window.showIdlePage()
    const leave = () => this.window.exitTrainingGym()
    this.question = askSure('你的训练比赛已经开始\n但当前场馆拥挤，请尝试重新进入', () => this.retry(), leave)
      .setBtnText(AlertBtnType.SURE, '重新进入')
      .setBtnText(AlertBtnType.CANCEL, '暂时离开')
  }

  private retry(): void {
    const camp = TrainingCampHandler.instance
    camp.checkTrainingStatus((status) => {
      if (status === TrainingStatus.RUNNING) MVCMgr.facade.sendNotification(MainNotes.TRAINING_START_LOADING, this.order)
      else if (status === TrainingStatus.FINISHED) camp.finishTraining()
    })
  }
}
