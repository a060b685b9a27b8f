import { app } from '#platform/engine/App'
import { guard } from '#platform/engine/current'
import { now } from '#platform/engine/time'

/** Handles pieces in the order of their arrival, but for a limited time in each rendered frame; the rest waits for the next. */
export class FrameBudget<T> {
  private _msgList: T[] = []
  /** Index of the first piece that is still to do, so that the list needn't be shifted after each one. */
  private _next = 0
  /** ms spent in the frame `_currentFrames`. */
  private _costTime = 0
  private _currentFrames = -1
  private _waitsForFrame = false

  /** `limit` in ms; the piece that crosses it is finished. */
  constructor(
    private readonly _limit: number,
    private readonly _handle: (piece: T) => void,
  ) {}

  add(piece: T): void {
    this._msgList.push(piece)
    this._work()
  }

  /** Handles all that is left, however long it takes. */
  finish(): void {
    this._workUpTo(Number.POSITIVE_INFINITY)
  }

  drop(which: (piece: T) => boolean): void {
    this._msgList = this._msgList.slice(this._next).filter((piece) => !which(piece))
    this._next = 0
  }

  private _work(): void {
    if (this._currentFrames !== app.frameCount) {
      this._currentFrames = app.frameCount
      this._costTime = 0
    }
    this._workUpTo(this._limit)
  }

  private _workUpTo(limit: number): void {
    while (this._next < this._msgList.length && this._costTime <= limit) {
      const start = now()
      guard(this._handle, null, this._msgList[this._next++])
      this._costTime += now() - start
    }
    const isLeft = this._next < this._msgList.length
    if (!isLeft) this._msgList.length = this._next = 0
    if (isLeft === this._waitsForFrame) return
    this._waitsForFrame = isLeft
    if (isLeft) app.onFrame(this._work, this)
    else app.offFrame(this._work, this)
  }
}
