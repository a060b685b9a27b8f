/*
 * Lets the player choose a number of star coin bags by slider or buttons and buys them. The
 * slider's value is the one record of the count; choose sets it and redraws amounts, price and
 * buttons from it. Every way of changing the count is held against what the player's money allows.
 * The window must set close before a button can use it, and call setGiftBag at each opening.
 */
import { LogId, MoneyName } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { offerMore } from '#models/wallet'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { TreasureHandler } from '#session/handlers/TreasureHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { TreasureShopTypeData } from '#tables/readers/TreasureShopConfig'
import { TreasureShopConfig } from '#tables/readers/TreasureShopConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { itemBoxIn } from '#widgets/features/items/cells'

const BAG_ROW = 1

/** The content of the window that sells bags with star coins. The slider's range is the package's. */
export class StarBag extends MyFuiComponent {
  /** Set by the window. */
  declare close: (hasBought: boolean) => void
  /** Where the slider goes if the player can't pay for a single bag. */
  fewest = 1

  private slCount!: FuiSlider
  private btnSub!: FuiButton
  private btnAdd!: FuiButton
  private txtTitle!: FuiTextField
  private txtBuyCount!: FuiObject
  private txtMoneyCount!: FuiObject
  private lstItem!: FuiList
  /**
   * In the order of rewards, because updateData matches the two by index.
   */
  private cells!: ItemBox[]
  /**
   * Stands above rewards and price, whose initial values are read from it.
   */
  private readonly bag = TreasureShopConfig.inst.getTypeData(BAG_ROW) as TreasureShopTypeData
  /** The second one are the star coins. */
  private readonly rewards = RewardUtil.analysisBonus(this.bag.bonus) ?? []
  private readonly price = this.bag.price.emoney ?? 0
  /** Changes with each opening of the window. */
  private opening = {}

  override onConstruct(): void {
    super.onConstruct()
    this.lstItem.removeChildren(0, -1, true)
    this.cells = this.rewards.map((reward) => this.addCell(reward))
    this.slCount.wholeNumbers = true
    this.slCount.on(FuiEvents.STATUS_CHANGED, this.onSlide, this)
  }

  private addCell(reward: ItemInfo): ItemBox {
    const row = this.lstItem.addFromPool(FuiPackage.itemUrl(this.packageItem!.owner.name, 'TreasureItemBox')) as FuiComponent
    const cell = itemBoxIn(row.getChild('comItem'))
    row.getChild('txtName').text = reward.name || reward.itemTypeData.name
    cell.initView(reward)
    return cell
  }

  private get count(): number {
    return this.slCount.value
  }

  private get affordable(): number {
    // Whole bags: 250 at a price of 60 pay for 4.
    return Math.floor(GlobalValue.userInfo.emoney / this.price)
  }

  /** Chooses as many bags as the player can pay for, but at least one. */
  setGiftBag(count = 1): void {
    // A new object equals no earlier one, so a purchase still under way can tell that its opening
    // is over.
    this.opening = {}
    // Asking for 5 with money for 3 gives 3. With money for none it gives 1, which onOK then
    // refuses.
    this.choose(Math.max(1, Math.min(count, this.affordable)))
  }

  private choose(count: number): void {
    this.slCount.value = count
    this.updateData()
  }

  private updateData(): void {
    const { count, rewards, slCount } = this
    this.txtMoneyCount.text = count * this.price
    this.txtBuyCount.text = count
    for (const [index, cell] of this.cells.entries()) cell.setNum(rewards[index].amount * count)
    this.txtTitle.setVar('item', this.bag.name).setVar('day', count)
    // The title names the star coins, so the bag's bonus must hold at least two rewards.
    this.txtTitle.setVar('star', rewards[1].amount * count).flushVars()
    // Stays enabled at the limit of the player's money, so that a further tap can tell him that
    // limit.
    this.btnAdd.enabled = count < slCount.max && this.affordable > 0
    this.btnSub.enabled = count > slCount.min
  }

  private showLimit(): void {
    Toasts.show(`你当前的${MoneyName.emoney}最多能购买${this.affordable}份`)
  }

  @Click('btnSub')
  onSub(): void {
    if (this.count > this.slCount.min) this.choose(this.count - 1)
  }

  @Click('btnAdd')
  onAdd(): void {
    // At the slider's end a tap does nothing; short of it, a tap beyond the player's money shows
    // the limit instead.
    if (this.count >= this.slCount.max) return
    if (this.count < this.affordable) this.choose(this.count + 1)
    else this.showLimit()
  }

  private onSlide(): void {
    if (this.count <= this.affordable) {
      this.updateData()
      return
    }
    this.showLimit()
    // A moment later, because the slider is still sending its own event.
    this.scheduleOnce(() => this.choose(Math.max(this.affordable, this.fewest)))
  }

  @Click('btnOK')
  async onOK(): Promise<void> {
    CMD.instance.operlog(LogId.Log_3435)
    // The slider's range may begin at 0, so an empty order is caught here as well.
    if (this.count === 0 || this.count > this.affordable) {
      offerMore('emoney')
      return
    }
    // Both are taken before the wait, during which the slider can move and the window can open
    // anew.
    const { count, opening } = this
    const reply = await this.guarded('buy', () => TreasureHandler.instance.buy(BAG_ROW, count))
    // The window stays as it is after a missing reply or an error code, and a late success doesn't
    // close a later opening.
    if (reply && !reply.code && !this.isDisposed && opening === this.opening) this.close(true)
  }

  @Click('btnCancel')
  @Click('btnClose')
  onCancel(): void {
    CMD.instance.operlog(LogId.Log_3436)
    this.close(false)
  }
}
