import { FAQPage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** Tells that a strategy has been unlocked. */
export class StrategyTipWindow extends MyModuleWindow {
  override onStartUp(): void {
    this.getTransition('t0').play()
  }

  @Click('btnClose')
  onClose(): void {
    this.moduleMediator.stepDelayNotice()
    this.closeWindow()
  }

  @Click('btnGo')
  onGo(): void {
    this.onClose()
    ModuleMgr.openModule(UIDefine.FAQ, true, { type: FAQPage.Strategies })
  }
}
