import { AlignType, BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The picture of the role's name, in the middle of the holder's upper edge. */
export function showRoleName(holder: FuiComponent, { nameRes }: RoleTypeData): void {
  const picture = ImageLoaderCom.inside(holder)
  picture.setAlign(AlignType.H_CENTER | AlignType.V_TOP)
  picture.loadBundle(BundleDefine.ROLE_NAME, nameRes)
}
