import { FlowViewInMode, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Click } from '#framework/module/bindings'
import type { EmoneyBtn } from '#modules/Store/unopened/panel/EmoneyBtn'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RewardCard } from '#tables/readers/MonthCardConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { RechargePage } from '#widgets/features/shop/recharge/RechargePage'
import type { Payment } from '#widgets/features/shop/StoreDefine'
import { FlowView } from '#widgets/frames/FlowView'

/** Product ids by the names of their buttons. */
const PRODUCTS = { emoney6: 3, emoney18: 4, emoney30: 5, emoney98: 6, emoney328: 7, emoney648: 8 }
/** The button's font draws this letter as the text for a card that the player has. */
const OWNED = 'q'

/** Six fixed packs for real money, and the season card. */
export class UiEMoneyPanel extends RechargePage {
  private flowCom!: FuiComponent
  private isFilled = false
  private readonly stopListening = listenOnStoreBus({
    [MainNotes.USER_DATA_UPDATE]: () => this.updateUserData(),
    [MainNotes.PAY_SUCC]: (payment: Payment) => this.onPaySucc(payment),
  })

  override onConstruct(): void {
    super.onConstruct()
    for (const [name, id] of Object.entries(PRODUCTS)) {
      const button = this.getChild<EmoneyBtn>(name)
      const product = ShopRMBConfig.inst.getTypeData(id)
      if (product) button.setData(product)
      button.onClick(() => this.purchase.buy(id))
    }
  }

  initView(): void {
    this.updateUserData()
    if (this.isFilled) return
    this.isFilled = true
    this.setSeasonCard()
    for (const { itemBaseBox } of this.lstMonthReward.children as readonly ItemBox[]) {
      itemBaseBox.numTxt.fontSize = 30
      itemBaseBox.numTxt.y -= 8
    }
    FlowView.create(this.flowCom).setFlowViewData(this.card.flow, FlowViewInMode.decorate, RoleType.HUMAN)
  }

  protected updateSeasonBtn(): void {
    this.emoneyMouth.title = this.hasSeasonCard() ? OWNED : this.cardPrice
  }

  /** Unlike on the tab, a tap that only opens the owned card counts for the cool-down, too. */
  @Click('emoneyMouth')
  onSeasonCard(): void {
    if (!this.purchase.acceptTap()) return
    if (this.hasSeasonCard()) this.openCards()
    else this.purchase.order(RewardCard.Season)
  }

  override dispose(): void {
    this.stopListening()
    super.dispose()
  }
}
