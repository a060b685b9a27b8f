import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import { PurchaseWindow } from '#widgets/dialogs/PurchaseWindow'

const STEPS: Readonly<Record<string, number>> = { subBtn: -1, addBtn: 1 }

/** A purchase in which the player says how many. */
export class CountedPurchaseWindow extends PurchaseWindow {
  private unitPrice = 0

  constructor(resName: string) {
    super(resName)
    this.slider.on(FuiEvents.STATUS_CHANGED, () => this.choose(this.count))
  }

  override buttonTrigger(name: string): void {
    if (name in STEPS) this.choose(this.count + STEPS[name])
    else super.buttonTrigger(name)
  }

  protected override get count(): number {
    return Math.round(this.slider.value)
  }

  private get slider(): FuiSlider {
    return this.part('slider')
  }

  /** From one to `most`, at first one. */
  protected offer(unitPrice: number, most: number): void {
    this.unitPrice = unitPrice
    this.slider.min = 1
    this.slider.max = most
    this.choose(1)
  }

  private choose(wanted: number): void {
    const { slider } = this
    const count = Math.min(Math.max(wanted, slider.min), slider.max)
    slider.value = count
    this.part('subBtn').enabled = count > slider.min
    this.part('addBtn').enabled = count < slider.max
    this.write({ numTxt: this.unitPrice * count })
  }
}
