import { guard } from '#platform/engine/current'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiObject } from '#platform/ui/FuiObject'
import type { MovieData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'
import type { PackageItem } from '#platform/ui/PackageItem'

/** Advances the clip as a component of its node, so that a clip which nobody sees costs nothing. */
class ClipTicker extends NodeComponent {
  override update(dt: number): void {
    ;(this.node.owner as FuiMovieClip).fuiTick(dt)
  }
}

export class FuiMovieClip extends FuiObject {
  /** Seconds. */
  interval = 0.1
  /** There and back. */
  swing = false
  /** Seconds between two rounds. */
  repeatDelay = 0

  private readonly _sprite: Sprite
  private readonly _ticker: ClipTicker
  private _frames: SpriteFrame[] | null = null
  private _playing = true
  private _frame = 0
  private _start = 0
  /** -1: the last one. */
  private _end = -1
  /** 0: endless. */
  private _roundsLeft = 0
  private _onEnd: (() => void) | null = null
  private _elapsed = 0
  private _isReturning = false
  private _pause = 0

  constructor() {
    super()
    this.touchable = false
    this._sprite = this.node.addComponent(Sprite)
    this._sprite.sizeMode = 'custom'
    this._ticker = this.node.addComponent(ClipTicker)
    this._ticker.enabled = false
  }

  get frames(): SpriteFrame[] | null {
    return this._frames
  }

  /** Time, rounds and direction start anew; the frame stays where there is one of its number. */
  set frames(frames: SpriteFrame[] | null) {
    this._frames = frames
    for (const { texture } of frames ?? []) if (texture.wrap !== 'repeat') texture.wrap = 'repeat'
    this._frame = this._held(this._frame)
    this._rewind()
    if (frames) this._draw()
    else this._sprite.spriteFrame = null
    this._switchTicker()
  }

  get playing(): boolean {
    return this._playing
  }

  set playing(value: boolean) {
    if (value === this._playing) return
    this._playing = value
    this._switchTicker()
    this.fuiWrote('clip')
  }

  get frame(): number {
    return this._frame
  }

  /** A number below 0 or beyond the end means the last frame. */
  set frame(value: number) {
    const frame = this._held(value)
    if (frame === this._frame) return
    this._frame = frame
    this._elapsed = 0
    this._draw()
    this.fuiWrote('clip')
  }

  /** From `start` to `end` (-1: the last frame) so many times (0: endless); stays on the end frame. */
  playFrames(start = 0, end = -1, times = 1, onEnd: (() => void) | null = null): void {
    this._start = this._held(start)
    this._end = end
    this._roundsLeft = times
    this._onEnd = onEnd
    this._frame = this._start
    this._rewind()
    this._draw()
    this.playing = true
    this._switchTicker()
  }

  fuiTick(dt: number): void {
    this._elapsed += dt
    while (this._playing && this._elapsed >= this.interval + this._pause) {
      // Without an interval, each frame of the game shows the next picture.
      this._elapsed = this.interval > 0 ? this._elapsed - this.interval - this._pause : 0
      this._step()
      if (this._elapsed <= 0) return
    }
  }

  override fuiFromItem(item: PackageItem): void {
    const { interval, swing, repeatDelay } = item.fuiData as MovieData
    this.fuiInitSize(item.width, item.height)
    this.interval = interval
    this.swing = swing === true
    this.repeatDelay = repeatDelay ?? 0
    this.frames = item.fuiFrames
  }

  private _step(): void {
    const end = this._held(this._end)
    if (!this._isReturning && this._frame >= end) {
      if (this._roundsLeft > 0 && --this._roundsLeft === 0) {
        this._finish(end)
        return
      }
      this._isReturning = this.swing && end > this._start
      this._frame = this._isReturning ? end - 1 : this._start
    } else this._frame += this._isReturning ? -1 : 1
    if (this._frame <= this._start) this._isReturning = false
    this._pause = this._frame === this._start ? this.repeatDelay : 0
    this._draw()
  }

  /** Ends a counted run; after that the clip can play on like any other. */
  private _finish(end: number): void {
    const onEnd = this._onEnd
    this._frame = end
    this._start = 0
    this._end = -1
    this._onEnd = null
    this._rewind()
    this._draw()
    this.playing = false
    if (onEnd) guard(onEnd)
  }

  private _rewind(): void {
    this._elapsed = 0
    this._isReturning = false
    this._pause = 0
  }

  /** While there are no frames, any number is kept. */
  private _held(frame: number): number {
    const count = this._frames?.length ?? 0
    return count > 0 && (frame < 0 || frame >= count) ? count - 1 : frame
  }

  private _draw(): void {
    const frame = this._frames?.[this._frame]
    if (frame) this._sprite.spriteFrame = frame
  }

  /** A counted run comes to its end even when there is nothing to show. */
  private _switchTicker(): void {
    this._ticker.enabled = this._playing && (this._roundsLeft > 0 || (this._frames?.length ?? 0) > 1)
  }
}

registerKind('movieClip', FuiMovieClip)
