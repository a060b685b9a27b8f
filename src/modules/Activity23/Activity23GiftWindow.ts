/*
 * Lets the player choose a number of key packs and pay for them. The slider and both buttons meet
 * in choose, which stores the count; updateData then clamps it and redraws the price, the contents
 * and the slider. Two limits apply: buyable is how many packs may still be bought, and maxCount
 * also takes the player's emoney into account. A change of emoney redraws the window as well, so
 * the limits follow the balance.
 */
import { ActivityId, MoneyName, MultiplePayId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { activityArgs } from '#models/activity/activityStates'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { payOrOfferMore } from '#models/wallet'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { MultiplePayConfig } from '#tables/readers/MultiplePayConfig'
import { showReward } from '#widgets/features/items/cells'
import { fillList } from '#widgets/features/offers/fillList'

/** Buys packs of keys: no more than can still be used, and than the player can pay. */
export class Activity23GiftWindow extends MyModuleWindow {
  override _autoSize = false
  private slCount!: FuiSlider
  private btnSub!: FuiObject
  private btnAdd!: FuiObject
  private txtMoneyCount!: FuiObject
  private txtBuyCount!: FuiObject
  private txtTitle!: FuiTextField
  private lstItem!: FuiList
  private count = 1

  protected override initView(): void {
    super.initView()
    // A value that rounds to 0 becomes 1. The cap is needed because the slider reaches to 2 even
    // when just one pack can be bought.
    this.slCount.on(FuiEvents.STATUS_CHANGED, () => this.choose(Math.min(Math.round(this.slCount.value) || 1, this.buyable)))
  }

  override onStartUp(): void {
    this.count = 1
    this.updateData()
  }

  $USER_DATA_UPDATE({ data }: { data: object }): void {
    if ('emoney' in data) this.updateData()
  }

  private get price(): number {
    return MultiplePayConfig.inst.getTypeData(MultiplePayId.dollKeys)?.emoney ?? 0
  }

  private get buyable(): number {
    return MVCMgr.activityProxy.getActivity23CanBuyCount()
  }

  private get maxCount(): number {
    // With 250 emoney and a price of 60, four packs are affordable; if buyable is 3, the result is
    // 3.
    return Math.min(Math.floor(GlobalValue.userInfo.emoney / this.price), this.buyable)
  }

  /** One pack is always offered, even when the player can't pay for it. */
  private updateData(): void {
    // A count of 5 falls to 3 when maxCount is 3. When maxCount is 0 because of the price, 1
    // remains; when buyable is 0, the count is 0 and onOK refuses it.
    const count = Math.min(Math.max(1, Math.min(this.count, this.maxCount)), this.buyable)
    // The multiplied amounts are written into the items themselves, so the list has to be built
    // anew on each update.
    const contents = RewardUtil.analysisBonus(activityArgs(ActivityId.NestingDolls).gift).map((item) => Object.assign(item, { amount: item.amount * count }))
    this.count = count
    // A slider needs two different ends.
    this.slCount.min = 1
    this.slCount.max = Math.max(2, this.buyable)
    this.slCount.value = Math.max(1, count)
    // Enabled while at least one pack is affordable; otherwise the count can't be changed.
    for (const control of [this.slCount, this.btnSub, this.btnAdd]) control.enabled = this.maxCount > 0
    this.txtMoneyCount.text = count * this.price
    this.txtBuyCount.text = count
    fillList<ItemInfo, FuiComponent>(this.lstItem, 'Activity23/GiftItemBox', contents, (cell, item) => {
      showReward(cell, 'comItem', item)
      cell.getChild('txtName').text = item.name
    })
    // The title takes the name of the first item and the amount of the second, already multiplied
    // by the count. The order of the gift in the table therefore matters.
    const [first, second] = contents
    this.txtTitle
      .setVar('item', first?.name ?? '')
      .setVar('star', second?.amount ?? 0)
      .flushVars()
  }

  private choose(count: number): void {
    // A count out of range gets the message but is still stored, because updateData brings it back
    // into range at once.
    if (count < 1 || count > this.maxCount) this.showLimit()
    this.count = count
    this.updateData()
  }

  private showLimit(): void {
    Toasts.show(`你当前的${MoneyName.emoney}最多能购买${this.maxCount}份`)
  }

  @Click('btnSub')
  onSub(): void {
    this.choose(this.count - 1)
  }

  @Click('btnAdd')
  onAdd(): void {
    this.choose(this.count + 1)
  }

  @Click('btnOK')
  onOK(): void {
    if (this.count < 1) this.showLimit()
    else payOrOfferMore('emoney', this.count * this.price, () => this.guarded('buy', () => this.buy()))
  }

  private async buy(): Promise<void> {
    // Taken before the wait, so that a late reply doesn't close a window that was opened anew in
    // the meantime. A refused purchase leaves the window open.
    const isSameOpening = this.rememberOpening()
    const request = PlayerHandler.instance.multiplePay({ id: MultiplePayId.dollKeys, amount: this.count })
    if ((await isAccepted(request)) && isSameOpening()) this.dispose()
  }

  @Click('btnCancel')
  onCancel(): void {
    this.hide()
  }
}
