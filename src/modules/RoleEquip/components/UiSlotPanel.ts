import { CallBackVo } from '#common/CallBackVo'
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { slotCandidates, subTypeAt } from '#modules/RoleEquip/comm/candidates'
import { RoleEquipDefine } from '#modules/RoleEquip/comm/RoleEquipDefine'
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import { CMD } from '#net/CMD'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { EquipSlot } from '#widgets/features/items/EquipSlot'
import { isSkillEquip } from '#widgets/features/items/equipment'
import { SlotBoard } from '#widgets/features/items/SlotBoard'

/** Which empty slots can be selected automatically. */
export enum SlotKind {
  ANY,
  BASE,
  SKILL,
}

/** The slots of a role. One of them can be selected. */
export class UiSlotPanel extends SlotBoard {
  private chosen: EquipSlot | undefined = undefined
  private unlocking: EquipSlot | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    for (const slot of this.slots) slot.onClick((event: FuiEvent) => this.onSlotTap(slot, event))
  }

  setData(role: RoleInfo): void {
    this.showSlots(role.typeData.type, role.level, (pos) => MVCMgr.itemProxy.getItemInfoByRid(role.equipList[pos]))
  }

  protected override showLine(line: FuiObject, isOpen: boolean): void {
    line.visible = isOpen
  }

  /** The first empty slot for which the bag has a suitable piece. */
  chooseSlot(role: RoleInfo, kind = SlotKind.ANY): void {
    const isWanted = (pos: number) => kind === SlotKind.ANY || isSkillEquip(subTypeAt(role, pos)) === (kind === SlotKind.SKILL)
    this.choose(this.slots.find(({ isEmpty, slotPos }) => isEmpty && isWanted(slotPos) && slotCandidates(role, slotPos).length > 0))
  }

  /** Unlike a tap, this sends no event. */
  reset(): void {
    if (this.chosen) this.chosen.selected = false
    this.chosen = undefined
  }

  holds(touched: FuiObject): boolean {
    return this.slots.some((slot) => touched.isWithin(slot))
  }

  playUnLockAni(pos: number): void {
    this.endUnLockAni()
    this.unlocking = this.slots[pos - 1]
    this.unlocking.setHide(true)
    SoundMgr.instance.playEffect(SoundEnum.ITEM_HE_CHENG)
    RoleEquipDefine.playUnLockAni(this.unlocking, new CallBackVo(this.endUnLockAni, this))
  }

  endUnLockAni(): void {
    RoleEquipDefine.resetData()
    this.unlocking?.setHide(false)
  }

  private onSlotTap(slot: EquipSlot, event: FuiEvent): void {
    if (slot.isLock) {
      slot.selected = false
      return
    }
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_3104)
    if (slot !== this.chosen) {
      this.choose(slot)
      return
    }
    this.reset()
    RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.ON_CLOSE_EQUIP)
    RoleEquipDefine.bus.dispatchEvent(RoleEquipEvent.CLOSE_EQUIP_BAG, slot)
  }

  private choose(slot: EquipSlot | undefined): void {
    this.reset()
    this.chosen = slot
    if (slot) slot.selected = true
    RoleEquipDefine.bus.dispatchEvent(slot ? RoleEquipEvent.ON_SELECT_SLOT_CHANGED : RoleEquipEvent.CLOSE_EQUIP_BAG, slot)
  }
}
