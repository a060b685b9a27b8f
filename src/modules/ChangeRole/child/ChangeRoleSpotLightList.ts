import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import type { SkinChoice } from '#modules/ChangeRole/ChangeRoleOpenParams'
import { ChangeRoleEvent } from '#modules/ChangeRole/ChangeRoleOpenParams'
import type { ChangeSkinItem } from '#modules/ChangeRole/child/ChangeSkinItem'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { SpotLightList } from '#widgets/lists/SpotLightList'

/** The skins that the player holds of a role; the one in the middle is chosen. */
export class ChangeRoleSpotLightList extends SpotLightList {
  protected override tweenTime = 0.5
  private role: RoleTypeData | null = null
  private skins: readonly number[] = []

  /** Selects the skin that the role wears. Listeners are told even if the strip is hidden, because there is only one skin. */
  setListData(roleId: number): void {
    const role = RoleConfig.inst.getTypeData(roleId)
    if (!role) return
    const record = MVCMgr.roleProxy.getRoleInfo(roleId)
    this.role = role
    // The first one also for a role that has expired, which can be chosen with a trial card.
    this.skins = (record?.skinList ?? [role.defaultSkin]).filter((id) => id === role.defaultSkin || record?.getRoleSkinInfo(id)?.hasRole)
    this.visible = this.skins.length > 1
    this.numItems = this.skins.length
    this.scrollToView(Math.max(0, this.skins.indexOf(record?.useSkinID ?? role.defaultSkin)), true)
  }

  override onItemRender(index: number, card: FuiObject): void {
    card.visible = index < this.skins.length
    if (this.role && card.visible) (card as ChangeSkinItem).initData(this.role, this.skins[index])
  }

  override onSelectedIndexChange(index: number): void {
    const skinID = this.skins[index]
    if (!this.role || !skinID) return
    LocalEventDispatcher.getInst(UIDefine.ChangeRole).dispatchEvent(ChangeRoleEvent.CHANGE_SKIN_EVENT, { roleTD: this.role, skinID } satisfies SkinChoice)
  }
}
