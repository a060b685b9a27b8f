import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** A tab that is shown in place of the skins, with a button that leads back to them. */
export class SidePanel extends MyFuiComponent {
  @Click('btnBack')
  onBack(): void {
    RoleBookDefine.openTab(SeletRoleType.ROLE_SKIN)
  }
}
