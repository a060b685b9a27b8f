import { Config } from '#common/Config'

/** How far the running battle is, in ms, counted in frames of the server. */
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

  /** The next battle begins with a new clock. */
  dispose(): void {
    if (BattleTime._inst === this) BattleTime._inst = undefined
  }
}

/** Battle time of a time stamp of the server. 0 for a moment that isn't set: the server then sends 0 or nothing. */
export function battleTimeOf(stamp: number | undefined): number {
  return stamp && stamp > 0 ? BattleTime.inst.changeToBattleTime(stamp) : 0
}
