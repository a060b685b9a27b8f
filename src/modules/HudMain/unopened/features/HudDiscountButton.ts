import { ActivityModuleType, RedDotType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { HudRedButton } from '#modules/HudMain/child/HudRedButton'

/** `onlineGift` of the input cache. */
const GIFT_CLAIMABLE = 1
const GIFT_SEEN = 2

/** The button of the discount centre, with a dot for its offers. It never shows a title, because the picture already contains it. */
export class HudDiscountButton extends HudRedButton {
  onDataUpdate(): void {
    this.updateDot()
  }

  updateDot(): boolean {
    const shown = hasTip()
    this.redDot.type = shown ? RedDotType.EXCLAM : RedDotType.NONE
    return shown
  }

  hideDot(): void {
    this.redDot.type = RedDotType.NONE
    MVCMgr.inputCacheProxy.onlineGift = GIFT_SEEN
  }

  override onFrame(): void {
    this.text = ''
  }
}

function hasTip(): boolean {
  if (MVCMgr.inputCacheProxy.onlineGift === GIFT_CLAIMABLE) return true
  if (ModuleMgr.moduleIsOpen(UIDefine.ActivityCenter)) return false
  const activities = MVCMgr.activityProxy
  return activities.getAllActivityInCenter(ActivityModuleType.DISCOUNT_CENTER).some(({ id }) => activities.isShowActivityTip(id) > 0)
}
