import { BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'

/** Shows camp, name and motto of a role as pictures, and a short text. */
export class UiRoleInformationCom extends MyComponent(FuiButton) {
  private bgBox!: FuiComponent
  private nameBox!: FuiComponent
  private descBox!: FuiComponent
  private txtInfomation!: FuiObject

  setData({ id, type, information }: RoleTypeData): void {
    const show = (holder: FuiComponent, path: string) => showPicture(holder, BundleDefine.ROLE_RECOMM_DESC, path, TOP_LEFT)
    show(this.bgBox, `bg_${type}`).setPosition(-10, -15)
    show(this.nameBox, `${id}_n`)
    show(this.descBox, `${id}_d`).setPosition(108, 48)
    this.txtInfomation.text = information
  }
}
