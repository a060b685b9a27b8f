/** How long work that nobody waits for may hold the server up at once, and how long it then leaves it to the matches. */
const SLICE_MS = 4
const PAUSE_MS = 4
/** Players who were waiting for the server load the game first. */
const AHEAD_AFTER_MS = 10_000

interface Work {
  what: string
  steps: Iterator<void>
  onError?: () => void
  /** Missing where nobody needs it yet. */
  onEnd?: () => void
}

/** What the server does unasked. An error is logged and ends only what it has happened in, never the process. */
export class Background {
  private readonly timers = new Set<NodeJS.Timeout>()
  private works: Work[] = []
  private slice: NodeJS.Timeout | undefined

  /** `isStepped`: no time passes by itself, as in tests. */
  constructor(
    private readonly isStepped: boolean,
    private readonly log: (line: string) => void,
  ) {}

  /** `what` stands before the error in the log. `onError` cleans up, and is guarded, too. */
  guard(what: string, act: () => void, onError?: () => void): void {
    try {
      act()
    } catch (error) {
      this.log(`${what}: ${error instanceof Error ? error.stack : error}`)
      if (onError) this.guard(what, onError)
    }
  }

  /** How short waits pass. Tests with a stepped clock put them on it, so that as much happens meanwhile on slow machines; such a test has to let the clock run. */
  pause = (ms: number): Promise<void> => new Promise((over) => setTimeout(over, ms))

  /** Returns what ends it. When stepped, it never runs: a test does by hand what it needs. */
  every(ms: number, what: string, act: () => void, onError?: () => void): () => void {
    if (this.isStepped) return () => {}
    const timer = setInterval(() => this.guard(what, act, onError), ms).unref()
    this.timers.add(timer)
    return () => {
      clearInterval(timer)
      this.timers.delete(timer)
    }
  }

  /** Long work, a little at a time beside the matches. When stepped, it is done at once. The promise only tells when it has ended, well or not. */
  inSlices(what: string, steps: Iterator<void>, onError?: () => void): Promise<void> {
    return new Promise((onEnd) => {
      const work = { what, steps, onError, onEnd }
      if (this.isStepped) while (this.goesOn(work));
      else this.add(work)
    })
  }

  /** The same a while after the start, for what somebody may need later. If he needs it sooner, or time is stepped, he does it himself. */
  ahead(what: string, steps: Iterator<void>): void {
    const stop = this.every(AHEAD_AFTER_MS, what, () => {
      stop()
      this.add({ what, steps })
    })
  }

  /** Does what is left of the long work, and ends the timers. */
  close(): void {
    this.works = this.works.filter(({ onEnd }) => onEnd)
    while (this.works.length > 0) this.step()
    clearTimeout(this.slice)
    for (const timer of this.timers) clearInterval(timer)
    this.timers.clear()
  }

  private add(work: Work): void {
    this.works.push(work)
    this.slice ??= setTimeout(() => this.workOn())
  }

  private workOn(): void {
    const end = performance.now() + SLICE_MS
    while (this.works.length > 0 && performance.now() < end) this.step()
    this.slice = this.works.length > 0 ? setTimeout(() => this.workOn(), PAUSE_MS) : undefined
  }

  /** One step of the work that waits longest, and first of what is needed. */
  private step(): void {
    const work = this.works.find(({ onEnd }) => onEnd) ?? this.works[0]
    if (!this.goesOn(work)) this.works = this.works.filter((other) => other !== work)
  }

  /** Does one step, and tells whether there are more. */
  private goesOn({ what, steps, onError, onEnd }: Work): boolean {
    let isDone: boolean | undefined = true
    const act = () => {
      isDone = steps.next().done
    }
    this.guard(what, act, onError)
    if (isDone) onEnd?.()
    return !isDone
  }
}
