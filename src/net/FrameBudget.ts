import { app } from '#platform/engine/App'
import { guard } from '#platform/engine/current'
import { now } from '#platform/engine/time'

/** Handles pieces in the order of their arrival, but for a limited time in each rendered frame; the rest waits for the next. */
export class FrameBudget<T> {
  private msgList: T[] = []
  /** Index of the first piece that is still to do, so that the list needn't be shifted after each one. */
  private next = 0
  /** ms spent in the frame `currentFrames`. */
  private costTime = 0
  private currentFrames = -1
  private waitsForFrame = false

  /** `limit` in ms; the piece that crosses it is finished. */
  constructor(
    private readonly limit: number,
    private readonly handle: (piece: T) => void,
  ) {}

  add(piece: T): void {
    this.msgList.push(piece)
    this.work()
  }

  /** Handles all that is left, however long it takes. */
  finish(): void {
    this.workUpTo(Number.POSITIVE_INFINITY)
  }

  drop(which: (piece: T) => boolean): void {
    this.msgList = this.msgList.slice(this.next).filter((piece) => !which(piece))
    this.next = 0
  }

  private work(): void {
    if (this.currentFrames !== app.frameCount) {
      this.currentFrames = app.frameCount
      this.costTime = 0
    }
    this.workUpTo(this.limit)
  }

  private workUpTo(limit: number): void {
    while (this.next < this.msgList.length && this.costTime <= limit) {
      const start = now()
      guard(this.handle, null, this.msgList[this.next++])
      this.costTime += now() - start
    }
    const isLeft = this.next < this.msgList.length
    if (!isLeft) this.msgList.length = this.next = 0
    if (isLeft === this.waitsForFrame) return
    this.waitsForFrame = isLeft
    if (isLeft) app.onFrame(this.work, this)
    else app.offFrame(this.work, this)
  }
}
