/*
 * Shows one of the two role cards, with picture and level, or its empty page. The window passes
 * roles to setRole and reads roleInfo back to see whether a card is filled.
 */
import { BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { inLevelFont } from '#widgets/features/roles/roleLooks'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

export class CopyLevelRoleCom extends MyComponent(FuiButton) {
  /** The model's own record, so that later checks read the level of that moment. */
  roleInfo: RoleInfo | undefined = undefined
  private itemIcon!: FuiComponent
  private txtLevel!: FuiObject

  setRole(role: RoleInfo | undefined): void {
    this.roleInfo = role
    // Switched before the early return, so removing a role shows the empty page although picture
    // and level keep their old content.
    selectPage(this, 'empty', !role)
    const skin = role && RoleSkinConfig.inst.getTypeData(role.useSkinID)
    if (!role || !skin) return
    showPicture(this.itemIcon, BundleDefine.SKIN_LARGE_IMG, skin.smallIcon)
    this.txtLevel.text = inLevelFont(role.level)
  }
}
