import { PurchaseWindow } from '#widgets/dialogs/PurchaseWindow'
import { AmountStepper } from '#widgets/features/AmountStepper'

/** A purchase in which the player chooses the number. */
export class CountedPurchaseWindow extends PurchaseWindow {
  private unitPrice = 0
  private readonly stepper = new AmountStepper({ minus: this.part('subBtn'), plus: this.part('addBtn'), slider: this.part('slider') }, (count) =>
    this.write({ numTxt: this.unitPrice * count }),
  )

  protected override get count(): number {
    return this.stepper.amount
  }

  /** From one to `most`, at first one. */
  protected offer(unitPrice: number, most: number): void {
    this.unitPrice = unitPrice
    this.stepper.setLimit(most)
  }
}
