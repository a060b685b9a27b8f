import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { payOrOfferMore } from '#models/wallet'
import { fillWithRewards } from '#modules/UiPassCheck/dialogs/PassCheckBonusItem'
import { PassDialog } from '#modules/UiPassCheck/dialogs/PassDialog'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import { PassCheckHandler } from '#session/handlers/PassCheckHandler'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import { AmountStepper } from '#widgets/features/AmountStepper'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { mergedRewardsOf } from '#widgets/features/pass/passRewards'
import { selectPage } from '#widgets/selectPage'

const MIN_CELLS = 21
/** The page of "rewardPosC" in which the rewards fill the whole grid. */
const FULL_GRID = 2

/** Sells levels, and shows their rewards. */
export class PassCheckBuyLevelWin extends PassDialog {
  protected override frameOptions = { showClose: true }
  protected override readonly closeLog = LogId.Log_3621
  private rewardList!: FuiList
  private levelSlider!: FuiSlider
  private btnAdd!: FuiButton
  private btnSub!: FuiButton
  private btnBuy!: FuiButton
  private stepper!: AmountStepper
  private level = 1

  protected override initView(): void {
    super.initView()
    this.rewardList.setVirtual()
    const parts = { minus: this.btnSub, plus: this.btnAdd, slider: this.levelSlider, number: this.getComponent('txtBuyLevel') }
    this.stepper = new AmountStepper(parts, (count) => this.showPrice(this.level + count))
  }

  /** A level costs the same in all seasons. */
  private get price(): number {
    return (PassCheckSeasonConfig.inst.getTypeData(1, false)?.costValue ?? 0) * this.stepper.amount
  }

  /** At first, as many levels are selected as lead to the next multiple of ten. */
  setData(): void {
    const { pass, maxLevel } = PassCheckModel.inst
    this.level = pass.level || 1
    this.stepper.setLimit(maxLevel - this.level, 10 - (this.level % 10))
  }

  /** The selected level stays the same if the pass has risen meanwhile. That happens, because buying the currency is a task of the pass. */
  updateLevel(): void {
    const { pass, maxLevel } = PassCheckModel.inst
    if (!this.isShowing || pass.level === this.level) return
    const target = this.level + this.stepper.amount
    this.level = pass.level
    if (pass.level >= maxLevel) this.hideNow()
    else this.stepper.setLimit(maxLevel - pass.level, target - pass.level)
  }

  private showPrice(target: number): void {
    const levels = PassCheckModel.inst.getLevelTdList().filter(({ level }) => level > this.level && level <= target)
    const rewards = mergedRewardsOf(levels).sort((a, b) => b.itemTypeData.quality - a.itemTypeData.quality || b.id - a.id)
    for (const name of ['txtUpLevel', 'txtLevel']) this.getComponent(name).text = target
    this.getComponent('txtRewardNum').text = rewards.length
    selectPage(this.contentPane, 'rewardPosC', FULL_GRID)
    fillWithRewards(this.rewardList, rewards, MIN_CELLS)
    this.btnBuy.text = this.price
  }

  @Click('btnBuy')
  onBuy(): void {
    CMD.instance.operlog(LogId.Log_3620)
    payOrOfferMore('emoney', this.price, () => {
      PassCheckHandler.instance.cmdBuyLevel(this.level, this.level + this.stepper.amount)
      this.hideNow()
    })
  }
}
