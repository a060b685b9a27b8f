/*
 * Hands out the rewards of a box one card per tap. `setData` starts a run, `popupCard` plays the
 * card at `next`, and `onCardShown` moves on once the animation time is over. After the last card
 * it calls `onEmpty`.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { BonusCard } from '#modules/Box/BonusCard'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage } from '#widgets/selectPage'

const CARD_ANIMATION_MS = 700
/** The highest quality that has a card. */
const TOP_CARD = 5

/** The box from which the rewards pop, one for each tap. */
export class BoxOpenBox extends MyFuiComponent {
  private ldrCard!: FuiLoader
  private labRemainCount!: FuiObject
  private comBox!: FuiComponent
  private cards: readonly ItemInfo[] = []
  /**
   * Index of the card to pop, and so also the number already shown.
   */
  private next = 0
  private isAnimating = false
  private onEmpty: (() => void) | undefined = undefined

  setData(cards: readonly ItemInfo[], onEmpty: () => void): void {
    this.cards = cards
    this.onEmpty = onEmpty
    this.next = 0
    this.showRemaining()
    this.getTransition('t0').play()
  }

  popupCard(): void {
    const item = this.cards[this.next]
    // Drops taps during an animation and after the last card.
    if (this.isAnimating || !item) return
    this.isAnimating = true
    // Quality 0 becomes 1, and 7 becomes 5. The url has to be set before the item, because it
    // loads the component that receives it.
    this.ldrCard.url = FuiPackage.itemUrl(UIDefine.Box, `卡牌等级${Math.min(item.itemTypeData.quality || 1, TOP_CARD)}`)
    ;(this.ldrCard.component as BonusCard).setItem(item)
    this.getTransition(this.next === 0 ? 't1' : 't2').play()
    SoundMgr.instance.playEffect(SoundEnum.Box_Reward)
    this.scheduleOnce(() => this.onCardShown(), CARD_ANIMATION_MS)
  }

  private onCardShown(): void {
    // Advances only now, so the count on the box drops after the card has appeared.
    this.next++
    this.isAnimating = false
    this.showRemaining()
    if (this.next === this.cards.length) this.onEmpty?.()
  }

  private showRemaining(): void {
    const left = this.cards.length - this.next
    this.labRemainCount.text = left
    // With three cards, `left` runs 3, 2, 1, 0, and the page changes at 1.
    selectPage(this.comBox, 'card', left <= 1)
  }
}
