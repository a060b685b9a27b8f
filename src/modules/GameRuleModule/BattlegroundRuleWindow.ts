import { SelectModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { selectPage } from '#widgets/selectPage'

/** Shows any page of rules. */
export class BattlegroundRuleWindow extends MyModuleWindow {
  private uiCom!: FuiComponent
  private bgCom!: FuiObject

  /** The listener on the background keeps touches from a battle below. The buttons also hear raw touches, because a battle switches the UI's own off. */
  protected override initEvent(): void {
    super.initEvent()
    this.bgCom.node.on('touch-start', () => {})
    for (const button of ['btnClose', 'btnKnow']) this.getChildRecursive(button).node.on('touch-end', () => this.onClose())
  }

  override onStartUp(): void {
    selectPage(this.uiCom, 'openC', SelectModeConfig.inst.getTypeData(SelectModeID.battlegroundHuman)?.checkModeIsOpen() ?? false)
  }

  @Click('btnClose')
  @Click('btnKnow')
  onClose(): void {
    // Outside of battles both the touch and the click come here.
    if (this.isShowing && !this.isClosing) ModuleMgr.closeModule(UIDefine.GameRuleModule)
  }
}
