/** ms. The store's own opening comes first. */
const DELAY = 300

/** Delays the first filling of a panel a little; later ones happen at once. A panel that is disposed meanwhile is never filled. */
export class FirstShow {
  private waiting: Promise<void> | undefined
  private fill: (() => void) | undefined
  private isOver = false

  constructor(private readonly panel: { sleep(ms: number): Promise<void> }) {}

  /** If several fillings are requested during the delay, only the last one is done. */
  async run(fill: () => void): Promise<void> {
    if (this.isOver) return fill()
    this.fill = fill
    this.waiting ??= this.panel.sleep(DELAY).then(() => {
      this.isOver = true
      this.fill?.()
    })
    await this.waiting
  }
}
