import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The picture of a gift in the middle of the holder, in its own size or with that `scale`. */
export function showGiftIcon(holder: FuiComponent, giftID: number, scale = 1): void {
  const fit = (icon: FuiObject) => {
    icon.setScale(scale, scale)
    icon.setPosition((holder.width - scale * icon.width) / 2, (holder.height - scale * icon.height) / 2)
  }
  ImageLoaderCom.inside(holder).loadFuiObj(BundleDefine.GIFT_COMM_UI, UIDefine.PKG_GIFT_ICON, `Icon_${giftID}`, null, fit, null, 'fui')
}
