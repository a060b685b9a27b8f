import { app } from '#platform/engine/App'
import { guard } from '#platform/engine/current'
import { now } from '#platform/engine/time'

/** Work in the order of its arrival, but only so much in one rendered frame; the rest goes on in the next. */
export class FrameBudget<T> {
  private _msgList: T[] = []
  /** Of the first that is still to do: a burst is never shifted piece by piece. */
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

  /** Whatever it costs. */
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
