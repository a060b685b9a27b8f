import type { RoleType } from '#common/define/Enums'
import { BundleDefine, GameModeID } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { hasItemsToCarry } from '#modules/RoomModule/roomActions'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { scaleHolder } from '#widgets/scaleHolder'
import { selectPage } from '#widgets/selectPage'

/** The item that a member carries into the battle. Only the player's own slot shows while it is empty. */
export class RoomItemIcon extends MyComponent(FuiButton) {
  private bgBox!: FuiComponent
  private box!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    for (const holder of [this.bgBox, this.box]) scaleHolder(holder, 0.6, 0.5, 0.5)
  }

  /** `itemId` 0: none. */
  setData(isOwn: boolean, itemId: number, camp: RoleType): void {
    const item = itemId ? ItemConfig.inst.getTypeData(itemId) : null
    this.touchable = isOwn
    this.visible = MVCMgr.roomProxy.mode !== GameModeID.battleground && (isOwn || !!item)
    this.box.visible = !!item
    selectPage(this, 'empty', !!item)
    selectPage(this, 'isRedC', !item && hasItemsToCarry(camp))
    showPicture(this.box, BundleDefine.ITEM_ICON, item?.iconUrl)
    showPicture(this.bgBox, BundleDefine.ITEM_ICON, item && `quality_${item.quality}`)
  }
}
