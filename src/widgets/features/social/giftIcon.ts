import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The picture of a gift, as large as its holder. */
export function showGiftIcon(holder: FuiComponent, giftID: number): void {
  const fit = (icon: FuiObject) => {
    const scale = holder.width / icon.width
    icon.setScale(scale, scale)
    icon.setPosition(0, 0)
  }
  ImageLoaderCom.inside(holder).loadFuiObj(BundleDefine.GIFT_COMM_UI, UIDefine.PKG_GIFT_ICON, `Icon_${giftID}`, null, fit, null, 'fui')
}
