import type { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { selectPageIfThere } from '#widgets/selectPage'

/** The title beside a player's name: its item, and its level in marks. */
export class TitleIcon extends FuiLabel {
  /** An icon as large as fits into the container; in its own size if the container has none. */
  static create(container: FuiComponent, showTips = true): TitleIcon {
    const icon = container.addChild(FuiPackage.create(UIDefine.commui, 'TitleIcon', TitleIcon)!)
    // Cells have one size, so the whole badge is scaled.
    const scale = Math.min(container.width / icon.width, container.height / icon.height) || 1
    icon.setScale(scale, scale)
    icon.showTips = showTips
    return icon
  }

  get itemBox(): ItemBaseBox {
    return this.getChild('itemBox')
  }

  get isShown(): boolean {
    return !!this.itemBox.itemTypeData
  }

  set showTips(on: boolean) {
    this.itemBox.touchable = on
  }

  /** With `roleType`, titles of the other side aren't shown. */
  setData(titleId?: number | null, level = 1, roleType?: RoleType | null): void {
    const title = titleId ? TitleConfig.inst.getTypeData(titleId) : null
    if (!title || (roleType && !title.isShow(roleType))) {
      this.reset()
      return
    }
    this.itemBox.initView(ItemConfig.inst.getTypeData(title.itemId))
    this.title = title.materialId ? TitleLevelConfig.inst.getSymbolCombineStr(Math.max(1, level)) : ''
    selectPageIfThere(this, 'worn', 1)
  }

  reset(): void {
    this.itemBox.initView(null)
    this.title = ''
    selectPageIfThere(this, 'worn', 0)
  }
}

bindToCommUi(TitleIcon, 'TitleIcon')
