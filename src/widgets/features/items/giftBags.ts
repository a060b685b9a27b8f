/*
 * Opens the gift bag window for a shop row, and ties a button to the bag that a role's table row
 * names. The button gets its click handler once; offer then swaps the stored goods, and a tap
 * opens whichever were stored last.
 */
import { BundleDefine, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { showPicture } from '#widgets/pictures/showPicture'

export function openGiftBag({ goodsType, shopID, subID }: ShopTypeData): void {
  ModuleMgr.openModule(UIDefine.BuyGiftBag, false, { type: goodsType, shopID, subID })
}

/** The button that offers a role's bag of equipment; it is hidden for a role that has none. */
export class RoleGiftButton {
  private goods: ShopTypeData | null = null

  constructor(private readonly button: FuiComponent) {
    button.onClick(() => this.open())
  }

  offer(roleID: number | undefined): void {
    // An undefined role, role 0, a missing role row and an empty storeId all come out falsy, which
    // clears the goods and hides the button.
    const storeId = roleID && RoleConfig.inst.getTypeData(roleID)?.storeId
    this.goods = storeId ? ShopConfig.inst.getTypeData(storeId) : null
    this.button.visible = !!storeId
    if (!this.goods) return
    showPicture(this.button.getChild('box'), BundleDefine.SHOP_ICON, this.goods.icon).setImageScale(0.5)
  }

  private open(): void {
    CMD.instance.operlog(LogId.Log_3111)
    if (this.goods) openGiftBag(this.goods)
  }
}
