import type { SlicedClock } from '#battle/frames/slices'
import { playSlices, TIME_EPSILON } from '#battle/frames/slices'
import { passedTime } from '#common/BattleTime'
import { Config } from '#common/Config'
import { MainTimer } from '#framework/MainTimer'
import { getCofferBoxName, sendTrainingEvent } from '#modules/TrainingGym/gameLogic/commentary'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingCofferBox } from '#modules/TrainingGym/gameLogic/TrainingCofferBox'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { TrainingEventType } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { TrainingGymDefine } from '#modules/TrainingGym/gameLogic/TrainingGymDefine'
import { now } from '#platform/engine/time'

const FRAME_MS = Config.syncFrameTime
/** The real time that one tick counts at most. */
const MAX_TICK_MS = 1000
/** The time that one tick catches up at most. */
const MAX_CATCH_UP_MS = 3000
/** In map units. */
const ARRIVAL_DISTANCE = 2
/** The progress of the deciding coffer is announced at every multiple of this, in percent, up to 90. */
const PROGRESS_STEP = 30
const PROGRESS_STEPS = 3

/** The replay's clock. It divides the time of each drawn frame at the boundaries of the server's frames, and updates heroes, banners and coffers. */
export class GameLogicTimer implements SlicedClock {
  logicFramePassTime = 0
  /** ms of the replay that are yet to be caught up. */
  backGroundTime = 0
  private lastTime = now()
  private lastBattleTime = passedTime()

  constructor(private readonly gym: TrainingControler) {
    MainTimer.instance.node.on(MainTimer.ON_TIMER, this.OnBattleTimer, this)
  }

  dispose(): void {
    MainTimer.instance.node.off(MainTimer.ON_TIMER, this.OnBattleTimer, this)
  }

  OnBattleTimer(): void {
    const { quickPass, quickPassTime } = this.gym.frames
    const scaled = Math.min(now() - this.lastTime, MAX_TICK_MS) * TrainingGymDefine.TIME_SCALE
    this.lastTime = now()
    // Limited, because a slow tick would lead the quick pass beyond the moment to which it skips.
    const elapsed = quickPass ? Math.min(scaled, quickPassTime * 1000 + FRAME_MS) : scaled
    const caughtUp = Math.min(this.backGroundTime, MAX_CATCH_UP_MS)
    this.backGroundTime -= caughtUp
    if (caughtUp > 0 && this.backGroundTime === 0) sendGymNote('FAST_FORWARD_END')
    playSlices(this, elapsed + caughtUp)
  }

  checkSyncAllComplete(): void {
    this.gym.frames.checkSyncAllComplete()
  }

  updateLogic(slice: number): void {
    const { heroList, cofferBoxList, banners } = this.gym
    for (const hero of heroList) moveHero(hero, slice)
    banners.update()
    // The jump to a record's first frame isn't counted as time that has passed.
    const delta = Math.min(FRAME_MS, passedTime() - this.lastBattleTime)
    this.lastBattleTime = passedTime()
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

/** Moves a hero by his share of the frame's displacement. The last slice applies the rest, so the sum is exact. */
export function moveHero(hero: Hero, slice: number): void {
  if (hero.isForbidMove) {
    hero.resetSyncFrameOffsetData()
    return
  }
  const offset = hero.frameOffsetData
  offset.syncFrameTime += slice
  const isComplete = offset.syncFrameTime >= FRAME_MS - TIME_EPSILON
  const dx = isComplete ? offset.x - offset.syncDx : (offset.x * slice) / FRAME_MS
  const dy = isComplete ? offset.y - offset.syncDy : (offset.y * slice) / FRAME_MS
  hero.pos.x += dx
  hero.pos.y += dy
  offset.syncDx += dx
  offset.syncDy += dy
  testArriveTarget(hero)
  if (isComplete) hero.resetSyncFrameOffsetData()
}

/** Puts a hero on his target if he has almost reached or has passed it. */
function testArriveTarget(hero: Hero): void {
  const { pos, targetPos: target, syncBeginPos: begin } = hero
  if (!target) return
  const dx = target.x - pos.x
  const dy = target.y - pos.y
  if (dx * dx + dy * dy < ARRIVAL_DISTANCE ** 2 || dx * (target.x - begin.x) + dy * (target.y - begin.y) < 0) hero.placeAt(target)
}
