import { app } from '#platform/engine/App'
import { guard } from '#platform/engine/current'
import { now } from '#platform/engine/time'

/** Handles items in the order of their arrival, for a limited time in each rendered frame. The rest waits for the next frame. */
export class FrameBudget<T> {
  private items: T[] = []
  /** Index of the first item that isn't handled yet. Cheaper than to shorten the list after each one. */
  private next = 0
  /** Spent in `frame`. */
  private spentMs = 0
  private frame = -1
  private waitsForFrame = false

  /** An item that is being handled when the time is up is still finished. */
  constructor(
    private readonly limitMs: number,
    private readonly handle: (item: T) => void,
  ) {}

  add(item: T): void {
    this.items.push(item)
    this.handleForFrame()
  }

  /** Handles all waiting items, however long it takes. */
  finish(): void {
    this.handleFor(Number.POSITIVE_INFINITY)
  }

  remove(isUnwanted: (item: T) => boolean): void {
    this.items = this.items.slice(this.next).filter((item) => !isUnwanted(item))
    this.next = 0
  }

  private handleForFrame(): void {
    if (this.frame !== app.frameCount) {
      this.frame = app.frameCount
      this.spentMs = 0
    }
    this.handleFor(this.limitMs)
  }

  private handleFor(limitMs: number): void {
    while (this.next < this.items.length && this.spentMs <= limitMs) {
      const start = now()
      guard(this.handle, null, this.items[this.next++])
      this.spentMs += now() - start
    }
    const isLeft = this.next < this.items.length
    if (!isLeft) this.items.length = this.next = 0
    if (isLeft === this.waitsForFrame) return
    this.waitsForFrame = isLeft
    if (isLeft) app.onFrame(this.handleForFrame, this)
    else app.offFrame(this.handleForFrame, this)
  }
}
