import { PassCheckTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** The level of the season pass that gives its price back. */
const CASH_BACK_LEVEL = 80

export class BackCashPassCheckWindow extends ActivityPage {
  /** Nothing to draw: the package contains all that the page shows. */
  protected refresh(): void {}

  @Click('btnGo')
  onGo(): void {
    ModuleMgr.openModule(UIDefine.PassCheck, true, { type: PassCheckTabType.reward, openLevel: CASH_BACK_LEVEL })
    ModuleMgr.closeModule(UIDefine.ActivityCenter)
  }
}
