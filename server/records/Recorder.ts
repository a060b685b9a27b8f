import type { Body } from '#server/answers'
import type { Match } from '#server/battle/Match'
import { usersInfoOf } from '#server/battle/snapshot'
import type { Records } from '#server/records/Records'
import type { Push } from '#server/records/recordBattle'
import { FRAMES_PER_FILE } from '#server/records/recordBattle'

/** Writes a running match down, half a minute to a sub-file. Each begins with a snapshot, so playing can begin there. */
export class Recorder {
  private _snapshot: Body
  private _pushes: Push[] = []

  /** Has to be made when the match has just started. */
  constructor(
    private readonly _match: Match,
    private readonly _records: Records,
    private readonly _name = String(_match.plan.battleID),
  ) {
    this._snapshot = _match.snapshot()
  }

  /** A frame's push has to be added before anything of the next frame, because a sub-file may end with it. */
  add(name: string, body: Body): void {
    this._pushes.push([name, body])
    if (name !== 'BATTLE_BRO_FRAME' || body.frameId % FRAMES_PER_FILE !== 0) return
    this._write(false)
    this._snapshot = this._match.snapshot()
  }

  finish(settlement: Body): void {
    this._pushes.push(['BATTLE_SETTLEMENT', settlement])
    this._write(true)
  }

  private _write(isLast: boolean): void {
    const endTime = isLast ? Math.floor(this._match.stamp() / 1000) : 0
    this._records.append(this._name, { isLast, endTime, loadData: { usersInfo: usersInfoOf(this._match) }, battleData: this._snapshot, pushes: this._pushes })
    this._pushes = []
  }
}
