import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { slotCandidates, subTypeAt } from '#modules/RoleEquip/comm/candidates'
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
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

const UNLOCK_MS = 1200

/** The slots of a role. One of them can be selected. */
export class UiSlotPanel extends MyComponent(SlotBoard) {
  private chosen: EquipSlot | undefined = undefined
  private unlocking: EquipSlot | undefined = undefined
  private unlockAni: FuiComponent | undefined = undefined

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
    this.unlockAni ??= FuiPackage.create<FuiComponent>(UIDefine.RoleEquip, 'UnLockAni')!
    this.unlocking = this.slots[pos - 1]
    this.unlocking.setHide(true)
    this.unlocking.addChild(this.unlockAni).visible = true
    this.unlockAni.getTransition('t1').play()
    SoundMgr.instance.playEffect(SoundEnum.ITEM_HE_CHENG)
    this.scheduleOnce(() => this.endUnLockAni(), UNLOCK_MS)
  }

  endUnLockAni(): void {
    this.unScheduleAll()
    this.unlocking?.setHide(false)
    if (this.unlockAni) this.unlockAni.visible = false
  }

  private onSlotTap(slot: EquipSlot, event: FuiEvent): void {
    if (slot.isLock) {
      slot.selected = false
      return
    }
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_3104)
    this.choose(slot === this.chosen ? undefined : slot)
  }

  private choose(slot: EquipSlot | undefined): void {
    this.reset()
    this.chosen = slot
    if (slot) slot.selected = true
    this.emit(slot ? RoleEquipEvent.ON_SELECT_SLOT_CHANGED : RoleEquipEvent.CLOSE_EQUIP_BAG, slot)
  }
}
