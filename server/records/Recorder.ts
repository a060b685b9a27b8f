import type { Body } from '#server/answers'
import type { Match } from '#server/battle/Match'
import { usersInfoOf } from '#server/battle/snapshot'
import type { Records } from '#server/records/Records'
import type { Push } from '#server/records/recordBattle'
import { FRAMES_PER_FILE } from '#server/records/recordBattle'

/** Writes a running match down, half a minute to a sub-file. Each begins with a snapshot, so playing can begin there. */
export class Recorder {
  private snapshot: Body
  private pushes: Push[] = []

  /** Has to be made when the match has just started. */
  constructor(
    private readonly match: Match,
    private readonly records: Records,
    private readonly name = String(match.plan.battleID),
  ) {
    this.snapshot = match.snapshot()
  }

  /** A frame's push has to be added before anything of the next frame, because a sub-file may end with it. */
  add(name: string, body: Body): void {
    this.pushes.push([name, body])
    if (name !== 'BATTLE_BRO_FRAME' || body.frameId % FRAMES_PER_FILE !== 0) return
    this.write(false)
    this.snapshot = this.match.snapshot()
  }

  finish(settlement: Body): void {
    this.pushes.push(['BATTLE_SETTLEMENT', settlement])
    this.write(true)
  }

  giveUp(): void {
    this.records.giveUp(this.name)
  }

  private write(isLast: boolean): void {
    const endTime = isLast ? Math.floor(this.match.toServerTime() / 1000) : 0
    this.records.append(this.name, { isLast, endTime, loadData: { usersInfo: usersInfoOf(this.match) }, battleData: this.snapshot, pushes: this.pushes })
    this.pushes = []
  }
}
