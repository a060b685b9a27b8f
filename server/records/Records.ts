import type { MatchPlan } from '#server/battle/Match'
import { Match } from '#server/battle/Match'
import { Settlement } from '#server/battle/Settlement'
import { RECORD } from '#server/battle/state'
import type { Game } from '#server/Game'
import { Recorder } from '#server/records/Recorder'
import type { SubFile } from '#server/records/recordBattle'
import { writeSubFile, zipSubFile } from '#server/records/recordBattle'
import type { Wire } from '#server/Wire'

const KEPT = 20

/** Recorded battles by name: the downloads of /record?name=…&id=1 and so on. Only the latest are kept, in memory. */
export class Records {
  private readonly downloads = new Map<string, Uint8Array[]>()
  private readonly promised = new Map<string, () => void>()

  /** `game`: where results look up the levels of the players' roles. */
  constructor(
    private readonly wire: Wire,
    private readonly game?: Game,
  ) {}

  has(name: string): boolean {
    return this.downloads.has(name) || this.promised.has(name)
  }

  /** The sub-files that are complete. */
  get(name: string): Uint8Array[] | undefined {
    if (!this.downloads.has(name)) this.promised.get(name)?.()
    return this.downloads.get(name)
  }

  set(name: string, downloads: Uint8Array[]): void {
    this.downloads.set(name, downloads)
    for (const old of [...this.downloads.keys()].slice(0, -KEPT)) this.downloads.delete(old)
  }

  append(name: string, file: SubFile): void {
    const before = this.downloads.get(name) ?? []
    this.set(name, [...before, zipSubFile(writeSubFile(file, this.wire), before.length)])
  }

  /** A match of bots that is played when its record is asked for, and again when that has been dropped. */
  promise(name: string, plan: () => MatchPlan, startTime: number): void {
    this.promised.set(name, () => this.play(name, plan(), startTime))
  }

  /** Plays a match of bots to its end at once. */
  play(name: string, plan: MatchPlan, startTime: number): Match {
    const match = new Match(plan)
    match.start(startTime)
    this.downloads.delete(name)
    const recorder = new Recorder(match, this, name)
    while (!match.outcome) {
      match.step()
      for (const push of match.takePushes()) if (!push.to || push.to.includes(RECORD.userID)) recorder.add(push.name, push.body)
    }
    recorder.finish(new Settlement(match, this.game).record())
    return match
  }
}
