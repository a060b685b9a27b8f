import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { DrawKind, DrawOffer } from '#widgets/features/shop/treasure/treasureRules'
import { discountOf, drawOffer } from '#widgets/features/shop/treasure/treasureRules'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** A button that names the price of a draw, in tickets or in star coins with their discount. */
export class DrawButton {
  /** What it shows. */
  offer: DrawOffer

  /** `discounted` is the view's controller for the discount, `rateName` the button's text for it. */
  constructor(
    private readonly button: FuiButton,
    private readonly kind: DrawKind,
    private readonly discounted: FuiController,
    private readonly rateName: string,
  ) {
    this.offer = drawOffer(kind)
  }

  update(): void {
    this.offer = drawOffer(this.kind)
    const { usesTickets, price, discount } = this.offer
    this.button.text = price
    selectPage(this.button, 'ticket', usesTickets)
    if (usesTickets) return
    this.discounted.selectedIndex = !!discount
    selectPageIfThere(this.button, 'zhe', !!discount)
    if (discount) this.button.getChild(this.rateName).text = discount
  }

  /** Called every frame: when the discount has ended, the button must show the full price, which the server charges. */
  removeEndedDiscount(): void {
    if (this.offer.discount && !discountOf(this.kind)) this.update()
  }
}
