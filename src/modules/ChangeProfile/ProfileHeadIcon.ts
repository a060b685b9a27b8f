/*
 * Shows one avatar of the list, with its picture fitted whole and a mark if its skin is among the
 * new heads. The address stays in `url`, because the window's tap handler receives just the cell.
 */
import { FixType } from '#common/define/Enums'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { AvatarTypeData } from '#tables/readers/AvatarConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

export class ProfileHeadIcon extends MyComponent(FuiButton) {
  url = ''
  private headPos!: FuiComponent

  setHeadData({ avatar, skinId }: AvatarTypeData): void {
    const picture = ImageLoaderCom.inside(this.headPos)
    this.url = avatar
    picture.loadUrl(avatar)
    picture.setFixed(FixType.SHOW_ALL)
    selectPage(this, 'isNewC', GlobalDefine.newHeadList.includes(skinId))
  }
}
