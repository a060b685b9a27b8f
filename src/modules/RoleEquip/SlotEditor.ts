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
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import type { UiEquipsBagPanel } from '#modules/RoleEquip/components/UiEquipsBagPanel'
import type { SlotKind, UiSlotPanel } from '#modules/RoleEquip/components/UiSlotPanel'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import type { EquipSlot } from '#widgets/features/items/EquipSlot'
import { isSkillEquip } from '#widgets/features/items/equipment'
import { selectPage } from '#widgets/selectPage'

const MOST_ALIKE = 2
const TOAST_DELAY_MS = 100
const NAME_SIZE = 21

/** The part of the screen that changes a role's equipment: the chosen slot, its buttons, and the bag beside it. */
export class SlotEditor {
  private readonly _board: UiSlotPanel
  private readonly _bag: UiEquipsBagPanel
  private readonly _buttons: FuiComponent
  private readonly _gift: FuiComponent
  /** Parts that are hidden while the bag is open. */
  private readonly _summaries: readonly FuiObject[]
  declare private _role: RoleInfo
  /** The slot that was chosen last; kept when the choice is undone. */
  private _slot: EquipSlot | undefined

  constructor(private readonly _view: FuiComponent) {
    this._board = _view.getChild('slotPanel')
    this._bag = _view.getChild('equipBagPanel')
    this._buttons = _view.getChild('operationPanel')
    this._gift = _view.getChild('btnGift')
    this._summaries = [_view.getChild('equipsEffectPanel'), _view.getChild('finishDegree')]

    this._board.on(RoleEquipEvent.ON_SELECT_SLOT_CHANGED, this._slotChosen, this)
    this._board.on(RoleEquipEvent.CLOSE_EQUIP_BAG, this._closeBag, this)
    this._bag.on(RoleEquipEvent.CLICK_CLOSE_EQUIP_BAG, this._closeBag, this)
    this._bag.on(RoleEquipEvent.ON_CLOSE_EQUIP, this._hideButtons, this)
    this._bag.on(RoleEquipEvent.ON_SELECT_EQUIP, this._load, this)
    this._bindButton('btnUnloadEquip', (slot) => this._unload(slot))
    this._bindButton('btnChangeEquip', (slot) => this._openBag(slot, false))
    this._bindButton('btnEquipItemInfo', (slot) => this._explain(slot))
    this._bindButton(
      'btnUpgradeEquip',
      ({ itemInfo }) => itemInfo && ModuleMgr.openModule(UIDefine.ItemUpdate, false, { rid: itemInfo.rid, roleID: this._role.id }),
    )
  }

  showRole(role: RoleInfo, kind?: SlotKind): void {
    this._role = role
    this._board.setData(role)
    this._board.chooseSlot(role, kind)
  }

  /** Called after a change of the bag or the role. A player who is filling slots gets the next empty one chosen. */
  refresh(role: RoleInfo): void {
    if (this._slot) this.showRole(role)
    else this._board.setData(role)
  }

  /** Called for taps that no control has stopped: they end the choice. */
  touched(object: FuiObject): void {
    const isIn = (panel: FuiComponent) => panel === object || panel.isAncestorOf(object)
    this._showGiftTip(false)
    if (isIn(this._bag) || isIn(this._buttons)) return
    this._hideButtons()
    if (!this._board.holds(object)) this._closeBag()
  }

  private _bindButton(name: string, act: (slot: EquipSlot) => unknown): void {
    this._buttons.getChild(name).onClick((event: FuiEvent) => {
      event.stopPropagation()
      this._hideButtons()
      if (this._slot) act(this._slot)
    })
  }

  private _slotChosen(slot: EquipSlot): void {
    this._slot = slot
    this._openBag(slot, slot.isUsed)
    this._buttons.visible = slot.isUsed
    const middle = slot.localToGlobal(slot.width / 2, slot.height / 2)
    const { x, y } = this._view.globalToLocal(middle.x, middle.y)
    const { height } = this._buttons
    this._buttons.setPosition(x, y + height > this._view.height ? y - height : y)
  }

  private _hideButtons(): void {
    this._buttons.visible = false
  }

  private _openBag({ slotPos }: EquipSlot, isUsed: boolean): void {
    const candidates = slotCandidates(this._role, slotPos)
    const isLacking = candidates.length === 0 && !isUsed
    if (isLacking) Toasts.show('当前未拥有可使用的装备')
    this._showGiftTip(isLacking)
    this._bag.showBag(candidates, this._role, !isSkillEquip(subTypeAt(this._role, slotPos)))
    for (const summary of this._summaries) summary.visible = false
  }

  private _closeBag(): void {
    this._board.reset()
    this._hideButtons()
    this._bag.hideBag()
    this._showGiftTip(false)
    for (const summary of this._summaries) summary.visible = true
  }

  private _showGiftTip(on: boolean): void {
    selectPage(this._gift, 'equipTipC', on ? this._role.typeData.type : 0)
    if (on) this._gift.getChild<FuiComponent>('tipCom').getTransition('t0').play()
  }

  private _load({ rid, itemTypeData }: ItemInfo): void {
    const slot = this._slot
    this._hideButtons()
    if (!slot) return
    const worn = MVCMgr.itemProxy.getItemListByFilter([{ filter: ItemFilterType.EUIPPED_ON_ROLE, data: this._role.id }])
    if (worn.filter((item) => item.itemTypeData.subID === itemTypeData.subID).length >= MOST_ALIKE) {
      Toasts.show('相同的装备只能携带两件哦')
      return
    }
    SoundMgr.instance.playEffect(SoundEnum.ItemEquip)
    ItemHandler.instance.loadEquip(rid, this._role.id, slot.slotPos, new CallBackVo(() => loaded(rid, slot)))
  }

  private _unload({ slotPos }: EquipSlot): void {
    SoundMgr.instance.playEffect(SoundEnum.ItemTakeOff)
    ItemHandler.instance.unloadEquip(this._role.id, slotPos)
  }

  private _explain(slot: EquipSlot): void {
    const tips = ItemTipsMgr.getInstance().showItemTips(slot.getItemEquipBox())
    tips.setPosition((this._view.width - tips.width) / 2, (this._view.height - tips.height) / 2)
  }
}

function loaded(rid: string, slot: EquipSlot): void {
  const item = MVCMgr.itemProxy.getItemInfoByRid(rid)
  if (item) {
    const { name, quality } = item.itemTypeData
    timers.once(() => Toasts.show(`成功装备${StringUtil.toUbbHEX(name, getQualityColor(quality), NAME_SIZE)}，${item.desc}`), TOAST_DELAY_MS)
    MVCMgr.facade.sendNotification(MainNotes.EQUIP_ADD_SUCCESS)
  }
  if (!slot.isDisposed) slot.onLoadEquip()
}
