interface Waiting {
  name: string
  start(): void
  fail(error: unknown): void
}

/**
 * Runs a few downloads at a time. A browser has only so many connections to one host, and a download that waits for one would count as silent.
 * What somebody is waiting for goes first.
 */
export class Lanes {
  private free: number
  private readonly urgent: Waiting[] = []
  private readonly early: Waiting[] = []

  constructor(count: number) {
    this.free = count
  }

  run<T>(name: string, isUrgent: boolean, work: () => Promise<T>): Promise<T> {
    return new Promise((done, fail) => {
      const start = () => {
        const end = () => {
          this.free++
          this.next()
        }
        work().then(done, fail).finally(end)
      }
      const lane = isUrgent ? this.urgent : this.early
      lane.push({ name, start, fail })
      this.next()
    })
  }

  /** Somebody waits for it now. */
  hurry(name: string): void {
    const at = this.early.findIndex((one) => one.name === name)
    if (at >= 0) this.urgent.push(...this.early.splice(at, 1))
  }

  /** Fails all that haven't started. */
  abandon(error: unknown): void {
    for (const one of [...this.urgent.splice(0), ...this.early.splice(0)]) one.fail(error)
  }

  private next(): void {
    if (this.free === 0) return
    const one = this.urgent.shift() ?? this.early.shift()
    if (!one) return
    this.free--
    one.start()
  }
}
