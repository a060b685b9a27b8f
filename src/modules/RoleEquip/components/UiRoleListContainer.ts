import { GlobalValue } from '#common/GlobalValue'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { RoleEquipDefine } from '#modules/RoleEquip/comm/RoleEquipDefine'
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import type { UiRoleListItem } from '#modules/RoleEquip/components/UiRoleListItem'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'

const ROW_PITCH = 100
/** The height that the rest of the screen needs. */
const RESERVED_HEIGHT = 220

/** Lists the player's roles of one camp, the highest level first. */
export class UiRoleListContainer extends MyFuiComponent {
  dataList: readonly RoleInfo[] = []

  private roleList!: FuiList
  private role: RoleInfo | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.roleList.setVirtual()
    this.roleList.itemRenderer = (index, row: UiRoleListItem) => row.setData(this.dataList[index])
    this.roleList.onItemClick(({ roleInfo }: UiRoleListItem, event: FuiEvent) => {
      event.stopPropagation()
      if (roleInfo !== this.role) this.select(roleInfo)
    })
    for (const name of ['t0', 't1']) this.getTransition(name).onEnd = () => RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.ON_ROLE_LIST_ANIM_END)
  }

  /** The selected role stays selected, even if a new level has moved it to another row. */
  setData(roles: readonly RoleInfo[]): void {
    this.dataList = [...roles].sort((a, b) => b.level - a.level)
    this.roleList.numItems = roles.length
    this.roleList.selectedIndex = this.dataList.findIndex(({ id }) => id === this.role?.id)
    this.adjustLeftBtnadapt()
  }

  adjustLeftBtnadapt(): void {
    this.roleList.height = Math.min(ROW_PITCH * this.dataList.length, GlobalValue.getScreenSize().height - RESERVED_HEIGHT)
  }

  /** `isForced`: also tells of a role that is selected already. */
  selectRole(index: number, isForced = false): void {
    if (!this.dataList[index] || (!isForced && index === this.roleList.selectedIndex)) return
    this.roleList.selectedIndex = index
    this.roleList.scrollToView(index)
    this.select(this.dataList[index])
  }

  clearSelected(): void {
    this.roleList.selectedIndex = -1
    this.role = undefined
  }

  updateRoleRed(): void {
    for (const row of this.roleList.children as UiRoleListItem[]) if (row.roleInfo) row.updateRed()
  }

  private select(role: RoleInfo): void {
    this.role = role
    RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.ON_SELECT_ROLE_CHANGED, role)
  }
}
