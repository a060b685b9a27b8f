/*
 * Adds two things to the base bag window: a tip with the drop odds, open while its button is held,
 * and prices that take a ticket count. showBag stores the odds text of the main row and the touch
 * handlers read it later, so the tip follows the bag that was shown last.
 */
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { BaseGiftBagWindow } from '#modules/BuyGiftBag/BaseGiftBagWindow'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { CommTextTipsWindow } from '#widgets/dialogs/CommTextTipsWindow'
import { showPrice } from '#widgets/features/shop/showPrice'
import type { PriceCom } from '#widgets/money/PriceCom'

const TIP_SHIFT = 20

/** A bag whose odds can be read, and that can be paid with tickets. */
export abstract class OddsGiftBagWindow extends BaseGiftBagWindow {
  private btnShowRate!: FuiButton
  private odds = ''
  private tip: CommTextTipsWindow | null = null

  protected override initEvent(): void {
    this.btnShowRate.on(FuiEvents.TOUCH_BEGIN, this.onShowRate, this)
    this.btnShowRate.on(FuiEvents.ROLL_OUT, this.onHideRate, this)
  }

  protected override showBag(mainRow: ShopTypeData): void {
    super.showBag(mainRow)
    this.odds = mainRow.dropDesc
  }

  protected showOption(button: FuiButton, option: ShopTypeData, tickets: number): void {
    const price = button.getChild<PriceCom>('priceCom')
    const { disItemID } = option
    showPrice(price, option)
    // Without a ticket item the quantity is set to 0 rather than left from an earlier call.
    if (disItemID) price.setQuanCount(disItemID, tickets)
    else price.setQuan(0)
  }

  private onShowRate(): void {
    const { x, y } = this.btnShowRate.localToGlobal()
    // Disposes a tip that is still open, because a second touch would overwrite the sole reference
    // to it.
    this.onHideRate()
    this.tip = GameTextTipsMgr.getInstance().createCommTextTipsWindow('掉落概率公示', Tagged.of(this.odds))
    // Places the tip above the button: with the button at y 300 and a tip 120 high, it goes to y
    // 180.
    this.tip.setPosition(x + TIP_SHIFT, y - this.tip.contentPane!.height)
  }

  private onHideRate(): void {
    this.tip?.dispose()
    this.tip = null
  }

  /**
   * The tip comes from the manager and isn't a child of this window, so hiding has to dispose of
   * it.
   */
  override onHide(): void {
    this.onHideRate()
    super.onHide()
  }
}
