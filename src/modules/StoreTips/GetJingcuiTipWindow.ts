/*
 * Shows a tip with two buttons, which open the daily tasks and the cards, each in its own activity
 * center. Either button then closes the tip.
 */
import { ActivityId, ActivityModuleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { ActivityMgr } from '#models/activity/ActivityMgr'

/** Lists where the player can earn jingcui, with buttons that open these screens. */
export class GetJingcuiTipWindow extends MyModuleWindow {
  override _autoSize = false
  protected override opensLobby = false
  protected override frameOptions = { showClose: true }

  @Click('btnGo1')
  onGo1(): void {
    ActivityMgr.openActivity(ActivityId.DailyTasks, { moduleType: ActivityModuleType.ACTIVITY_CENTER })
    this.close()
  }

  @Click('btnGo2')
  onGo2(): void {
    ActivityMgr.openActivity(ActivityId.Cards, { moduleType: ActivityModuleType.DISCOUNT_CENTER })
    this.close()
  }

  /**
   * Closes the whole StoreTips module, since this window is the one its mediator is made for.
   */
  private close(): void {
    ModuleMgr.closeModule(UIDefine.StoreTips)
  }
}
