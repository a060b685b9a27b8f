import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The picture of a gift, as large as its holder; with a `scale` in the middle of it, whatever the holder's size is. */
export function showGiftIcon(holder: FuiComponent, giftID: number, scale?: number): void {
  const fit = (icon: FuiObject) => {
    const factor = scale ?? holder.width / icon.width
    icon.setScale(factor, factor)
    icon.setPosition((holder.width - factor * icon.width) / 2, (holder.height - factor * icon.height) / 2)
  }
  ImageLoaderCom.inside(holder).loadFuiObj(BundleDefine.GIFT_COMM_UI, UIDefine.PKG_GIFT_ICON, `Icon_${giftID}`, null, fit, null, 'fui')
}
