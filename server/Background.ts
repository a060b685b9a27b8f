/** How long work that nobody waits for may hold the server up at once, and how long it then leaves it to the matches. */
const SLICE_MS = 4
const PAUSE_MS = 4

interface Work {
  what: string
  steps: Iterator<void>
  onError?: () => void
}

/** What the server does unasked. An error is logged and ends only what it has happened in, never the process. */
export class Background {
  private readonly timers = new Set<NodeJS.Timeout>()
  private readonly works: Work[] = []
  private slice: NodeJS.Timeout | undefined

  /** `isStepped`: no time passes by itself, as in tests. */
  constructor(
    private readonly isStepped: boolean,
    private readonly log: (line: string) => void,
  ) {}

  /** `what` stands before the error in the log. `onError` cleans up, and is guarded, too. Returns whether all went well. */
  guard(what: string, act: () => void, onError?: () => void): boolean {
    try {
      act()
      return true
    } catch (error) {
      this.log(`${what}: ${error instanceof Error ? error.stack : error}`)
      if (onError) this.guard(what, onError)
      return false
    }
  }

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

  /** Long work, a little at a time beside the matches. When stepped, it is done at once. */
  inSlices(what: string, steps: Iterator<void>, onError?: () => void): void {
    this.works.push({ what, steps, onError })
    if (this.isStepped) this.finish()
    else this.slice ??= setTimeout(() => this.workOn(), 0)
  }

  /** Ends the timers, and does what is left of the long work. */
  close(): void {
    for (const timer of this.timers) clearInterval(timer)
    this.timers.clear()
    this.finish()
  }

  private finish(): void {
    clearTimeout(this.slice)
    this.slice = undefined
    while (this.works.length > 0) this.step()
  }

  private workOn(): void {
    const end = performance.now() + SLICE_MS
    while (this.works.length > 0 && performance.now() < end) this.step()
    this.slice = this.works.length > 0 ? setTimeout(() => this.workOn(), PAUSE_MS) : undefined
  }

  /** One step of the work that waits longest. What it has begun itself is done after it. */
  private step(): void {
    const [work] = this.works
    const { what, steps, onError } = work
    let isDone = true
    this.guard(what, () => (isDone = !!steps.next().done), onError)
    if (isDone) this.works.splice(this.works.indexOf(work), 1)
  }
}
