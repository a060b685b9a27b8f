import { guard } from '#platform/engine/current'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiObject } from '#platform/ui/FuiObject'
import type { MovieData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'
import type { PackageItem } from '#platform/ui/PackageItem'

/** Advances the clip. As a component of its node, it isn't called while the clip is hidden. */
class ClipTicker extends NodeComponent {
  override update(dt: number): void {
    ;(this.node.owner as FuiMovieClip).fuiTick(dt)
  }
}

export class FuiMovieClip extends FuiObject {
  /** Seconds. */
  interval = 0.1
  /** Plays forward and backward in turn. */
  swing = false
  /** Seconds between two repetitions. */
  repeatDelay = 0

  private readonly sprite: Sprite
  private readonly ticker: ClipTicker
  private _frames: SpriteFrame[] | null = null
  private _playing = true
  private _frame = 0
  private start = 0
  /** -1 for the last frame. */
  private end = -1
  /** 0: endless. */
  private roundsLeft = 0
  private onEnd: (() => void) | null = null
  private elapsed = 0
  private isReturning = false
  private pause = 0

  constructor() {
    super()
    this.touchable = false
    this.sprite = this.node.addComponent(Sprite)
    this.sprite.sizeMode = 'custom'
    this.ticker = this.node.addComponent(ClipTicker)
    this.ticker.enabled = false
  }

  get frames(): SpriteFrame[] | null {
    return this._frames
  }

  /** Restarts the clip. Its frame stays if the new frames have one with that number. */
  set frames(frames: SpriteFrame[] | null) {
    this._frames = frames
    for (const { texture } of frames ?? []) if (texture.wrap !== 'repeat') texture.wrap = 'repeat'
    this._frame = this.held(this._frame)
    this.rewind()
    if (frames) this.draw()
    else this.sprite.spriteFrame = null
    this.switchTicker()
  }

  get playing(): boolean {
    return this._playing
  }

  set playing(value: boolean) {
    if (value === this._playing) return
    this._playing = value
    this.switchTicker()
    this.fuiPropertyWritten('clip')
  }

  get frame(): number {
    return this._frame
  }

  /** Numbers below 0 or beyond the end give the last frame. */
  set frame(value: number) {
    const frame = this.held(value)
    if (frame === this._frame) return
    this._frame = frame
    this.elapsed = 0
    this.draw()
    this.fuiPropertyWritten('clip')
  }

  /** Plays from `start` to `end` (-1: the last frame) `times` times (0: endlessly), and stays on the end frame. */
  playFrames(start = 0, end = -1, times = 1, onEnd: (() => void) | null = null): void {
    this.start = this.held(start)
    this.end = end
    this.roundsLeft = times
    this.onEnd = onEnd
    this._frame = this.start
    this.rewind()
    this.draw()
    this.playing = true
    this.switchTicker()
  }

  fuiTick(dt: number): void {
    this.elapsed += dt
    while (this._playing && this.elapsed >= this.interval + this.pause) {
      // With interval 0, each frame of the game shows the next picture.
      this.elapsed = this.interval > 0 ? this.elapsed - this.interval - this.pause : 0
      this.step()
      if (this.elapsed <= 0) return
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

  private step(): void {
    const end = this.held(this.end)
    if (!this.isReturning && this._frame >= end) {
      if (this.roundsLeft > 0 && --this.roundsLeft === 0) {
        this.finish(end)
        return
      }
      this.isReturning = this.swing && end > this.start
      this._frame = this.isReturning ? end - 1 : this.start
    } else this._frame += this.isReturning ? -1 : 1
    if (this._frame <= this.start) this.isReturning = false
    this.pause = this._frame === this.start ? this.repeatDelay : 0
    this.draw()
  }

  /** Ends a limited number of repetitions. After that the clip can be played again like any other. */
  private finish(end: number): void {
    const onEnd = this.onEnd
    this._frame = end
    this.start = 0
    this.end = -1
    this.onEnd = null
    this.rewind()
    this.draw()
    this.playing = false
    if (onEnd) guard(onEnd)
  }

  private rewind(): void {
    this.elapsed = 0
    this.isReturning = false
    this.pause = 0
  }

  /** Keeps any number while there are no frames. */
  private held(frame: number): number {
    const count = this._frames?.length ?? 0
    return count > 0 && (frame < 0 || frame >= count) ? count - 1 : frame
  }

  private draw(): void {
    const frame = this._frames?.[this._frame]
    if (frame) this.sprite.spriteFrame = frame
  }

  /** A limited number of repetitions also ends if there are no frames, because its callback may be waited for. */
  private switchTicker(): void {
    this.ticker.enabled = this._playing && (this.roundsLeft > 0 || (this._frames?.length ?? 0) > 1)
  }
}

registerKind('movieClip', FuiMovieClip)
