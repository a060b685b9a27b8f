/** The opening animation of the store is played in this time. */
const DELAY_MS = 300

/** Delays the first filling of a panel a little; later ones happen at once. A panel that is disposed meanwhile is never filled. */
export class DelayedFirstFill {
  private waiting: Promise<void> | undefined
  private fill: (() => void) | undefined
  private isDelayOver = false

  constructor(private readonly panel: { sleep(ms: number): Promise<void> }) {}

  /** If several fillings are requested during the delay, only the last one is done. */
  async run(fill: () => void): Promise<void> {
    if (this.isDelayOver) return fill()
    this.fill = fill
    this.waiting ??= this.panel.sleep(DELAY_MS).then(() => {
      this.isDelayOver = true
      this.fill?.()
    })
    await this.waiting
  }
}
