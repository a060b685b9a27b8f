import type { MoneyType } from '#common/define/Enums'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { titleOf } from '#platform/ui/title'
import type { Color } from '#platform/util/Color'
import { currencies } from '#widgets/money/currencies'

/** For light words, which stand on dark surfaces, and for dark words. */
export const TOO_DEAR = { light: '#ffb59e', dark: '#b9382a' }
const CHECK_SECONDS = 0.25

const isLight = ({ r, g, b }: Color) => r + 2 * g + b > 2 * 255

function isDisabled(words: FuiObject): boolean {
  for (let around = words.parent; around; around = around.parent) if (around instanceof FuiButton) return !around.enabled
  return false
}

/** Keeps a price red as long as the player has too little. It looks again and again, because the pages of a button have colours of their own. */
class PriceColor extends NodeComponent {
  words!: FuiObject
  price = 0
  held: () => number = () => 0
  private usual = ''

  override onEnable(): void {
    this.schedule(this.check, CHECK_SECONDS)
  }

  readonly check = (): void => {
    const { words } = this
    if (isDisabled(words)) return
    const { color } = words
    const shown = color.toHex()
    const isRed = Object.values(TOO_DEAR).includes(shown)
    const isTooDear = this.held() < this.price
    if (!isRed) this.usual = shown
    if (isTooDear && !isRed) words.color = isLight(color) ? TOO_DEAR.light : TOO_DEAR.dark
    else if (!isTooDear && isRed && this.usual) words.color = this.usual
  }
}

/**
 * Shows what something costs, in a text or in the title of a button. It is red while the player has too little.
 * `payment`: the currency, or how much the player has of what he pays with; undefined for words in place of a price.
 */
export function writePrice(place: FuiObject, payment: `${MoneyType}` | (() => number) | undefined, price: number | string): void {
  place.text = price
  const words = place instanceof FuiComponent ? titleOf(place) : place
  if (!words) return
  const color = words.node.getComponent(PriceColor) ?? words.node.addComponent(PriceColor)
  color.words = words
  color.price = payment ? Number(price) || 0 : 0
  color.held = typeof payment === 'string' ? currencies[payment].held : (payment ?? color.held)
  color.check()
}
