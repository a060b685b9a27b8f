import { UIDefine } from '#common/define/UIDefine'
import { MyComponent } from '#framework/module/MyComponent'
import type { ItemEquipsInfo } from '#models/vo/ItemEquipsInfo'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { shownOf } from '#modules/RoleEquip/comm/candidates'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { ValueDescConfig } from '#tables/readers/ValueDescConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { EQUIP_COLORS, listEntries } from '#widgets/features/items/equipment'
import { writeColored } from '#widgets/features/items/writeColored'

/** A row of the equipment bag: one piece, or a group of equal ones. */
export class UiEquipDescItem extends MyComponent(FuiButton) {
  declare itemInfo: ItemInfo
  declare equipBox: ItemBaseBox

  private txtName!: FuiObject
  private txtDesc!: FuiObject
  private txtAmount!: FuiObject
  private entryList!: FuiList
  private bgLoader!: FuiLoader
  private iconContainer!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.equipBox = cellWithoutTips(this.iconContainer)
  }

  /** With a role, shows the best equipment of the group for it. */
  setData(group: ItemEquipsInfo, roleID?: number): void {
    const item = shownOf(group, !!roleID)
    const { name, quality, divDesc } = item.itemTypeData
    const attribute = ValueDescConfig.inst.getTypeData(group.sameId)
    const { value = 0, value1 } = divDesc?.descList[0] ?? {}
    this.itemInfo = item
    writeColored(this.txtName, name, EQUIP_COLORS[quality])
    this.txtDesc.text = tagged`${Tagged.of(attribute?.desc)}${Math.abs(value1 || value)}${(value1 ? attribute?.unit1 : attribute?.unit) ?? ''}`
    this.txtAmount.text = roleID ? group.getAmount(roleID) : group.amount
    this.bgLoader.url = FuiPackage.itemUrl(UIDefine.RoleEquip, `DescItemBg${quality}`)
    listEntries(this.entryList, item)
    this.equipBox.initView(item)
    this.equipBox.showBg(false)
  }
}
