import type { MoneyType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { showGiftIcon } from '#widgets/features/social/giftIcon'
import { CurrencyIcon } from '#widgets/money/CurrencyIcon'
import { selectPage } from '#widgets/selectPage'

/** The icons are drawn for larger places. */
const ICON_SCALE = 124 / 168

export class GiftListItem extends MyComponent(UIButton) {
  private iconContainer!: FuiComponent
  private currencyIconBox!: FuiComponent
  private txtRichVal!: FuiTextField
  private txtNum!: FuiTextField
  private costNum!: FuiTextField

  declare private currency: CurrencyIcon

  override onConstruct(): void {
    super.onConstruct()
    this.currency = CurrencyIcon.create(this.currencyIconBox)
  }

  /** How many of them are in the bag. */
  get hasNum(): number {
    return MVCMgr.itemProxy.getCanItemTotalAmount(this.data.itemID)
  }

  setData(gift: GiftTypeData): void {
    this.data = gift
    const { hasNum } = this
    this.title = gift.name
    this.txtRichVal.text = gift.heroism
    this.currency.moneyType = gift.costType as MoneyType
    showGiftIcon(this.iconContainer, gift.giftID, ICON_SCALE)
    selectPage(this, 'owned', hasNum > 0)
    // The font draws the letter as a word.
    this.txtNum.text = `B${hasNum}`
    this.costNum.text = gift.costValue
  }
}
