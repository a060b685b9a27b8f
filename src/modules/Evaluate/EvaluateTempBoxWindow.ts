/*
 * Offers to open the stored box on the spot, paid with tickets or, where they fall short, with
 * money. The start shows the box and its cost, and a tap on the unlock button leads through
 * confirmPayment to the request. The window hides itself when a bonus with a stored box id
 * arrives. The costs are worked out again at the tap, so what was drawn at the start is not relied
 * on.
 */
import { BoxScreen, MoneyName } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { openingCosts } from '#models/openingCosts'
import { canAfford, isStillPaying, offerMore } from '#models/wallet'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { BoxBonus } from '#session/handlers/BoxHandler'
import { BoxHandler } from '#session/handlers/BoxHandler'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The box that waits. */
const waitingBox = () => ({ id: GlobalValue.userInfo.storeBoxID ?? 0, time: 0 })

/** Offers to open at once a box that has found no free slot. */
export class EvaluateTempBoxWindow extends MyModuleWindow {
  override _autoSize = false
  private uiCom!: FuiComponent
  private txtBonusMoney!: FuiTextField
  private btnUnlock!: FuiButton

  override onStartUp(): void {
    const row = BoxConfig.inst.getTypeData(GlobalValue.userInfo.storeBoxID)
    this.btnUnlock.enabled = row !== null
    if (!row) return
    // Types count from 1 and pages from 0, so boxType 1 selects page 0.
    selectPageIfThere(this.uiCom, 'type', row.boxType - 1)
    selectPageIfThere(this.uiCom, 'subType', row.subType)
    this.txtBonusMoney.text = row.moneyNumRange.join('-')
    const { owned, needed, price } = openingCosts(waitingBox())
    // With 2 tickets owned and 5 needed the title reads 5 and titleColor marks the shortage. With
    // none owned it is the price.
    this.btnUnlock.title = String(owned > 0 ? needed : price)
    selectPage(this.btnUnlock, 'ticket', owned > 0)
    selectPage(this.btnUnlock, 'titleColor', owned > 0 && owned < needed)
  }

  /** After a success the button stays off until the rewards come. */
  @Click('btnUnlock')
  async unlockBox(): Promise<void> {
    this.btnUnlock.enabled = false
    // The request is sent only after confirmPayment has answered true, because && skips it
    // otherwise.
    const isOpened = (await this.confirmPayment()) && (await isAccepted(BoxHandler.instance.openTempBox()))
    // The window may have been disposed of during the waits, and its button must not be touched
    // then.
    if (!isOpened && !this.isDisposed) this.btnUnlock.enabled = true
  }

  private async confirmPayment(): Promise<boolean> {
    if (isStillPaying()) return false
    const { owned, price } = openingCosts(waitingBox())
    if (!canAfford('smoney', price)) {
      if (owned > 0) Toasts.show(`秒开券和${MoneyName.smoney}不足，无法打开`)
      else offerMore('smoney')
      return false
    }
    // The question is only for a mix of tickets and money. Without tickets the button has already
    // shown the price.
    if (owned === 0 || price === 0) return true
    const question = `秒开券不足\n是否补充花费${price}${MoneyName.smoney}立即开启宝箱`
    return new Promise((answer) =>
      askSure(
        question,
        () => answer(true),
        () => answer(false),
      ),
    )
  }

  @Click('btnClose')
  onClose(): void {
    this.hide()
  }

  $BOX_BONUS(bonus: BoxBonus): void {
    // An id of 0 would pass, as only undefined and null are turned away.
    if (bonus.storeBoxID === undefined || bonus.storeBoxID === null) return
    ModuleMgr.openModule(UIDefine.Box, true, { type: BoxScreen.REWARDS, boxBonusInfo: bonus })
    this.hide()
  }
}
