/*
 * Draws one row of the list of gifts and packs. The presence of a price decides whether it fills
 * the button to buy with the cost or shows the level that a gift takes.
 */
import { Click } from '#framework/module/bindings'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Pack } from '#widgets/features/activity/packs'
import { showReward } from '#widgets/features/items/cells'
import { fillList } from '#widgets/features/offers/fillList'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface GiftOrPack extends Task {
  /** The role level that it takes. */
  level?: number
  /** In tenths of the full price. */
  zk?: number
  /** Only for packs that are sold: `claim` buys them. */
  price?: Required<Omit<Pack, 'bonus'>>
}

const FULL_PRICE = 10
/**
 * The order matches the pages of the controller "currency": a pack for emoney selects page 2.
 */
const CURRENCIES = ['money', 'smoney', 'emoney']

export class Activity25RewardItem extends TaskRow {
  static readonly packageNames = { bonusList: 'lstReward', state: 'get' }
  /** "get" only tells whether it was taken. */
  protected override readonly statePages = { unreached: 0, claimable: 0, claimed: 1 }
  private btnBuy!: FuiObject
  private txtLevel!: FuiObject
  private shown: GiftOrPack | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.bonusList!.scrollItemToViewOnClick = false
  }

  override show(entry: GiftOrPack): void {
    // Must be set before super.show(), as showRewards() reads the discount from it.
    this.shown = entry
    super.show(entry)
    const { level, price, state } = entry
    selectPage(this, 'buy', !!price)
    selectPage(this, 'buyed', state === 'claimed')
    selectPageIfThere(this, 'due', state === 'claimable')
    if (price) {
      this.btnBuy.text = price.costValue
      selectPageIfThere(this, 'currency', CURRENCIES.indexOf(price.costType))
    } else this.txtLevel.text = level
    // A pack is never claimable, so only its button to buy works, until the pack is bought.
    this.btnGet.enabled = state === 'claimable'
    this.btnBuy.enabled = state !== 'claimed'
  }

  protected override showRewards(rewards: readonly ItemInfo[]): void {
    // Without a discount 10 tenths are used, which is the full price.
    const { zk = FULL_PRICE } = this.shown!
    fillList<ItemInfo, FuiComponent>(this.bonusList!, 'Activity25/ItemBox', rewards, (row, item) => {
      const cell = showReward(row, 'itemContainer', item)
      cell.setZhe(zk)
      cell.setForever(item.foreverLight)
      row.getChild('nameTxt').text = item.itemTypeData.name ?? ''
    })
  }

  /**
   * For a pack claim() opens the question and doesn't buy at once. Before the first show() nothing
   * happens.
   */
  @Click('btnBuy')
  onBuy(): void {
    this.shown?.claim()
  }
}
