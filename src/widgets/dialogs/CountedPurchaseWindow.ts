import type { FuiSlider } from '#platform/ui/FuiSlider'
import { PurchaseWindow } from '#widgets/dialogs/PurchaseWindow'
import { AmountStepper } from '#widgets/features/AmountStepper'

/** A purchase in which the player chooses the number. */
export class CountedPurchaseWindow extends PurchaseWindow {
  protected override closesByAnyButton = false
  private unitPrice = 0
  private readonly stepper = new AmountStepper({ minus: this.part('subBtn'), plus: this.part('addBtn'), slider: this.part('slider') }, (count) =>
    this.showSum(this.unitPrice * count),
  )
  private showSum: (sum: number) => void = () => {}

  protected override get count(): number {
    return this.stepper.amount
  }

  /** From one to `most`, at first one. */
  protected offer(unitPrice: number, most: number, showSum: (sum: number) => void): void {
    this.unitPrice = unitPrice
    this.showSum = showSum
    // Other packages may leave the slider's usual title, a percentage.
    this.part<FuiSlider>('slider').titleType = 'value'
    this.stepper.setLimit(most)
  }
}
