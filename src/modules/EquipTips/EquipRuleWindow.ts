import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** The rules of equipment. Their text is part of the package. */
export class EquipRuleWindow extends MyModuleWindow {
  protected override opensLobby = false

  protected override initView(): void {
    super.initView()
    if (this.windowFrame) this.windowFrame.showTitleBg = false
  }

  @Click('bg')
  onBackground(): void {
    this.closeWindow()
  }
}
