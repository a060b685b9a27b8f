/*
 * Keeps a whole amount and the controls that show it in step. Taps, slider moves and `setLimit`
 * all end in `choose`, which bounds the value, redraws the controls and reports it to `changed`.
 * The constructor only attaches listeners, so the controls are first set by `setLimit`.
 */
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiSlider } from '#platform/ui/FuiSlider'

export interface StepperParts {
  minus: FuiObject
  plus: FuiObject
  /** Shows the amount; a slider shows it by itself. */
  number?: FuiObject
  slider?: FuiSlider
  /** Chooses the largest amount. */
  max?: FuiObject | null
}

/** Lets the player say how many, from one up to a limit. */
export class AmountStepper {
  private _amount = 1
  private limit = 1

  constructor(
    private readonly parts: StepperParts,
    private readonly changed: (amount: number) => void,
  ) {
    const { minus, plus, max, slider } = parts
    minus.onClick(() => this.choose(this._amount - 1))
    plus.onClick(() => this.choose(this._amount + 1))
    max?.onClick(() => this.choose(this.limit))
    if (!slider) return
    slider.wholeNumbers = true
    slider.on(FuiEvents.STATUS_CHANGED, () => this.choose(slider.value))
  }

  get amount(): number {
    return this._amount
  }

  /** `limit`: the largest amount. */
  setLimit(limit: number, amount = 1): void {
    // A limit of 0 or less counts as 1, which leaves both buttons disabled at amount 1.
    this.limit = Math.max(1, limit)
    const { slider } = this.parts
    if (slider) {
      slider.min = 1
      slider.max = this.limit
    }
    this.choose(amount)
  }

  choose(wanted: number): void {
    const { minus, plus, number, slider } = this.parts
    // NaN and 0 become 1 before the limit applies: with limit 5, 7 gives 5 and 2.6 gives 3.
    const amount = Math.min(Math.max(Math.round(wanted) || 1, 1), this.limit)
    this._amount = amount
    if (number) number.text = amount
    if (slider) slider.value = amount
    minus.enabled = amount > 1
    plus.enabled = amount < this.limit
    this.changed(amount)
  }
}
