/*
 * Handles choosing a slot and changing what is in it. A chosen slot arrives over the shared bus,
 * opens the bag with fitting items and, if something is worn there, shows the action buttons next
 * to it. Picking an item in the bag comes back as another event and leads to `equip`, which works
 * on the remembered slot. `showRole` must have run before a slot is chosen, since the candidates
 * and the equip calls depend on `role`. Bag and summary panels take turns: opening one hides the
 * others.
 */
import { CallBackVo } from '#common/CallBackVo'
import { ItemFilterType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { getQualityColor } from '#common/qualityColors'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { slotCandidates, subTypeAt } from '#modules/RoleEquip/comm/candidates'
import { RoleEquipDefine } from '#modules/RoleEquip/comm/RoleEquipDefine'
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import type { UiEquipsBagPanel } from '#modules/RoleEquip/components/UiEquipsBagPanel'
import type { SlotKind, UiSlotPanel } from '#modules/RoleEquip/components/UiSlotPanel'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import type { EquipSlot } from '#widgets/features/items/EquipSlot'
import { isSkillEquip } from '#widgets/features/items/equipment'
import { selectPage } from '#widgets/selectPage'

/**
 * Counts items with the same `subID` on one role, leaving out the item about to be replaced.
 */
const MAX_OF_A_KIND = 2
const TOAST_DELAY_MS = 100
const NAME_SIZE = 21

/** The part of the screen that changes a role's equipment: the chosen slot, its buttons, and the bag beside it. */
export class SlotEditor {
  private readonly board: UiSlotPanel
  private readonly bag: UiEquipsBagPanel
  private readonly buttons: FuiComponent
  private readonly gift: FuiComponent
  /** Parts that are hidden while the bag is open. */
  private readonly summaries: readonly FuiObject[]
  declare private role: RoleInfo
  /** The slot that was chosen last; kept when the choice is undone. */
  private slot: EquipSlot | undefined

  constructor(private readonly view: FuiComponent) {
    this.board = view.getChild('slotPanel')
    this.bag = view.getChild('equipBagPanel')
    this.buttons = view.getChild('operationPanel')
    this.gift = view.getChild('btnGift')
    this.summaries = [view.getChild('equipsEffectPanel'), view.getChild('finishDegree')]

    const { bus } = RoleEquipDefine
    bus.addEventListener(RoleEquipEvent.ON_SELECT_SLOT_CHANGED, this.onSlotChosen, this)
    bus.addEventListener(RoleEquipEvent.CLOSE_EQUIP_BAG, this.closeBag, this)
    bus.addEventListener(RoleEquipEvent.CLICK_CLOSE_EQUIP_BAG, this.closeBag, this)
    bus.addEventListener(RoleEquipEvent.ON_CLOSE_EQUIP, this.hideButtons, this)
    bus.addEventListener(RoleEquipEvent.ON_SELECT_EQUIP, this.equip, this)
    // The bag and the buttons start hidden; a slot choice brings them up.
    this.bag.setHide()
    this.hideButtons()
    this.bindButton('btnUnloadEquip', (slot) => this.unequip(slot))
    this.bindButton('btnChangeEquip', (slot) => this.openBag(slot, false))
    this.bindButton('btnEquipItemInfo', (slot) => this.showSlotTips(slot))
    // An empty slot has no item to upgrade, so the tap then just hides the buttons.
    this.bindButton('btnUpgradeEquip', ({ itemInfo }) => {
      if (itemInfo) ModuleMgr.openModule(UIDefine.ItemUpdate, false, { rid: itemInfo.rid, roleID: this.role.id })
    })
  }

  showRole(role: RoleInfo, kind?: SlotKind): void {
    // Set before the board chooses a slot, because `onSlotChosen` reads the role when it builds
    // the bag.
    this.role = role
    this.board.setData(role)
    this.board.chooseSlot(role, kind)
  }

  /** Called after a change of the bag or the role. If the player is filling slots, the next empty one is chosen. */
  refresh(role: RoleInfo): void {
    // `slot` survives an undone choice, so after the first choice each refresh asks the board to
    // choose again.
    if (this.slot) this.showRole(role)
    else this.board.setData(role)
  }

  /** Called for taps that no control has stopped: they end the choice. */
  onUnhandledTap(object: FuiObject): void {
    this.showGiftTip(false)
    // Taps inside the bag or the button panel keep the choice, though the gift tip has gone by
    // then.
    if (object.isWithin(this.bag) || object.isWithin(this.buttons)) return
    this.hideButtons()
    // A tap on the board hides the buttons but leaves the bag open, so moving from slot to slot
    // doesn't make it close and open again.
    if (!this.board.holds(object)) this.closeBag()
  }

  private bindButton(name: string, act: (slot: EquipSlot) => unknown): void {
    this.buttons.getChild(name).onClick((event: FuiEvent) => {
      // Keeps the tap from reaching the window's click handler, which would pass it to
      // `onUnhandledTap`.
      event.stopPropagation()
      this.hideButtons()
      // Uses the remembered slot, which hiding the buttons doesn't clear.
      if (this.slot) act(this.slot)
    })
  }

  private onSlotChosen(slot: EquipSlot): void {
    this.slot = slot
    // Passing `isUsed` keeps the lack of candidates silent for a filled slot. The change button
    // passes false instead, so there the player is told.
    this.openBag(slot, slot.isUsed)
    this.buttons.visible = slot.isUsed
    const middle = slot.localToGlobal(slot.width / 2, slot.height / 2)
    // The slot and the button panel have different parents, so the slot's centre goes through
    // global coordinates into those of the view.
    const { x, y } = this.view.globalToLocal(middle.x, middle.y)
    const { height } = this.buttons
    // Opens upwards if it would run past the bottom edge: with a view 1000 high, y 900 and a panel
    // 200 high, 1100 is too far, so it's placed at 700.
    this.buttons.setPosition(x, y + height > this.view.height ? y - height : y)
  }

  private hideButtons(): void {
    this.buttons.visible = false
  }

  private openBag({ slotPos }: EquipSlot, isUsed: boolean): void {
    const candidates = slotCandidates(this.role, slotPos)
    const isLacking = candidates.length === 0 && !isUsed
    if (isLacking) Toasts.show('当前未拥有可使用的装备')
    this.showGiftTip(isLacking)
    this.bag.showBag(candidates, this.role, !isSkillEquip(subTypeAt(this.role, slotPos)))
    for (const summary of this.summaries) summary.visible = false
  }

  private closeBag(): void {
    // Undoes the board's selection as well. Both close events and taps elsewhere end here, and it
    // brings back the summaries that `openBag` hid.
    this.board.reset()
    this.hideButtons()
    this.bag.hideBag()
    this.showGiftTip(false)
    for (const summary of this.summaries) summary.visible = true
  }

  private showGiftTip(on: boolean): void {
    // The role is read just for switching on, so switching off also works before a role has been
    // shown.
    selectPage(this.gift, 'equipTipC', on ? this.role.typeData.type : 0)
    if (on) this.gift.getChild<FuiComponent>('tipCom').getTransition('t0').play()
  }

  private equip({ rid, itemTypeData }: ItemInfo): void {
    const slot = this.slot
    this.hideButtons()
    if (!slot) return
    const worn = MVCMgr.itemProxy.getItemListByFilter([{ filter: ItemFilterType.EUIPPED_ON_ROLE, data: this.role.id }])
    // The item in the target slot will be replaced, so it doesn't count. With two of a kind worn,
    // a third may replace one of them, as 1 is left, but may not go into another slot, where 2
    // are.
    const staysWorn = (item: ItemInfo) => item.rid !== this.role.equipList[slot.slotPos]
    if (worn.filter((item) => item.itemTypeData.subID === itemTypeData.subID && staysWorn(item)).length >= MAX_OF_A_KIND) {
      Toasts.show('相同的装备只能携带两件哦')
      return
    }
    SoundMgr.instance.playEffect(SoundEnum.ItemEquip)
    // The callback holds on to this slot, so choosing another one in the meantime doesn't redirect
    // the effect.
    ItemHandler.instance.loadEquip(rid, this.role.id, slot.slotPos, new CallBackVo(() => onEquipped(rid, slot)))
  }

  private unequip({ slotPos }: EquipSlot): void {
    SoundMgr.instance.playEffect(SoundEnum.ItemTakeOff)
    // Nothing is redrawn here; that happens through `refresh`, which the window calls when data
    // changes.
    ItemHandler.instance.unloadEquip(this.role.id, slotPos)
  }

  private showSlotTips(slot: EquipSlot): void {
    const tips = ItemTipsMgr.getInstance().showItemTips(slot.getItemEquipBox())
    // Centred after showing, because the position depends on the size of the tips just returned.
    tips.setPosition((this.view.width - tips.width) / 2, (this.view.height - tips.height) / 2)
  }
}

function onEquipped(rid: string, slot: EquipSlot): void {
  // Looked up again by id. If the item isn't found, toast and notification are skipped, but the
  // slot still gets its call below.
  const item = MVCMgr.itemProxy.getItemInfoByRid(rid)
  if (item) {
    const { name, quality } = item.itemTypeData
    timers.once(() => Toasts.show(tagged`成功装备${StringUtil.toUbbHEX(name, getQualityColor(quality), NAME_SIZE)}，${Tagged.of(item.desc)}`), TOAST_DELAY_MS)
    MVCMgr.facade.sendNotification(MainNotes.EQUIP_ADD_SUCCESS)
  }
  // The callback may come after the window is gone, and a disposed slot must not be touched.
  if (!slot.isDisposed) slot.onLoadEquip()
}
