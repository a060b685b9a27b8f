interface Waiting {
  name: string
  start(): void
  fail(error: unknown): void
}

/**
 * Limits the number of downloads at the same time. Browsers open only a few connections to a host, and a download that
 * waits for one would be taken for one without an answer. Urgent ones come first.
 */
export class DownloadQueue {
  private free: number
  private readonly urgent: Waiting[] = []
  private readonly notUrgent: Waiting[] = []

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
      const queue = isUrgent ? this.urgent : this.notUrgent
      queue.push({ name, start, fail })
      this.next()
    })
  }

  /** Called when somebody needs the file now. */
  makeUrgent(name: string): void {
    const at = this.notUrgent.findIndex((one) => one.name === name)
    if (at >= 0) this.urgent.push(...this.notUrgent.splice(at, 1))
  }

  /** Fails all downloads that haven't started. */
  failWaiting(error: unknown): void {
    for (const one of [...this.urgent.splice(0), ...this.notUrgent.splice(0)]) one.fail(error)
  }

  private next(): void {
    if (this.free === 0) return
    const one = this.urgent.shift() ?? this.notUrgent.shift()
    if (!one) return
    this.free--
    one.start()
  }
}
