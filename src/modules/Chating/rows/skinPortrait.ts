import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { BOTTOM_RIGHT, showPicture } from '#widgets/pictures/showPicture'

/** Empty for a skin that the table lacks. */
export function showSkinPortrait(box: FuiComponent, skinID: number | undefined): void {
  const skin = RoleSkinConfig.inst.getTypeData(skinID ?? 0, false)
  showPicture(box, BundleDefine.SKIN_LARGE_IMG, skin?.tipSmallIcon, BOTTOM_RIGHT).setImageScale(0.9)
}
