import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { showPicture, TOP } from '#widgets/pictures/showPicture'

/** The picture of the role's name, in the middle of the holder's upper edge. */
export function showRoleName(holder: FuiComponent, { nameRes }: RoleTypeData): void {
  showPicture(holder, BundleDefine.ROLE_NAME, nameRes, TOP)
}
