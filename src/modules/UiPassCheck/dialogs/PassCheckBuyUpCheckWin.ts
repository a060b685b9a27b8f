/*
 * Offers two shop products that differ in their product ID and log entry. initView writes the
 * prices once from the shop table, while setData reads the season's value and the rewards again at
 * each opening. Both buttons end in order, which closes the dialog and hands the ID to
 * RmbPurchase.
 */
import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { fillWithRewards } from '#modules/UiPassCheck/dialogs/PassCheckBonusItem'
import { PassDialog } from '#modules/UiPassCheck/dialogs/PassDialog'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { mergedRewardsOf } from '#widgets/features/pass/passRewards'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'
import { selectPage } from '#widgets/selectPage'

const ADVANCED_PASS = 10
const WITH_EXPERIENCE = 12

/** Sells the advanced pass for real money, in two editions. */
export class PassCheckBuyUpCheckWin extends PassDialog {
  override adaptScreen = true
  protected override readonly closeLog = LogId.Log_3609
  private uiCom!: FuiComponent
  private labelTitle!: FuiObject
  private rewardList!: FuiList
  private btnBuy!: FuiButton
  private btnBuyExp!: FuiButton
  private readonly purchase = new RmbPurchase(this)

  protected override initView(): void {
    super.initView()
    // The default of 0 covers a product without a discount, whose label is then hidden.
    const { price, discount = 0 } = ShopRMBConfig.inst.getTypeData(ADVANCED_PASS) ?? {}
    this.rewardList.setVirtual()
    this.btnBuy.title = `￥${price}`
    this.btnBuyExp.title = `￥${ShopRMBConfig.inst.getTypeData(WITH_EXPERIENCE)?.price}`
    const label = this.btnBuy.getChild('labelDiscount')
    // The table holds the discount in hundredths: 850 is shown as 8.5.
    label.text = discount / 100
    label.visible = discount > 0
  }

  setData(): void {
    const model = PassCheckModel.inst
    this.labelTitle.text = `￥${model.season?.advTotalValue}`
    fillWithRewards(
      this.rewardList,
      mergedRewardsOf(model.getUpLevelTdList()).sort((a, b) => a.order - b.order || a.id - b.id),
    )
    // The dialog is kept between openings, so the list would otherwise start where the player last
    // left it.
    this.rewardList.scrollToView(0)
    selectPage(this.uiCom, 'fullLevelC', model.pass.level >= model.maxLevel)
    this.uiCom.getTransition('t0').play()
  }

  @Click('btnClose')
  onClose(): void {
    // Takes the path of the frame's own close button, so that closeLog is written here too.
    this.onFrameClose()
  }

  @Click('btnBuy')
  onBuy(): void {
    this.order(ADVANCED_PASS, LogId.Log_3608)
  }

  @Click('btnBuyExp')
  onBuyWithExperience(): void {
    this.order(WITH_EXPERIENCE, LogId.Log_3633)
  }

  private order(productID: number, logId: LogId): void {
    CMD.instance.operlog(logId)
    // The dialog goes before the order is placed and doesn't wait for its result.
    this.hideNow()
    this.purchase.order(productID)
  }
}
