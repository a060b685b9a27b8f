import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Debounce } from '#framework/ui/Debounce'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemEquipsInfo } from '#models/vo/ItemEquipsInfo'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { groupCandidates } from '#modules/RoleEquip/comm/candidates'
import { RoleEquipDefine } from '#modules/RoleEquip/comm/RoleEquipDefine'
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import type { UiEquipDescItem } from '#modules/RoleEquip/components/UiEquipDescItem'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'

/** A second tap within this time is ignored, because it would put on a second piece. */
const TAP_GAP_MS = 200

/** Lists the pieces that fit into the chosen slot. */
export class UiEquipsBagPanel extends MyFuiComponent {
  private equipList!: FuiList
  private btnSelectEquip!: FuiButton

  private isShown = false
  private roleID = 0
  private candidates: readonly ItemInfo[] = []
  private groups: readonly ItemEquipsInfo[] = []
  private readonly taps = new Debounce(TAP_GAP_MS)

  override onConstruct(): void {
    super.onConstruct()
    this.equipList.setVirtual()
    this.equipList.itemRenderer = (index, row: UiEquipDescItem) => row.setData(this.groups[index], this.btnSelectEquip.selected ? this.roleID : undefined)
    this.equipList.onItemClick(this.onEntryTap, this)
  }

  showBag(candidates: readonly ItemInfo[], role: RoleInfo, hasRoleToggle: boolean): void {
    if (!this.isShown) {
      this.getTransition('transOut').stop(false)
      this.getTransition('transIn').play()
    }
    this.visible = this.touchable = this.isShown = true
    this.roleID = role.id
    // A tap that was meant for the slot before would fill this one, so the pause begins anew.
    this.taps.reset()
    this.taps.accepts()
    this.btnSelectEquip.visible = hasRoleToggle
    this.btnSelectEquip.selected = false
    this.upDateInfo(candidates)
  }

  upDateInfo(candidates: readonly ItemInfo[]): void {
    this.candidates = candidates
    this.groups = groupCandidates(candidates, this.roleID, this.btnSelectEquip.selected)
    this.equipList.numItems = this.groups.length
    this.scrollToTop()
  }

  scrollToTop(): void {
    if (this.groups.length > 0) this.equipList.scrollToView(0)
  }

  /** Without the transition of `hideBag`. */
  setHide(): void {
    for (const name of ['transIn', 'transOut']) this.getTransition(name).stop()
    this.visible = this.touchable = this.isShown = false
  }

  hideBag(): void {
    if (!this.isShown) return
    this.touchable = this.isShown = false
    this.getTransition('transIn').stop()
    this.getTransition('transOut').play(() => {
      this.visible = false
    })
  }

  @Click('btnHide')
  onHideButton(): void {
    RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.CLICK_CLOSE_EQUIP_BAG)
  }

  @Click('btnSelectEquip')
  onToggle(event: FuiEvent): void {
    event.stopPropagation()
    RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.ON_CLOSE_EQUIP)
    this.upDateInfo(this.candidates)
    if (this.btnSelectEquip.selected && this.groups.length === 0) Toasts.show('这里没有适合该角色的装备')
  }

  private onEntryTap(row: UiEquipDescItem, event: FuiEvent): void {
    event.stopPropagation()
    if (!this.taps.accepts()) return
    CMD.instance.operlog(LogId.Log_1805)
    RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.ON_SELECT_EQUIP, row.itemInfo)
  }
}
