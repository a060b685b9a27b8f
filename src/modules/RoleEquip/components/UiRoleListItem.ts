import { BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { showPicture, TOP_RIGHT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const FULL = 100

/** A role with its level, and a red dot if it has a new empty slot. */
export class UiRoleListItem extends MyComponent(RedPointButton) {
  declare roleInfo: RoleInfo

  private roleImg!: FuiComponent
  private txtLevel!: FuiObject
  private levelBar!: FuiProgressBar

  setData(role: RoleInfo): void {
    const levels = RoleLevelUpExpConfig.inst
    const isAtTop = role.level >= levels.maxLevel
    const skin = firstSkinOf(role.id)
    this.roleInfo = role
    this.txtLevel.text = `LV.${role.level}`
    selectPage(this, 'showTxtC', 1)
    this.levelBar.max = isAtTop ? FULL : (levels.getTypeData(role.level)?.levelUpExp ?? FULL)
    this.levelBar.value = isAtTop ? FULL : role.exp
    if (skin) showPicture(this.roleImg, BundleDefine.ROLE_BTN_IMG, skin.roleBtnIcon, TOP_RIGHT)
    this.updateRed()
  }

  updateRed(): void {
    this.redDot = this.roleInfo.useNewSlot
  }
}
