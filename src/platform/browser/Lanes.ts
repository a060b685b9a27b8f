interface Waiting {
  name: string
  start(): void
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
    const turn = new Promise<void>((start) => (isUrgent ? this.urgent : this.early).push({ name, start }))
    this.next()
    return turn.then(work).finally(() => {
      this.free++
      this.next()
    })
  }

  /** Somebody waits for it now. */
  hurry(name: string): void {
    const at = this.early.findIndex((one) => one.name === name)
    if (at >= 0) this.urgent.push(...this.early.splice(at, 1))
  }

  private next(): void {
    if (this.free === 0) return
    const one = this.urgent.shift() ?? this.early.shift()
    if (!one) return
    this.free--
    one.start()
  }
}
