import type { SlotData } from '#platform/skeleton/data'
import type { Picture } from '#platform/skeleton/pictures'

/** A place for one of several pictures. What code has written holds against the animation's keys. */
export class Slot {
  readonly name: string
  readonly engBone: number
  engAlpha: number
  private readonly _data: SlotData
  private readonly _pictures: readonly Picture[]
  private readonly _changed: () => void
  private _animated: number
  private _written: number | null = null
  private _visible = true

  constructor(data: SlotData, pictures: readonly Picture[], changed: () => void) {
    this.name = data.name
    this.engBone = data.bone
    this.engAlpha = data.alpha
    this._data = data
    this._pictures = pictures
    this._changed = changed
    this._animated = data.index
  }

  /** Which picture; -1 none. */
  get displayIndex(): number {
    return this._written ?? this._animated
  }

  set displayIndex(index: number) {
    if (index === this._written) return
    this._written = index
    this._changed()
  }

  /** One of the slot's own pictures; null hides the slot. */
  get display(): object | null {
    return this._pictures[this.displayIndex] ?? null
  }

  set display(picture: object | null) {
    this.displayIndex = this._pictures.indexOf(picture as Picture)
  }

  get visible(): boolean {
    return this._visible
  }

  set visible(on: boolean) {
    if (on === this._visible) return
    this._visible = on
    this._changed()
  }

  /** What is to be drawn now. */
  get engShown(): Picture | null {
    return this._visible ? (this._pictures[this.displayIndex] ?? null) : null
  }

  /** null: as in the set-up pose. */
  engAnimate(index: number | null, alpha: number | null): void {
    this._animated = index ?? this._data.index
    this.engAlpha = alpha ?? this._data.alpha
  }

  engReset(): void {
    this._written = null
    this._visible = true
    this.engAnimate(null, null)
  }
}
