import { SelectModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { onClickInBattle } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { selectPage } from '#widgets/selectPage'

/** Shows any page of rules. */
export class BattlegroundRuleWindow extends MyModuleWindow {
  private uiCom!: FuiComponent
  private bgCom!: FuiObject

  /** The listener on the background keeps touches from a battle below. */
  protected override initEvent(): void {
    super.initEvent()
    this.bgCom.node.on('touch-start', () => {})
    for (const name of ['btnClose', 'btnKnow']) onClickInBattle(this.getChildRecursive(name), () => this.onClose())
  }

  override onStartUp(): void {
    selectPage(this.uiCom, 'openC', SelectModeConfig.inst.getTypeData(SelectModeID.battlegroundHuman)?.checkModeIsOpen() ?? false)
  }

  @Click('btnClose')
  @Click('btnKnow')
  onClose(): void {
    ModuleMgr.closeModule(UIDefine.GameRuleModule)
  }
}
