import { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { StartRecords } from '#framework/module/startRecords'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { playedByCode } from '#widgets/effects'
import { selectPage } from '#widgets/selectPage'

/** The rules as a page for each camp. No page of the module uses it at present. */
export class GameRuleWindow extends MyModuleWindow {
  private bgImg!: FuiObject
  private humanCom!: FuiComponent
  private ghostComp!: FuiComponent

  protected override initView(): void {
    super.initView()
    this.contentPane!.visible = false
    playedByCode(this.getTransition('t0'))
    for (const page of [this.humanCom, this.ghostComp]) page.getChild('closeBtn').onClick(() => this.onClose())
  }

  override onStartUp({ showBg, roleType }: StartRecords['GameRuleModule'] = {}): void {
    this.bgImg.visible = !showBg
    selectPage(this, 'c1', roleType !== RoleType.HUMAN)
    this.contentPane!.visible = true
    this.getTransition('t0').play()
  }

  @Click('bgCom')
  @Click('btnKnow')
  onClose(): void {
    ModuleMgr.closeModule(UIDefine.GameRuleModule)
  }
}
