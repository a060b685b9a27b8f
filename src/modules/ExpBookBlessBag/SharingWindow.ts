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
  /** The entry of the bag that is shared out. */
  itemInfo: ItemInfo
  /** 1: only among the roles of `roleType`. */
  type?: number
  roleType?: RoleType
}

const LEAST_CARDS = 5
/** ms for the closing transition. */
const CLOSING = 500

/** Shares one entry of the bag out among several roles, in one request. Subclasses say which roles are listed. */
export class SharingWindow extends MyModuleWindow {
  private roleList!: FuiList
  private labelTotalNum!: FuiComponent
  private entry!: ItemInfo
  /** Count by role id. A count that went back to 0 stays in the record, and is sent. */
  private split: Record<number, number> = {}
  /** The window fades by itself after that, and still takes taps. */
  private isCancelled = false
  override fullScreen = true

  private get total(): number {
    return Object.values(this.split).reduce((sum, count) => sum + count, 0)
  }

  protected override initEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.ExpBookBlessBag).addEventListener(ExpBookRoleCardDefine.SELECT_EXP_BOOK_COUNT, this.counted, this)
  }

  protected override removeEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.ExpBookBlessBag).removeEventListener(ExpBookRoleCardDefine.SELECT_EXP_BOOK_COUNT, this.counted, this)
  }

  override onStartUp({ itemInfo }: ExpBookBlessBagOpenParams): void {
    this.entry = itemInfo
    this.split = {}
    this.isCancelled = false
    this.unScheduleAll()
    this.getTransition('t1').stop()
    this.getTransition('t0').play()
  }

  /** `look`: the tab or camp that the cards are drawn for. */
  protected showRoles(roles: readonly RoleInfo[], look: RoleType): void {
    this.roleList.itemRenderer = (index, card: ExpBookSelectRoleCardItem) => card.setRoleCardData(roles[index], look)
    this.roleList.numItems = Math.max(LEAST_CARDS, roles.length)
    this.roleList.scrollPane?.scrollToLeft()
    this.showCounts()
  }

  private counted({ roleID, count }: RoleCount): void {
    // The module's other window listens on the same bus.
    if (!this.isShowing) return
    this.split[roleID] = count
    this.showCounts()
  }

  private showCounts(): void {
    const { amount } = this.entry
    const total = this.total
    for (const card of this.roleList.children as ExpBookSelectRoleCardItem[]) {
      const count = this.split[card.roleInfo?.id ?? 0] ?? 0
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
    const shares = Object.entries(this.split).map(([roleID, amount]) => ({ roleID: Number(roleID), amount }))
    void ItemHandler.instance.costItem(this.entry.rid, this.total, null, shares)
    ModuleMgr.closeModule(UIDefine.ExpBookBlessBag)
  }

  @Click('btnCancel')
  @Click('btnClose')
  onCancel(): void {
    if (this.isCancelled) return
    this.isCancelled = true
    this.getTransition('t1').play()
    this.scheduleOnce(() => ModuleMgr.closeModule(UIDefine.ExpBookBlessBag), CLOSING)
  }
}
