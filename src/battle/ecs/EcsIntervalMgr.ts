import { CombatApi } from '#battle/context/CombatApi'
import type { ECSEngine } from '#battle/ecs/ECSEngine'
import type { SlicedClock } from '#battle/frames/slices'
import { playSlices } from '#battle/frames/slices'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { MainTimer } from '#framework/MainTimer'
import { reportError } from '#platform/engine/current'
import { now } from '#platform/engine/time'
import { worldClock } from '#platform/skeleton/worldClock'

/** The rest of a longer tick is dropped. The client catches up later, because frames are waiting then. */
const MAX_TICK_MS = 500
/** Skeletons are advanced by at most this much at once, so that their events keep their order. */
const MAX_SKELETON_STEP_MS = 50

/** The battle's clock. It cuts the time of each drawn frame into slices for the engines, and requests the server's frames at their boundaries. */
export class EcsIntervalMgr implements SlicedClock {
  private engines: ECSEngine[] = []
  private readonly timerNode = MainTimer.instance.node
  private engineTime = now()
  private tickLogicMs = 0
  private rawElapsedMs = 0

  constructor() {
    this.timerNode.on(MainTimer.ON_TIMER, this.onTimer, this)
  }

  get logicFramePassTime(): number {
    return CombatApi.logicFramePassTime
  }

  set logicFramePassTime(ms: number) {
    CombatApi.logicFramePassTime = ms
  }

  addEngine(engine: ECSEngine): void {
    this.engines = [...this.engines.filter((other) => other !== engine), engine].sort((a, b) => a.priority - b.priority)
  }

  removeEngine(engine: ECSEngine): void {
    this.engines = this.engines.filter((other) => other !== engine)
  }

  tick(rawElapsedMs: number): void {
    if (!this.engines.some(isPlaying)) return
    this.rawElapsedMs = rawElapsedMs
    this.tickLogicMs = logicTimeOf(rawElapsedMs)
    if (this.tickLogicMs > 0) playSlices(this, this.tickLogicMs)
    // While a replay is paused, the widgets and the camera still follow the player's touches.
    else this.updateLogic(0, true)
    worldClock.myAdvanceTime(rawElapsedMs / 1000)
    advanceSkeletons(this.tickLogicMs - rawElapsedMs)
  }

  updateLogic(sliceMs: number, isLast: boolean): void {
    const { engines } = this
    for (let i = 0; i < engines.length; i++) {
      if (engines[i].isPlaying) engines[i].update(sliceMs, this.engineTime, this.tickLogicMs, this.rawElapsedMs, isLast)
    }
  }

  checkSyncAllComplete(): void {
    // An earlier frame of this tick may have ended the battle.
    if (this.engines.length === 0) return
    try {
      CombatApi.checkSyncAllComplete()
    } catch (error) {
      reportError(error)
    }
  }

  dispose(): void {
    this.engines = []
    this.timerNode.off(MainTimer.ON_TIMER, this.onTimer, this)
  }

  private onTimer(): void {
    const before = this.engineTime
    this.engineTime = now()
    this.tick(this.engineTime - before)
  }
}

function isPlaying(engine: ECSEngine): boolean {
  return engine.isPlaying
}

/** A client that is behind the server plays additional frames. Replays always have their chosen speed. */
function logicTimeOf(rawElapsedMs: number): number {
  const elapsed = Math.min(rawElapsedMs, MAX_TICK_MS)
  const surplus = CombatApi.getFrameBufferLen() - Config.fastFowardFrameNum
  if (surplus <= 0 || GlobalValue.watchRecord || CombatApi.frameJam.hasFlag('testFrameJam')) return elapsed * CombatApi.frameTimeScale
  return elapsed + Math.min(surplus, Config.fastTickTimes) * Config.syncFrameTime
}

/** Animations run in real time. This advances them by the additional time that the battle has played. */
function advanceSkeletons(gainedMs: number): void {
  for (let rest = gainedMs; rest > 0; ) {
    const step = rest >= MAX_SKELETON_STEP_MS ? Config.syncFrameTime : rest
    worldClock.advanceTime(step / 1000)
    worldClock.myAdvanceTime(step / 1000)
    rest -= step
  }
}
