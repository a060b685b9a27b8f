import { BundleDefine, ItemId, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ItemHandler } from '#session/handlers/ItemHandler'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** The best first. */
const GENERAL_CARDS = [ItemId.EXP_CARD3, ItemId.EXP_CARD2, ItemId.EXP_CARD]
const MAX_COUNT = 99
const ICON_SCALE = 0.7

/** The role's own book of the lowest quality, or else the best general card. */
function bookFor(role: RoleInfo): ItemTypeData | undefined {
  const held = (ids: readonly number[]) => ids.flatMap((id) => MVCMgr.itemProxy.getFirstItemByItemId(id)?.itemTypeData ?? [])
  return held(Object.values(role.typeData.expItemIds ?? [])).sort((a, b) => a.quality - b.quality)[0] ?? held(GENERAL_CARDS)[0]
}

/** Gives the role experience: a higher level opens more slots. */
export class UiEquipExpBook extends MyComponent(FuiButton) {
  itemTD: ItemTypeData | undefined = undefined

  private iconPos!: FuiComponent
  private txtNum!: FuiObject
  private roleID = 0

  setExpBookData(role: RoleInfo): void {
    this.roleID = role.id
    this.itemTD = role.hasRole && role.level < role.typeData.maxLevel ? bookFor(role) : undefined
    this.visible = !!this.itemTD
    if (!this.itemTD) return
    const count = MVCMgr.itemProxy.getItemTotalAmount(this.itemTD.id)
    this.txtNum.text = Math.min(count, MAX_COUNT)
    selectPage(this, 'addCtrl', count > MAX_COUNT)
    this.iconPos.setScale(ICON_SCALE, ICON_SCALE)
    showPicture(this.iconPos, BundleDefine.ITEM_ICON, this.itemTD.icon)
  }

  @Click()
  onPressed(event: FuiEvent): void {
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_3112)
    const stack = this.itemTD && MVCMgr.itemProxy.getFirstItemByItemId(this.itemTD.id)
    if (!stack) return
    if (GENERAL_CARDS.includes(stack.id)) ModuleMgr.openModule(UIDefine.ExpCard, false, { roleID: this.roleID })
    else void ItemHandler.instance.costItem(stack.rid, 1)
  }
}
