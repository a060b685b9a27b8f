import type { FuiObject } from '#platform/ui/FuiObject'

/** A text field for a number that is set in every frame. The text is written only when the number changes. */
export class NumberText {
  private value = Number.NaN
  private decimals = 0

  constructor(readonly field: FuiObject) {}

  show(value: number, decimals = 0): void {
    if (value === this.value && decimals === this.decimals) return
    this.value = value
    this.decimals = decimals
    this.field.text = value.toFixed(decimals)
  }

  /** Whole seconds, and tenths within the last one. */
  showSeconds(ms: number, inTenths = ms < 1000): void {
    if (inTenths) this.show(Math.round(ms / 100) / 10, 1)
    else this.show(Math.floor(ms / 1000))
  }

  clear(): void {
    this.value = Number.NaN
    this.field.text = ''
  }
}
