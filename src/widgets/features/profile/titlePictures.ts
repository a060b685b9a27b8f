/** The pictures of a title, for all screens that show one. */
import { above } from '#common/above'
import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { TitleTypeData } from '#tables/readers/TitleConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { showPicture } from '#widgets/pictures/showPicture'

export function showTitleIcon(box: FuiComponent, resId: string | number): void {
  showPicture(box, BundleDefine.TITLE_ICON, `title_${resId}`)
}

/** Without a title, or when its row has no such picture, the box is emptied. */
export function showTitleName(nameBox: FuiComponent, groundBox: FuiComponent, title: TitleTypeData | null): void {
  showPicture(nameBox, BundleDefine.TITLE_NAME, title?.nameRes)
  showPicture(groundBox, BundleDefine.TITLE_NAME, title?.nameBgRes)
}

/** The large moving emblem; its sound plays when it is there. `suffix` "_fx" is the one for a title that has just been won. */
export function showTitleEmblem(box: FuiComponent, title: TitleTypeData, suffix = '', shown?: () => void): void {
  const { id, guiPkg, sfxId } = title
  const loaded = () => {
    if (sfxId) above.SoundMgr?.instance.playEffect(sfxId)
    shown?.()
  }
  const loader = ImageLoaderCom.inside(box)
  loader.clear()
  loader.loadFuiObj(BundleDefine.TITLE_COMM_UI, guiPkg, `icon_${id}${suffix}`, null, loaded, null, guiPkg)
}
