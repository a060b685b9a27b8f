import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiObject } from '#platform/ui/FuiObject'

export type TitleType = 'percent' | 'valueAndMax' | 'value' | 'max' | 'none'

/** The child "bar" grows along x, "bar_v" along y. */
interface Bar {
  readonly object: FuiObject
  readonly side: 'width' | 'height'
  readonly start: number
  /** The part of the gauge's length that the full bar leaves free. It stays the same when the gauge is resized. */
  readonly rest: number
}

/** Values are rounded to hundredths if the range is smaller than this, and otherwise to whole numbers. */
const COARSE_RANGE = 10

/** Rounds down, so that 100 % isn't shown before it is reached. The small addition compensates errors of floating-point numbers. */
function floor(value: number, unit = 1): number {
  return Math.floor(value / unit + 1e-6) * unit
}

/** Base of progress bars and sliders: a bar, and a title with the value. */
export abstract class FuiGauge extends FuiComponent {
  private _min = 0
  private _max = 100
  private _value = 0
  private _titleType: TitleType = 'percent'
  private bars: Bar[] = []

  get min(): number {
    return this._min
  }

  set min(value: number) {
    if (value === this._min) return
    this._min = value
    this.fuiShow()
  }

  get max(): number {
    return this._max
  }

  set max(value: number) {
    if (value === this._max) return
    this._max = value
    this.fuiShow()
  }

  /** May lie outside of the limits, because these may be set later. */
  get value(): number {
    return this._value
  }

  set value(value: number) {
    if (value === this._value) return
    this._value = value
    this.fuiShow()
  }

  get titleType(): TitleType {
    return this._titleType
  }

  set titleType(type: TitleType) {
    if (type === this._titleType) return
    this._titleType = type
    this.fuiShow()
  }

  /** 0 to 1. */
  get fuiFraction(): number {
    const range = this._max - this._min
    return range === 0 ? 0 : Math.max(0, Math.min(1, (this._value - this._min) / range))
  }

  /** The bar's full length and its axis; null without a bar. */
  protected get fuiTrack(): { axis: 'x' | 'y'; length: number } | null {
    const bar = this.bars[0]
    return bar ? { axis: bar.side === 'width' ? 'x' : 'y', length: this[bar.side] - bar.rest } : null
  }

  /** Whether the bar grows from the right or lower end. */
  protected get fuiBackwards(): boolean {
    return false
  }

  override fuiParts(options: Record<string, unknown>): void {
    for (const [name, side, axis] of [
      ['bar', 'width', 'x'],
      ['bar_v', 'height', 'y'],
    ] as const) {
      const object = this.findChild(name)
      if (object) this.bars.push({ object, side, start: object[axis], rest: this[side] - object[side] })
    }
    super.fuiParts(options)
    this.fuiShow()
  }

  protected override fuiResized(): void {
    super.fuiResized()
    this.fuiShow()
  }

  protected fuiShow(): void {
    const fraction = this.fuiFraction
    for (const { object, side, start, rest } of this.bars) {
      const picture = object as Partial<FuiImage>
      if (picture.fillMethod && picture.fillMethod !== 'none') {
        picture.fillAmount = fraction
        continue
      }
      const whole = this[side] - rest
      const length = whole * fraction
      object[side] = length
      if (this.fuiBackwards) object[side === 'width' ? 'x' : 'y'] = start + whole - length
    }
    if (this._titleType !== 'none') this.text = this.words(fraction)
  }

  private words(fraction: number): string {
    const unit = Math.abs(this._max - this._min) < COARSE_RANGE ? 0.01 : 1
    const number = (value: number) => String(Number(floor(value, unit).toFixed(2)))
    switch (this._titleType) {
      case 'percent':
        return `${floor(fraction * 100)}%`
      case 'valueAndMax':
        return `${number(this._value)}/${number(this._max)}`
      case 'max':
        return number(this._max)
      default:
        return number(this._value)
    }
  }
}
