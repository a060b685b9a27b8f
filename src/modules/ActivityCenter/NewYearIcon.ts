import { DebugValue } from '#common/DebugValue'
import { ActivityModuleType, RedDotType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BaseActivityCenterIcon } from '#widgets/icons/BaseActivityCenterIcon'

/** Opens the New Year center, only in debug mode. It never shows a red dot. The activity center's icon then tells of everything anew. */
export class NewYearIcon extends BaseActivityCenterIcon {
  override activityModuleType = ActivityModuleType.NEWYEAR_CENTER

  override checkCreateSkin(): boolean {
    return DebugValue.isDebug && !this.typeData.isClose && MVCMgr.activityProxy.getAllActivityInCenter(this.activityModuleType).length > 0
  }

  checkRedDotTip(): void {
    this.cleanRed()
  }

  cleanRed(): void {
    MVCMgr.inputCacheProxy.activityRed = {}
    this.redDotType(RedDotType.NONE)
  }

  override onIconClick(): void {
    ModuleMgr.openModule(UIDefine.ActivityCenter, true, { moduleType: this.activityModuleType })
    this.cleanRed()
  }
}
