/*
 * Shows one skin of a role as a card with its picture and remaining days. `initData` fills the
 * card and leaves it unselected; `setSelect` then switches both the controller page and the size,
 * so the two agree.
 */
import { BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { daysLeftOfSkin } from '#widgets/features/roles/roleFacts'
import { showDaysLeft } from '#widgets/features/roles/roleLooks'
import { BOTTOM, showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const PICTURE_SCALE = 1.1
const UNSELECTED_SCALE = 0.8

export class ChangeSkinItem extends MyComponent(FuiButton) {
  skinId = 0
  private box!: FuiComponent
  private remainDayLabel!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    // Lets the card shrink and grow around its middle when `setSelect` scales it.
    this.setPivot(0.5, 0.5)
  }

  get isSelected(): boolean {
    return this.getController('isSelect').selectedIndex !== 0
  }

  initData(role: RoleTypeData, skinId: number): void {
    this.skinId = skinId
    showDaysLeft(this.remainDayLabel, daysLeftOfSkin(role, skinId))
    const icon = RoleSkinConfig.inst.getTypeData(skinId)?.smallIcon
    // Without an icon in the table the box isn't touched, so it keeps what it held.
    if (icon) showPicture(this.box, BundleDefine.SKIN_LARGE_IMG, icon, BOTTOM).setImageScale(PICTURE_SCALE)
    this.setSelect()
  }

  /**
   * Page 0 is the unselected state at scale 0.8; another page gives full size.
   */
  setSelect(page = 0): void {
    const scale = page ? 1 : UNSELECTED_SCALE
    selectPage(this, 'isSelect', page)
    this.setScale(scale, scale)
  }
}
