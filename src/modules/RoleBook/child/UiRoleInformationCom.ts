import { BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'

/** Shows camp, name and motto of a role as pictures, and a short text. */
export class UiRoleInformationCom extends MyComponent(FuiButton) {
  private txtInfomation!: FuiObject
  private camp!: FuiComponent
  private roleName!: FuiComponent
  private motto!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.camp = this.layer('bgBox', -10, -15)
    this.roleName = this.layer('nameBox', 0, 0)
    this.motto = this.layer('descBox', 108, 48)
  }

  /** The package's holder for a picture, or one at the place that packages without holders leave free. */
  private layer(name: string, x: number, y: number): FuiComponent {
    const own = this.findChild<FuiComponent>(name)
    if (own) return own
    const added = this.addChild(new FuiComponent())
    added.setPosition(x, y)
    return added
  }

  setData({ id, type, information }: RoleTypeData): void {
    const show = (holder: FuiComponent, path: string) => showPicture(holder, BundleDefine.ROLE_RECOMM_DESC, path, TOP_LEFT)
    show(this.camp, `bg_${type}`)
    show(this.roleName, `${id}_n`)
    show(this.motto, `${id}_d`)
    this.txtInfomation.text = Tagged.of(information)
  }
}
