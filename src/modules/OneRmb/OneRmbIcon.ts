/*
 * Shows or hides an icon as the offer of one product comes and goes. Activity callbacks and
 * notifications all end in updateAct, which works the visibility out afresh from the activity's
 * data and the shop's table.
 */
import { RedDotType } from '#common/define/Enums'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { ONE_YUAN_PRODUCT } from '#modules/OneRmb/OneRmbWindow'
import { ACTIVITY_OPEN } from '#tables/readers/ActivityConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

/** The icon is shown while the pack can be bought. */
export class OneRmbIcon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    return [this.activityId]
  }

  override listNotificationInterests(): string[] {
    // Added to the base class's notes, so that a change in the purchase limits also reaches
    // updateAct.
    return [...super.listNotificationInterests(), 'USER_DATA_rmbShopLimit']
  }

  override handleNotification(): void {
    this.updateAct()
  }

  override onSetEmptyActivityInfo(): void {
    this.updateAct()
  }

  override onSetUserActivityInfo(): void {
    this.updateAct()
  }

  updateAct(): void {
    const { IsOpen, isExpired } = this.typeData
    // The icon is hidden and not removed, so a later update can show it again.
    this.visible = IsOpen === ACTIVITY_OPEN && !isExpired && ShopRMBConfig.inst.canBuyLimitItem(ONE_YUAN_PRODUCT)
  }

  override onIconClick(): void {
    super.onIconClick()
    this.redDotType(RedDotType.NONE)
  }
}
