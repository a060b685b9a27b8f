import { BundleDefine } from '#common/define/Enums'
import { FuiButton } from '#platform/ui/FuiButton'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { showPicture } from '#widgets/pictures/showPicture'

/** The shop's row of the speed-up card. */
export const SPEED_UP_GOODS = 20_005

/** A button with the card's picture. */
export class UiSpeedUpCardCom extends FuiButton {
  override onConstruct(): void {
    super.onConstruct()
    const icon = ShopConfig.inst.getTypeData(SPEED_UP_GOODS)?.icon
    if (icon) showPicture(this.getChild('iconLoader'), BundleDefine.SHOP_ICON, icon)
  }
}
