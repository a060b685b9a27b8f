import { BundleDefine, LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { expBookFor, useExpBook } from '#widgets/features/roles/expBooks'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const MAX_COUNT = 99
const ICON_SCALE = 0.7

/** Gives the role experience: a higher level opens more slots. */
export class UiEquipExpBook extends MyComponent(FuiButton) {
  itemTD: ItemTypeData | null = null

  private iconPos!: FuiComponent
  private txtNum!: FuiObject
  private roleID = 0

  setExpBookData(role: RoleInfo): void {
    this.roleID = role.id
    this.itemTD = role.hasRole && role.level < role.typeData.maxLevel ? expBookFor(role.typeData) : null
    this.visible = !!this.itemTD
    if (!this.itemTD) return
    const count = MVCMgr.itemProxy.getCanItemTotalAmount(this.itemTD.id)
    this.txtNum.text = Math.min(count, MAX_COUNT)
    selectPage(this, 'addCtrl', count > MAX_COUNT)
    this.iconPos.setScale(ICON_SCALE, ICON_SCALE)
    showPicture(this.iconPos, BundleDefine.ITEM_ICON, this.itemTD.icon)
  }

  @Click()
  onPressed(event: FuiEvent): void {
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_3112)
    if (this.itemTD) useExpBook(this.itemTD, this.roleID)
  }
}
