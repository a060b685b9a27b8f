import { ActivityId, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import type { RebateRecord } from '#widgets/features/offers/rebate'
import { rebateOf } from '#widgets/features/offers/rebate'

/** Shows what the player has paid in the present phase, and how much he gets back for it. */
export class Activity24Window extends ActivityPage<RebateRecord, { phase: number }> {
  private txtMonth!: FuiObject
  private txtDate!: FuiObject
  private txtRmb!: FuiObject
  private txtEmoney!: FuiObject

  protected refresh(): void {
    const end = new Date(this.typeData.endTimeMs)
    const paid = this.record.moneys?.[this.args.phase] ?? 0
    this.txtMonth.text = end.getMonth() + 1
    this.txtDate.text = end.getDate()
    // The font draws the letters as the words around the sum.
    this.txtRmb.text = `C${paid}Y`
    this.txtEmoney.text = rebateOf(paid)
  }

  @Click('btnPay')
  onPay(): void {
    // A payment after the end brings nothing of what the page promises.
    if (!this.showIfExpired()) ModuleMgr.openModule(UIDefine.Store, true, { gotoPage: StorePage.EMoney })
  }

  @Click('btnFirst')
  onFirst(): void {
    if (MVCMgr.activityProxy.getFirstChargeState().finish) Toasts.show('首充奖励已领取')
    else ActivityMgr.openActivity(ActivityId.FirstCharge)
  }
}
