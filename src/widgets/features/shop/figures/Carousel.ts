import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { selectPage } from '#widgets/selectPage'

const MIDDLE_SCALE = 1.1

/** `distance`: from the middle of the view to that of the card. */
export function cardScale(distance: number, cardWidth: number, farScale: number): number {
  if (distance > cardWidth) return farScale
  return Math.floor(1000 * (farScale + (MIDDLE_SCALE - farScale) * (1 - distance / cardWidth))) / 1000
}

/** 1 turns the ring to the next card, -1 to the one before. */
export function stepTowards(tapped: number, selected: number, count: number): number {
  const last = count - 1
  if (tapped === 0) return selected === last ? 1 : -1
  if (tapped === last) return selected === 0 ? -1 : 1
  return tapped < selected ? -1 : 1
}

/** A ring of cards of which three are in view. The one in the middle is the largest, and selected. */
export class Carousel {
  /** -1: none. */
  selectedIndex = -1
  private readonly pane: FuiScrollPane

  /** `onTurned`: the player has brought another card to the middle. */
  constructor(
    private readonly list: FuiList,
    private readonly farScale: number,
    private readonly onTurned: () => void,
  ) {
    list.setVirtual(true)
    list.scrollItemToViewOnClick = false
    this.pane = list.scrollPane as FuiScrollPane
    this.pane.snapToItem = true
    this.pane.wheelEnabled = false
    list.on(FuiEvents.SCROLL, this.doSpecialEffect, this)
    list.on(FuiEvents.SCROLL_END, this.onScrollEnd, this)
    list.onItemClick(this.onClickItem, this)
  }

  /** Turns at once, without animation, and doesn't call `onTurned`. */
  turnTo(index: number): void {
    const { list } = this
    this.selectedIndex = index
    list.touchable = true
    list.scrollToView((index + list.numItems - 1) % list.numItems, false, true)
    this.doSpecialEffect()
  }

  /** Runs on every scroll event, so it allocates nothing. */
  private doSpecialEffect(): void {
    const cards = this.list.children as readonly FuiComponent[]
    const middle = this.pane.posX + this.pane.viewWidth / 2
    let marked: FuiComponent | null = null
    for (let i = 0; i < cards.length; i++) {
      const card = cards[i]
      const scale = cardScale(Math.abs(middle - card.x - card.width / 2), card.width, this.farScale)
      card.setScale(scale, scale)
      if (scale > (marked?.scaleX ?? 1)) marked = card
    }
    for (let i = 0; i < cards.length; i++) selectPage(cards[i], 'select', cards[i] === marked)
  }

  private onScrollEnd(): void {
    const { list } = this
    list.touchable = true
    const index = (list.firstInView + 1) % list.numItems
    if (list.numItems === 0 || index === this.selectedIndex) return
    // Nobody sees it any more: it goes back to the card that was shown.
    if (!list.onStage) {
      this.turnTo(this.selectedIndex)
      return
    }
    this.selectedIndex = index
    this.onTurned()
  }

  /** The tap may have stopped the ring between two cards, so it turns to whole ones. */
  private onClickItem(card: FuiComponent): void {
    const { list, pane } = this
    const { numItems: count } = list
    const position = pane.posX / (card.width + list.columnGap)
    const nearest = Math.round(position)
    const tapped = list.childIndexToItemIndex(list.getChildIndex(card))
    const inMiddle = (nearest + 1) % count
    if (tapped === inMiddle) return
    list.touchable = false
    pane.scrollStep = card.width + list.columnGap
    pane.scrollRight(nearest - position + stepTowards(tapped, inMiddle, count), true)
  }

  /** Stands still, and forgets the selection. */
  reset(): void {
    this.pane.stop()
    this.list.touchable = true
    this.selectedIndex = -1
  }
}
