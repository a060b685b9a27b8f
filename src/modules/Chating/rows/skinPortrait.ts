import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { BOTTOM_RIGHT, showPicture } from '#widgets/pictures/showPicture'

/** A skin that is newer than this client is shown as the role. */
export function showSkinPortrait(box: FuiComponent, skinID: number | undefined, role: RoleTypeData | null): void {
  const skin = RoleSkinConfig.inst.getWorn(skinID ?? 0, role)
  showPicture(box, BundleDefine.SKIN_LARGE_IMG, skin?.tipSmallIcon, BOTTOM_RIGHT).setImageScale(0.9)
}
