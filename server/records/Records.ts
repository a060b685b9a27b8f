import type { MatchPlan, Push } from '#server/battle/Match'
import { Match } from '#server/battle/Match'
import { Settlement } from '#server/battle/Settlement'
import { RECORD } from '#server/battle/state'
import type { Game } from '#server/Game'
import { Recorder } from '#server/records/Recorder'
import type { SubFile } from '#server/records/recordBattle'
import { writeSubFile, zipSubFile } from '#server/records/recordBattle'
import type { Wire } from '#server/Wire'

/** Those of some three hundred matches. */
const MAX_BYTES = 1 << 27

/** Recorded battles by name: the downloads of /record?name=…&id=1 and so on. Of those that are complete only the latest are kept, in memory. */
export class Records {
  private readonly downloads = new Map<string, Uint8Array[]>()
  /** Of matches that still run. */
  private readonly unfinished = new Map<string, Uint8Array[]>()
  private readonly promised = new Map<string, { plan: () => MatchPlan; startTime: number }>()
  /** Promised ones that are being played. */
  private readonly awaited = new Map<string, Promise<Match>>()

  /** `game`: where results look up the levels of the players' roles. */
  constructor(
    private readonly wire: Wire,
    private readonly game?: Game,
  ) {}

  has(name: string): boolean {
    return this.downloads.has(name) || this.unfinished.has(name) || this.promised.has(name)
  }

  /** The sub-files that are complete. */
  get(name: string): Uint8Array[] | undefined {
    if (this.unfinished.has(name)) return this.unfinished.get(name)
    const promised = this.promised.get(name)
    if (promised && !this.downloads.has(name)) this.play(name, promised.plan(), promised.startTime)
    return this.downloads.get(name)
  }

  /** The same, but a promised one is played beside the matches that run. */
  async load(name: string): Promise<Uint8Array[] | undefined> {
    const promised = this.promised.get(name)
    if (promised && !this.downloads.has(name) && !this.awaited.has(name)) {
      const playing = this.playBeside(name, promised.plan(), promised.startTime)
      this.awaited.set(
        name,
        playing.finally(() => this.awaited.delete(name)),
      )
    }
    await this.awaited.get(name)
    return this.get(name)
  }

  set(name: string, downloads: Uint8Array[]): void {
    this.downloads.delete(name)
    let bytes = sizeOf(downloads)
    for (const [old, files] of [...this.downloads].reverse()) {
      bytes += sizeOf(files)
      if (bytes > MAX_BYTES) this.downloads.delete(old)
    }
    this.downloads.set(name, downloads)
  }

  append(name: string, file: SubFile): void {
    const before = this.unfinished.get(name) ?? []
    const downloads = [...before, zipSubFile(writeSubFile(file, this.wire), before.length)]
    if (!file.isLast) this.unfinished.set(name, downloads)
    else {
      this.unfinished.delete(name)
      this.set(name, downloads)
    }
  }

  /** Of a match that will have no end. */
  giveUp(name: string): void {
    this.unfinished.delete(name)
  }

  /** A match of bots that is played when its record is asked for, and again when that has been dropped. */
  promise(name: string, plan: () => MatchPlan, startTime: number): void {
    this.promised.set(name, { plan, startTime })
  }

  /** For whoever only wants to know how it goes, which takes less time than its record. */
  begin(plan: MatchPlan, startTime: number): Match {
    const match = new Match(plan)
    match.start(startTime)
    return match
  }

  /** Plays a match of bots to its end at once. */
  play(name: string, plan: MatchPlan, startTime: number): Match {
    const match = this.begin(plan, startTime)
    for (const _ of this.playing(name, match));
    return match
  }

  /** The same beside the matches that run, if there are any. */
  async playBeside(name: string, plan: MatchPlan, startTime: number): Promise<Match> {
    const { matchmaker, background } = this.game!
    if (matchmaker.hosts.size === 0) return this.play(name, plan, startTime)
    const match = this.begin(plan, startTime)
    await background.inSlices(`record ${name}`, this.playing(name, match))
    if (!match.outcome) throw new Error(`The match ${name} has no end`)
    return match
  }

  private *playing(name: string, match: Match): Generator<void> {
    const recorder = new Recorder(match, this, name)
    const record = ({ name, body, to }: Push) => {
      if (!to || to.includes(RECORD.userID)) recorder.add(name, body)
    }
    yield* match.playOn(record)
    recorder.finish(new Settlement(match, this.game).record())
  }
}

function sizeOf(downloads: readonly Uint8Array[]): number {
  return downloads.reduce((sum, { length }) => sum + length, 0)
}
