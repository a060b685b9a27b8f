import type { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { ExpBookSelectRoleCardItem, RoleCount } from '#modules/ExpBookBlessBag/child/ExpBookSelectRoleCardItem'
import { ExpBookRoleCardDefine } from '#modules/ExpBookBlessBag/child/ExpBookSelectRoleCardItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { selectPage } from '#widgets/selectPage'

export interface ExpBookBlessBagOpenParams {
  /** The entry of the bag that is distributed. */
  itemInfo: ItemInfo
  /** 1: only among the roles of `roleType`. */
  type?: number
  roleType?: RoleType
}

const MIN_CARDS = 5
/** Duration of the closing transition. */
const CLOSE_MS = 500

/** Distributes one item entry among several roles, in one request. Subclasses choose the roles that are listed. */
export class SharingWindow extends MyModuleWindow {
  private roleList!: FuiList
  private labelTotalNum!: FuiComponent
  private entry!: ItemInfo
  /** By role id. A count that has gone back to 0 stays in the record, and is sent. */
  private countByRole: Record<number, number> = {}
  /** From then on the window fades out. It still receives taps, which are ignored. */
  private isCancelled = false
  protected override frameOptions = { showClose: true }

  private get total(): number {
    return Object.values(this.countByRole).reduce((sum, count) => sum + count, 0)
  }

  protected override initEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.ExpBookBlessBag).addEventListener(ExpBookRoleCardDefine.SELECT_EXP_BOOK_COUNT, this.onCountSelected, this)
  }

  protected override removeEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.ExpBookBlessBag).removeEventListener(ExpBookRoleCardDefine.SELECT_EXP_BOOK_COUNT, this.onCountSelected, this)
  }

  override onStartUp({ itemInfo }: ExpBookBlessBagOpenParams): void {
    this.entry = itemInfo
    this.countByRole = {}
    this.isCancelled = false
    this.unScheduleAll()
    this.getTransition('t1').stop()
    this.getTransition('t0').play()
  }

  /** `page`: page of the cards' controller "roleType". */
  protected showRoles(roles: readonly RoleInfo[], page: RoleType): void {
    this.roleList.itemRenderer = (index, card: ExpBookSelectRoleCardItem) => card.setRoleCardData(roles[index], page)
    this.roleList.numItems = Math.max(MIN_CARDS, roles.length)
    this.roleList.scrollPane?.scrollToLeft()
    this.showCounts()
  }

  private onCountSelected({ roleID, count }: RoleCount): void {
    // The module's other window listens on the same bus.
    if (!this.isShowing) return
    this.countByRole[roleID] = count
    this.showCounts()
  }

  private showCounts(): void {
    const { amount } = this.entry
    const total = this.total
    for (const card of this.roleList.children as ExpBookSelectRoleCardItem[]) {
      const count = this.countByRole[card.roleInfo?.id ?? 0] ?? 0
      card.showCount(count, amount - (total - count))
    }
    this.labelTotalNum.text = `${total}/${amount}`
    selectPage(this.labelTotalNum, 'fullLevelC', total >= amount)
  }

  @Click('btnSure')
  onSure(): void {
    if (this.isCancelled) return
    if (this.total <= 0) {
      Toasts.show('未选择角色')
      return
    }
    const shares = Object.entries(this.countByRole).map(([roleID, amount]) => ({ roleID: Number(roleID), amount }))
    void ItemHandler.instance.costItem(this.entry.rid, this.total, null, shares)
    ModuleMgr.closeModule(UIDefine.ExpBookBlessBag)
  }

  protected override onFrameClose(): void {
    this.onCancel()
  }

  @Click('btnCancel')
  onCancel(): void {
    if (this.isCancelled) return
    this.isCancelled = true
    this.getTransition('t1').play()
    this.scheduleOnce(() => ModuleMgr.closeModule(UIDefine.ExpBookBlessBag), CLOSE_MS)
  }
}
