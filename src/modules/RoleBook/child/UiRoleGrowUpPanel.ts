import { ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { SidePanel } from '#modules/RoleBook/child/SidePanel'
import type { UiRoleGrowUpCom } from '#modules/RoleBook/child/UiRoleGrowUpCom'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'

/** The talents' tab: the growth points, and the board in a list that scrolls. */
export class UiRoleGrowUpPanel extends SidePanel {
  private txtPoints!: FuiObject
  private growUpList!: FuiList

  /** The only row of the list, so that it scrolls. */
  private get board(): UiRoleGrowUpCom {
    return this.growUpList.getChildAt<UiRoleGrowUpCom>(0)!
  }

  showGrowUpData(role: RoleTypeData, scrolls: boolean, newest = false): void {
    this.board.showGrowUpData(role, newest)
    this.txtPoints.text = MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.GROW_UP_POINT)
    this.growUpList.ensureSize()
    if (scrolls && this.growUpList.scrollPane) this.growUpList.scrollPane.posY = Math.max(0, this.board.unLockItemY)
  }

  resetUI(): void {
    this.board.resetUI()
  }
}
