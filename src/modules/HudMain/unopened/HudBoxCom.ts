import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { HudBoxItemCom } from '#modules/HudMain/unopened/HudBoxItemCom'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { BoxHandler } from '#session/handlers/BoxHandler'

const COLLAPSED_WIDTH = 123

/** The box slots as a list that can be expanded. It is invisible until its user has filled it with `HudBoxItemCom`s and shows it. */
export class HudBoxCom extends MyFuiComponent {
  lstBox!: FuiList
  private btnExpand!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
    this.lstBox.onItemClick(this.onSlot, this)
  }

  @Click('btnExpand')
  onExpand(): void {
    this.width = this.btnExpand.selected ? this.lstBox.x + this.lstBox.width : COLLAPSED_WIDTH
  }

  private onSlot({ box }: HudBoxItemCom): void {
    if (box) ModuleMgr.openModule(UIDefine.Box, false, box)
    else BoxHandler.instance.watchShare()
  }
}
