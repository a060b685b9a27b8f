import type { SlotData } from '#platform/skeleton/data'
import type { Picture } from '#platform/skeleton/pictures'

/** Shows one of several pictures on a bone. What code has set counts more than the animation. */
export class Slot {
  readonly name: string
  readonly engBone: number
  engAlpha: number
  private readonly data: SlotData
  private readonly pictures: readonly Picture[]
  private readonly changed: () => void
  private animated: number
  private written: number | null = null
  private _visible = true

  constructor(data: SlotData, pictures: readonly Picture[], changed: () => void) {
    this.name = data.name
    this.engBone = data.bone
    this.engAlpha = data.alpha
    this.data = data
    this.pictures = pictures
    this.changed = changed
    this.animated = data.index
  }

  /** Index of the picture; -1 for none. */
  get displayIndex(): number {
    return this.written ?? this.animated
  }

  set displayIndex(index: number) {
    if (index === this.written) return
    this.written = index
    this.changed()
  }

  /** The picture, which has to be one of the slot's own; null hides the slot. */
  get display(): object | null {
    return this.pictures[this.displayIndex] ?? null
  }

  set display(picture: object | null) {
    this.displayIndex = this.pictures.indexOf(picture as Picture)
  }

  get visible(): boolean {
    return this._visible
  }

  set visible(on: boolean) {
    if (on === this._visible) return
    this._visible = on
    this.changed()
  }

  /** The picture to draw now. */
  get engShown(): Picture | null {
    return this._visible ? (this.pictures[this.displayIndex] ?? null) : null
  }

  /** null takes the value of the set-up pose. */
  engAnimate(index: number | null, alpha: number | null): void {
    this.animated = index ?? this.data.index
    this.engAlpha = alpha ?? this.data.alpha
  }

  engReset(): void {
    this.written = null
    this._visible = true
    this.engAnimate(null, null)
  }
}
