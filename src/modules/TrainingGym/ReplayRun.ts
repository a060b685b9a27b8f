import type { BattleData } from '#battle/define/snapshot'
import { CallBackVo } from '#common/CallBackVo'
import { DateUtil } from '#common/DateUtil'
import { AlertBtnType, TrainingStatus } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { Training } from '#models/vo/trainingCamp'
import { startTrainingMsg } from '#modules/TrainingGym/gameLogic/commentary'
import { GameLogicTimer } from '#modules/TrainingGym/gameLogic/GameLogicTimer'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { startingPoint } from '#modules/TrainingGym/gameLogic/TrainingRecordPlayer'
import type { TrainingGymWindow } from '#modules/TrainingGym/TrainingGymWindow'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

/** Body of `TRAINING_START_LOADING`. */
export interface LoadingOrder {
  videoUrl: string
  videoId: Training['videoId']
  training: Training
}

/** Seconds: a training that nobody has watched yet plays from its start, and one that has just begun gets its opening line. */
const FROM_START_WITHIN = 5
const GREETING_WITHIN = 2
/** ms: a loading that takes longer is caught up; after a quick one the full bar stands for a moment. */
const SLOW_LOADING = 5000
const FULL_BAR = 100

/** One attempt at showing a training: loads its record, starts it when the map stands too, and catches up on lost time. */
export class ReplayRun {
  private readonly _gym = TrainingControler.inst
  private readonly _startLoadingTime = now()
  private _clock: GameLogicTimer | null = new GameLogicTimer(this._gym)
  private _mapLoaded = false
  private _dataLoaded = false
  private _hasBegun = false
  /** When the app went to the background. */
  private _leftAt: number | null = null
  private _startTimer: TimerId = 0

  constructor(
    private readonly _window: TrainingGymWindow,
    private readonly _order: LoadingOrder,
  ) {
    const { videoId, videoUrl, training } = _order
    const passed = -DateUtil.secondsLeft(training.startTime)
    const isFromStart = !training.startTrainingTime && passed < FROM_START_WITHIN
    if (!isFromStart && passed < GREETING_WITHIN) startTrainingMsg()
    const { fileIndex, skip } = startingPoint(isFromStart ? 0 : passed, training.trainingTime, training.videoTime ?? training.trainingTime)
    _window.addLoadingPanel()
    this._gym.record.getRecordFile({
      videoId,
      url: videoUrl,
      fileIndex,
      loaded: ({ battleData }) => this.isRunning && this._gym.start(battleData as unknown as BattleData, skip),
      failed: () => this.isRunning && this._offerRetry(),
    })
  }

  get isRunning(): boolean {
    return this._clock !== null
  }

  stop(): void {
    timers.clear(this._startTimer)
    this._clock?.dispose()
    this._clock = null
  }

  mapLoaded(): void {
    this._mapLoaded = true
    this.checkAllComplete()
  }

  dataLoaded(): void {
    this._dataLoaded = true
    this.checkAllComplete()
  }

  wentToBackground(): void {
    this._leftAt = now()
  }

  /** The time in the background is counted as loading time. */
  cameBack(): void {
    if (this._leftAt !== null && this._hasBegun) this._catchUp(now() - this._leftAt)
    this._leftAt = null
  }

  private checkAllComplete(): void {
    if (!this._mapLoaded || !this._dataLoaded || this._hasBegun || !this.isRunning) return
    this._hasBegun = true
    this._window.loadingSetToComplete()
    const loading = now() - this._startLoadingTime
    if (loading > SLOW_LOADING) {
      this._catchUp(loading, 70 + 10 * Math.random())
      this._play()
      return
    }
    if (!this._order.training.startTrainingTime) TrainingCampHandler.instance.updateTrainingTime()
    this._startTimer = timers.once(() => {
      this._window.removeLoadingPanel()
      this._play()
    }, FULL_BAR)
  }

  /** From the first frame on the clock asks for the next ones. */
  private _play(): void {
    if (!this._gym.frames.hasStarted) this._gym.record.getFrame()
  }

  /** Behind the loading panel, which the clock's `FAST_FORWARD_END` removes. */
  private _catchUp(ms: number, percent = 0): void {
    if (!this._clock || ms <= 0) return
    this._window.addLoadingPanel(percent)
    this._clock.backGroundTime += ms
  }

  private _offerRetry(): void {
    this.stop()
    this._window.showIdlePage()
    const answer = new CallBackVo((_bound: unknown, button: AlertBtnType) => (button === AlertBtnType.SURE ? this._retry() : this._window.exitTrainingGym()))
    GameTextTipsMgr.getInstance()
      .createAlert('你的训练比赛已经开始\n但当前场馆拥挤，请尝试重新进入', AlertBtnType.SURE | AlertBtnType.CANCEL, answer)
      .setBtnText(AlertBtnType.SURE, '重新进入')
      .setBtnText(AlertBtnType.CANCEL, '暂时离开')
  }

  private _retry(): void {
    const camp = TrainingCampHandler.instance
    camp.checkTrainingStatus((status) => {
      if (status === TrainingStatus.RUNNING) MVCMgr.facade.sendNotification(MainNotes.TRAINING_START_LOADING, this._order)
      else if (status === TrainingStatus.FINISHED) camp.finishTraining()
    })
  }
}
