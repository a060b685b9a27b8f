import type { SlicedClock } from '#battle/frames/slices'
import { playSlices, TIME_EPSILON } from '#battle/frames/slices'
import { BattleTime } from '#common/BattleTime'
import { Config } from '#common/Config'
import { MainTimer } from '#framework/MainTimer'
import { getCofferBoxName, sendTrainingEvent } from '#modules/TrainingGym/gameLogic/commentary'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingCofferBox } from '#modules/TrainingGym/gameLogic/TrainingCofferBox'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { TrainingEventType } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import { tell } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { TrainingGymDefine } from '#modules/TrainingGym/gameLogic/TrainingGymDefine'
import { now } from '#platform/engine/time'

const FRAME = Config.syncFrameTime
/** ms of one tick at most: of real time, and of the time that is caught up. */
const LONGEST_TICK = 1000
const CATCH_UP = 3000
/** Map units. */
const ARRIVED = 2
/** The progress of the deciding coffer is announced at every multiple of this, in percent, up to 90. */
const PROGRESS_STEP = 30
const PROGRESS_STEPS = 3

/** The replay's clock: cuts each drawn frame's time at the boundaries of the server's frames, and moves heroes, banners and coffers. */
export class GameLogicTimer implements SlicedClock {
  logicFramePassTime = 0
  /** ms of the replay that are yet to be caught up. */
  backGroundTime = 0
  private lastTime = now()
  private lastBattleTime = BattleTime.inst.passedTime

  constructor(private readonly gym: TrainingControler) {
    MainTimer.instance.node.on(MainTimer.ON_TIMER, this.OnBattleTimer, this)
  }

  dispose(): void {
    MainTimer.instance.node.off(MainTimer.ON_TIMER, this.OnBattleTimer, this)
  }

  OnBattleTimer(): void {
    const { quickPass, quickPassTime } = this.gym.frames
    const scaled = Math.min(now() - this.lastTime, LONGEST_TICK) * TrainingGymDefine.TIME_SCALE
    this.lastTime = now()
    // Limited, because a slow tick would lead the quick pass beyond the moment to which it skips.
    const elapsed = quickPass ? Math.min(scaled, quickPassTime * 1000 + FRAME) : scaled
    const caughtUp = Math.min(this.backGroundTime, CATCH_UP)
    this.backGroundTime -= caughtUp
    if (caughtUp > 0 && this.backGroundTime === 0) tell('FAST_FORWARD_END')
    playSlices(this, elapsed + caughtUp)
  }

  checkSyncAllComplete(): void {
    this.gym.frames.checkSyncAllComplete()
  }

  updateLogic(slice: number): void {
    const { heroList, cofferBoxList, banners } = this.gym
    for (const hero of heroList) advance(hero, slice)
    banners.update()
    // The jump to a record's first frame isn't counted as time that has passed.
    const delta = Math.min(FRAME, BattleTime.inst.passedTime - this.lastBattleTime)
    this.lastBattleTime = BattleTime.inst.passedTime
    for (const coffer of cofferBoxList) if (coffer.openSpeed) this.updateBox(coffer, delta)
  }

  private updateBox(coffer: TrainingCofferBox, delta: number): void {
    coffer.openProgress += (coffer.openSpeed * delta) / 1000
    const step = Math.min(PROGRESS_STEPS, Math.floor(coffer.openProgress / PROGRESS_STEP))
    if (step < 1 || coffer.progressTipsFlag[step - 1] || !coffer.color || this.gym.getOpenBox3Cnt() !== 2) return
    coffer.progressTipsFlag[step - 1] = true
    sendTrainingEvent(`${getCofferBoxName(coffer.color)}进度${step * PROGRESS_STEP}%`, [], TrainingEventType.WORD_AND_DIRECTOR)
  }
}

/** The last slice of a frame applies what is left, so the frame's displacement is exact however it was sliced. */
export function advance(hero: Hero, slice: number): void {
  if (hero.isForbidMove) {
    hero.resetSyncFrameOffsetData()
    return
  }
  const offset = hero.frameOffsetData
  offset.syncFrameTime += slice
  const isComplete = offset.syncFrameTime >= FRAME - TIME_EPSILON
  const dx = isComplete ? offset.x - offset.syncDx : (offset.x * slice) / FRAME
  const dy = isComplete ? offset.y - offset.syncDy : (offset.y * slice) / FRAME
  hero.pos.x += dx
  hero.pos.y += dy
  offset.syncDx += dx
  offset.syncDy += dy
  testArriveTarget(hero)
  if (isComplete) hero.resetSyncFrameOffsetData()
}

/** A hero who is almost at his target, or has passed it, is put onto it. */
function testArriveTarget(hero: Hero): void {
  const { pos, targetPos: target, syncBeginPos: begin } = hero
  if (!target) return
  const dx = target.x - pos.x
  const dy = target.y - pos.y
  if (dx * dx + dy * dy < ARRIVED ** 2 || dx * (target.x - begin.x) + dy * (target.y - begin.y) < 0) hero.placeAt(target)
}
