import { Config } from '#common/Config'

/** How long the running battle has lasted, in ms. The server's frames are its clock. */
export class BattleTime {
  private static _inst: BattleTime | undefined

  static get inst(): BattleTime {
    BattleTime._inst ??= new BattleTime()
    return BattleTime._inst
  }

  readonly frameTime = Config.syncFrameTime
  frameID = 0
  /** Time stamps of the server in ms; only recorded battles have an end. */
  battleStartTime = 0
  battleEndTime = 0

  get passedTime(): number {
    return this.frameID * this.frameTime
  }

  get totalTime(): number {
    return this.battleEndTime - this.battleStartTime
  }

  setBattleStartTime(stamp: number): void {
    this.battleStartTime = stamp
  }

  /** Turns a time stamp of the server into battle time. */
  changeToBattleTime(stamp: number): number {
    return stamp - this.battleStartTime
  }

  /** Called after a battle: the next one begins with a new clock. */
  dispose(): void {
    if (BattleTime._inst === this) BattleTime._inst = undefined
  }
}

/** Battle time of a time stamp of the server. A stamp that isn't set comes as 0 or not at all, and gives 0. */
export function battleTimeOf(stamp: number | undefined): number {
  return stamp && stamp > 0 ? BattleTime.inst.changeToBattleTime(stamp) : 0
}

/** Battle time at which a frame of the server ends; 0 without a frame. */
export function battleTimeOfFrame(frameId: number | undefined): number {
  return (frameId ?? 0) * BattleTime.inst.frameTime
}

/** How long the running battle has lasted, in ms. */
export function passedTime(): number {
  return BattleTime.inst.passedTime
}
