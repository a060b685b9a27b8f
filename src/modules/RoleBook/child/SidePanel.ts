import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** A tab that takes the place of the skins, and leads back to them. */
export class SidePanel extends MyFuiComponent {
  @Click('btnBack')
  onBack(): void {
    RoleBookDefine.openTab(SeletRoleType.ROLE_SKIN)
  }
}
