/*
 * Shows one offer of the stock and takes the player through buying it. `setData` fills the cell
 * and keeps the offer for the next tap. A tap on a free offer buys at once, while a priced one
 * goes through a dialog and then a second check of stock and balance. The cell doesn't mark itself
 * as sold; that shows when it is given new data.
 */
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ItemInfo } from '#models/vo/ItemInfo'
import type { Money } from '#models/wallet'
import { canAfford, offerMore } from '#models/wallet'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ShopBFHandler } from '#session/handlers/ShopBFHandler'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { itemBoxIn } from '#widgets/features/items/cells'
import type { Goods } from '#widgets/features/shop/binfen/stock'
import { discounted, isSameOffer, itemOf, stock } from '#widgets/features/shop/binfen/stock'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/** Of several prices, the one in the first of these currencies is shown. With the pages of the controller "moneyType". */
const CURRENCIES: readonly [Money, page: number][] = [
  ['money', 0],
  ['emoney', 2],
  ['smoney', 1],
]
const TIPS_DELAY_MS = 500
/** In tenths. It gets no discount mark. */
const FULL_PRICE = 10

/**
 * A price of 0 counts as absent. Prices in `smoney` and `emoney` give `emoney` with page 2;
 * without any price it falls back to `money`.
 */
const currencyOf = ({ data }: Goods) => CURRENCIES.find(([one]) => data.price[one]) ?? CURRENCIES[0]

/** A place of the stock. A tap buys what it offers. */
export class StoreBinfenItem extends MyFuiComponent {
  private txtName!: FuiObject
  private txtPrice1!: FuiObject
  private txtPrice2!: FuiObject
  private cell!: ItemBox
  private finger: FingerTip | undefined = undefined
  private goods?: Goods = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.cell = itemBoxIn(this.getChild('box'))
  }

  /**
   * The list reuses its cells, so every state is set anew, including those that the previous offer
   * had switched on.
   */
  setData(goods: Goods): void {
    const { pos, data, rate, isOpen } = goods
    const [currency, page] = currencyOf(goods)
    this.goods = goods
    this.name = `stock${pos}`
    this.showItem(goods)
    this.txtPrice1.text = discounted(data.price[currency], goods)
    this.txtPrice2.text = data.price[currency]
    selectPage(this, 'moneyType', page)
    selectPage(this, 'free', rate === 0)
    selectPage(this, 'buyed', !isOpen)
    const isGift = isOpen && rate === 0
    // The finger is made for the first free offer and afterwards only hidden or shown.
    if (isGift) this.finger ??= FingerTip.on(this)
    if (this.finger) this.finger.visible = isGift
  }

  private showItem(goods: Goods): void {
    const { cell } = this
    const itemTypeData = itemOf(goods)
    const { id, name, quality = 0 } = itemTypeData
    this.txtName.text = name
    selectPage(this, 'quality', quality)
    cell.initView(Object.assign(new ItemInfo(), { id, itemTypeData, name, amount: goods.data.amount, qualityLight: quality }))
    cell.setShowExp(false)
    cell.setShowTypeCom(false)
    cell.setShowTips(true, TIPS_DELAY_MS)
    // A rate of 85 becomes 8.5 tenths. A free offer has rate 0, which turns into the full price
    // and so gets no discount mark.
    cell.setZhe(goods.rate / 10 || FULL_PRICE)
    cell.setShowQualityLight(goods.isOpen)
  }

  @Click()
  onTap(): void {
    const { goods } = this
    if (!goods) return
    // Sold offers come first, since a free one that was taken still has rate 0.
    if (!goods.isOpen) Toasts.show('已购买，快去看看其他好东西吧~')
    else if (goods.rate === 0) this.buy(goods)
    else this.ask(goods)
  }

  private ask(goods: Goods): void {
    const { data, itemID } = goods
    const { id, name, desc } = itemOf(goods)
    const [currency] = currencyOf(goods)
    const answered = new CallBackVo((button: AlertBtnType) => {
      CMD.instance.operlog(button === AlertBtnType.SURE ? LogId.Log_3442 : LogId.Log_3443)
      // Goes on with the offer the dialog showed; `this.goods` may be another one by now.
      if (button === AlertBtnType.SURE) this.confirm(goods)
    })
    const price = discounted(data.price[currency], goods)
    GameTextTipsMgr.getInstance().createBuyItemWindow(price, currency, id, name, itemID ? desc : data.desc, data.amount, answered)
  }

  /** Checks the offer again, because the stock may have been renewed while the dialog was open. */
  private confirm(goods: Goods): void {
    const prices = Object.entries(goods.data.price) as [Money, number][]
    // Checks every currency of the price after the discount, not only the one shown.
    const unaffordable = prices.find(([currency, price]) => !canAfford(currency, discounted(price, goods)))
    // A vanished offer is reported before a lack of money, so nobody is sent to top up for goods
    // that are gone.
    if (!stock().some((offer) => isSameOffer(goods, offer))) Toasts.show('购买失败，商品列表刷新了哦~')
    else if (unaffordable) offerMore(unaffordable[0])
    else this.buy(goods)
  }

  private buy({ data, pos }: Goods): void {
    // The key joins goods and place, as in "buy 12 at 3", which keeps purchases of different
    // offers apart.
    void this.guarded(`buy ${data.shopID} at ${pos}`, () => isAccepted(ShopBFHandler.instance.buy(data.shopID, pos)))
  }
}
