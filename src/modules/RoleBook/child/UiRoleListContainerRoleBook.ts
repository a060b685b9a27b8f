/*
 * Lists roles and announces which one is selected. Taps and selectRole open the skins' tab and
 * pick the skin themselves, while simulateSelect keeps the tab and takes the skin from its caller;
 * both go through markSelected and then send ON_SELECT_ROLE_CHANGED on the bus. setData must come
 * before a selection, since indexes and rows refer to the roles it stores.
 */
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiRoleListItemRoleBook } from '#modules/RoleBook/child/UiRoleListItemRoleBook'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import { RoleBookEvent } from '#modules/RoleBook/RoleBookEvent'
import { markRoleSeen } from '#modules/RoleBook/seenMarks'
import type { FuiList } from '#platform/ui/FuiList'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

const ROW_PITCH = 102
/** The height that the rest of the window needs. */
const RESERVED_HEIGHT = 222

/** The roles of one camp. */
export class UiRoleListContainerRoleBook extends MyFuiComponent {
  private roleList!: FuiList
  private roles: readonly RoleTypeData[] = []
  /**
   * An id rather than an index, so it still names the same role when setData brings another order.
   * 0 until the first selection.
   */
  private selectedId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.roleList.itemRenderer = (index, row: UiRoleListItemRoleBook) => row.setData(this.roles[index])
    this.roleList.setVirtual()
    this.roleList.onItemClick(this.onRoleTap, this)
    // The end of either transition sends the same event, so listeners needn't know which one ran.
    for (const name of ['t0', 't1']) this.getTransition(name).onEnd = () => RoleBookDefine.bus.dispatchEvent(RoleBookEvent.ON_ROLE_LIST_ANIM_END)
  }

  get firstItemData(): RoleTypeData | undefined {
    return this.roles[0]
  }

  setData(roles: readonly RoleTypeData[]): void {
    // Stored before numItems is set, because the renderer reads its rows from here.
    this.roles = roles
    this.roleList.numItems = roles.length
    this.adjustLeftBtnadapt()
  }

  adjustLeftBtnadapt(): void {
    const screenHeight = Math.max(GlobalValue.designScreeHeight, GlobalValue.getScreenSize().height)
    // As tall as its rows, up to the room left: on a height of 720 that is 498, so four roles take
    // 408, while five would need 510 and have to scroll.
    this.roleList.height = Math.min(ROW_PITCH * this.roles.length, screenHeight - RESERVED_HEIGHT)
  }

  /** Selects the role as if the player had tapped it: the skins' tab opens on the skin that the role wears. */
  selectRole(index: number): void {
    const roleTD = this.roles[index]
    // An index outside the list, or an empty list, selects nothing and sends no event.
    if (!roleTD) return
    this.markSelected(index)
    // The default skin stands in only when there is no record or it has no useSkinID.
    const skinTD = RoleSkinConfig.inst.getTypeData(MVCMgr.roleProxy.getRoleInfo(roleTD.id)?.useSkinID ?? roleTD.defaultSkin)
    RoleBookDefine.openTab(SeletRoleType.ROLE_SKIN)
    RoleBookDefine.bus.dispatchEvent(RoleBookEvent.ON_SELECT_ROLE_CHANGED, { roleTD, skinTD })
  }

  /** Selects the role without leaving the present tab. */
  simulateSelect(role: RoleTypeData, skinTD: RoleSkinTypeData | null): void {
    // Matched by id, so the caller may pass another object for the role; the event carries the
    // list's own.
    const index = this.roles.findIndex(({ id }) => id === role.id)
    if (index < 0) {
      Log.e('RoleBook', `列表中没有角色${role.id}`)
      return
    }
    this.markSelected(index)
    RoleBookDefine.bus.dispatchEvent(RoleBookEvent.ON_SELECT_ROLE_CHANGED, { roleTD: this.roles[index], skinTD })
  }

  private onRoleTap({ roleTypeData }: UiRoleListItemRoleBook): void {
    // A tap on the role already selected is ignored, so it doesn't reopen the skins' tab. indexOf
    // works because the row keeps the very object that setData handed it.
    if (roleTypeData.id !== this.selectedId) this.selectRole(this.roles.indexOf(roleTypeData))
  }

  private markSelected(index: number): void {
    this.selectedId = this.roles[index].id
    // Marked before the refresh below, so that the row redraws its red dot from the new state.
    markRoleSeen(this.selectedId)
    this.roleList.scrollToView(index)
    this.roleList.selectedIndex = index
    this.roleList.refresh()
  }
}
