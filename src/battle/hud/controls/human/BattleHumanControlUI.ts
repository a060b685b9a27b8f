/*
 * Ties the human's buttons and slots to one role and runs them every frame. setEntity and reset
 * lead to bind(), which ends open offers, marks the bag as changed and hands the role on;
 * OnEcsUpdate then fills the slots from the bag and updates the parts. Apart from this the slots
 * share a mode in which a tap means an offer such as dropping. It is started by the two mode
 * setters and ended by resetOperationMode, which the timer, the start of a walk, the drop button,
 * an event or a new role can call.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleCancleBtn } from '#battle/hud/controls/aim/BattleCancleBtn'
import type { OperationBtn } from '#battle/hud/controls/buttons/OperationBtn'
import type { RunBtn } from '#battle/hud/controls/buttons/RunBtn'
import { CentreActions } from '#battle/hud/controls/human/CentreActions'
import { DropToggle } from '#battle/hud/controls/human/DropToggle'
import { NoviceHints } from '#battle/hud/controls/human/NoviceHints'
import { TopActions } from '#battle/hud/controls/human/TopActions'
import { isOwnRole } from '#battle/hud/controls/pieces/Reach'
import { ControlsLook, showSpaceHint } from '#battle/hud/controls/pieces/touchControls'
import type { BattleHumanSkillItem } from '#battle/hud/controls/skills/BattleHumanSkillItem'
import type { BattleHumanItemComp } from '#battle/hud/controls/slots/BattleHumanItemComp'
import type { BattleHumanKeyBagComp } from '#battle/hud/controls/slots/BattleHumanKeyBagComp'
import { CancelBtnConfig } from '#battle/scripts/CancelBtnConfig'
import { BattleBagItemOperationMode, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'
import { listOf } from '#tables/listOf'
import { selectPage } from '#widgets/selectPage'

/** After this time the item slots no longer offer to drop, exchange or transform. */
const OFFER_TIME_MS = 3000

/** All controls of a human but the joystick. The panel gives its buttons and slots their data; they handle their touches themselves. */
export class BattleHumanControlUI extends BaseBattleUI {
  centre!: CentreActions
  private m_pMyEntity: RoleEntity | null = null
  private skillBtn!: BattleHumanSkillItem
  private itemSlots!: BattleHumanItemComp[]
  private keySlots!: BattleHumanKeyBagComp[]
  private runBtn!: RunBtn
  private doorBtn!: OperationBtn
  private top!: TopActions
  private drop!: DropToggle
  private hints!: NoviceHints
  /**
   * Kept because resetOperationMode may have to hide it. Undefined until setCancelBtn is called.
   */
  private cancelArea: BattleCancleBtn | undefined
  /**
   * 0 means that no timed offer is open; onHandleItem relies on this.
   */
  private offerTimer: TimerId = 0
  /** Whether the hero walked in the last frame. */
  private wasWalking = false

  override onConstruct(): void {
    super.onConstruct()
    // Touches between the controls go to the scene.
    this.opaque = false
    this.skillBtn = this.getChild('skillBtn')
    this.skillBtn.setIconBox(this.getChild('skillIconBox'), this.getChild('skillIconBg'))
    this.skillBtn.setItemIconBox(this.getChild('skillItemIconBox'), this.getController('skillItemBox'), this.getChild('itemBoxLoader'))
    this.itemSlots = [0, 1, 2, 3].map((i) => this.getChild(`item${i}`))
    for (const [i, slot] of this.itemSlots.entries()) {
      slot.setIconBox(this.getChild(`itemIconBox${i}`), this.getChild(`itembg${i}`))
      slot.setVisible(false)
      // An answer on one slot ends the answered offers of the other three, so two slots don't hold
      // one at the same time.
      slot.onAnswer = () => {
        for (const other of this.itemSlots) if (other !== slot) other.endAnsweredOffer()
      }
    }
    this.keySlots = [0, 1].map((i) => this.getChild(`key${i}`))
    // Lets a key slot ask which of the two slots lies under a point, for which it would otherwise
    // have to know its neighbour.
    for (const slot of this.keySlots) slot.slotAt = (point) => this.getTouchedKeyBagIndex(point)
    this.runBtn = this.getChild('runBtn')
    this.doorBtn = this.getChild('OperationBtn')
    this.centre = new CentreActions(this.getChild('openBoxBtn'))
    this.top = new TopActions(this.getChild('commOperationBtn'))
    this.drop = new DropToggle(this, () => this.onDropBtnClick())
    this.hints = new NoviceHints(this, this.runBtn, this.centre.button)
    CombatApi.scope.listen(hudBus(), BattleEvent.HANDLE_ITEM, this.onHandleItem, this)
    CombatApi.scope.listen(hudBus(), BattleEvent.RESET_TIEM_OPERATION, this.resetOperationMode, this)
  }

  // --- set-up

  override setData(data: unknown): void {
    super.setData(data)
    // Without a row for the instance the key slots are shown.
    for (const slot of this.keySlots) slot.visible = !CombatApi.battleProxy.instanceTypeData?.hideKeySlot
  }

  /**
   * During the settlement the panel keeps the role it has. reset() isn't held back by this,
   * because it calls bind() directly.
   */
  setEntity(entity: CoreEntity | null): void {
    if (GlobalValue.isInSettlement || entity === this.m_pMyEntity) return
    this.bind(entity?.isRole() && entity.roleType === RoleType.HUMAN ? entity : null)
  }

  reset(): void {
    this.bind(null)
  }

  setCancelBtn(area: FuiObject): void {
    this.cancelArea = area as BattleCancleBtn
    for (const button of [this.skillBtn, ...this.itemSlots]) button.setCancelBtn(this.cancelArea)
  }

  setUIScaleLayer(layer: FuiComponent): void {
    for (const button of [this.skillBtn, ...this.itemSlots]) button.setUIScaleLayer(layer)
  }

  setUiType(look: ControlsLook): void {
    selectPage(this, 'ctrlType', look)
    showSpaceHint(this.runBtn, look === ControlsLook.Playing)
    for (const button of [this.skillBtn, ...this.itemSlots, ...this.keySlots]) button.changeUIType(look)
  }

  reconnet(): void {
    for (const slot of this.itemSlots) slot.reconnect()
  }

  updateDropPos(): void {
    this.drop.updateDropPos()
  }

  override dispose(): void {
    if (this.isDisposed) return
    // Removes the listeners, because boxes are pooled and used again in later battles.
    this.centre.setRole(null)
    // Otherwise the timer could still fire and reset slots that are disposed.
    CombatApi.scope.cancel(this.offerTimer)
    super.dispose()
  }

  /**
   * Skill and run button take whatever human is bound. The door, centre and top buttons and the
   * hints get null unless isOwnRole accepts him, so they stay idle for a watched player.
   */
  private bind(role: RoleEntity | null): void {
    const model = CombatApi.battleProxy
    const owner = model.getRoleInfo(role?.ownerBattleUserId)
    this.m_pMyEntity = role
    this.resetOperationMode()
    model.removeControlEndTime()
    // The slots are put to rest below, and refreshBag skips a bag that hasn't changed. Without
    // this mark they would stay empty until the next change.
    if (owner) owner.bagDirty = true
    for (const slot of this.itemSlots) slot.rest()
    for (const part of [this.doorBtn, this.centre, this.top, this.hints]) part.setRole(role && isOwnRole(role) ? role : null)
    this.runBtn.setEntity(role)
    // There is one skill button, so only the first skill of the row is used. Without a role it
    // gets undefined and null.
    this.skillBtn.setData(role?.skillComp.getSkillInfo(listOf(role.attributeComp.roleTypeData.skills)[0]), null, role)
  }

  // --- every frame

  override OnEcsUpdate(elapsed: number): void {
    const role = this.m_pMyEntity
    // A hidden panel leaves bagDirty set, so changes made meanwhile reach the slots on the first
    // frame after it is shown.
    if (!this.visible || !role?.isRole()) return
    this.skillBtn.ecsUpdate(role.attributeComp, elapsed)
    this.doorBtn.OnEcsUpdate()
    this.runBtn.update()
    // Runs before the slots' own updates, so that they work with the new contents in the same
    // frame. The same holds for offers that the walk ends.
    this.refreshBag(role)
    this.endOffersByWalk(role)
    for (const slot of this.itemSlots) slot.OnEcsUpdate(elapsed)
    for (const slot of this.keySlots) slot.OnEcsUpdate()
    this.top.update()
    this.centre.update()
    // Compared with false, so a missing setting counts as shown. Either the instance or the guide
    // can hide the button.
    this.drop.button.visible = CombatApi.battleProxy.instanceTypeData?.showDropBtn !== false && role.guideComp?.showDropBtn !== false
    this.hints.update()
  }

  /** Only a walk that begins ends them: on a phone one thumb steers while the other one chooses a slot. */
  private endOffersByWalk({ roleMoveComp: { isMove, userHandle } }: RoleEntity): void {
    // If the hero stands, walks and walks on over three frames, the offers end in the second one
    // only. An offer opened during a walk therefore survives until he stops and sets off again.
    const isWalking = isMove || userHandle
    if (isWalking && !this.wasWalking) this.resetOperationMode()
    this.wasWalking = isWalking
  }

  private refreshBag(role: RoleEntity): void {
    const owner = CombatApi.battleProxy.getRoleInfo(role.ownerBattleUserId)
    // The mark lies on the owner's info and is cleared here, so the slots are filled once for each
    // change and not every frame.
    if (!owner?.bagDirty) return
    owner.bagDirty = false
    for (const [i, slot] of this.itemSlots.entries()) slot.setInfo(owner.getItemByIndex(CombatDefine.BAG_TYPE_ITEM, i))
    for (const [i, slot] of this.keySlots.entries()) slot.setInfo(owner.getItemByIndex(CombatDefine.BAG_TYPE_KEY, i))
  }

  // --- opening boxes, called by the joystick, the tutorial and the key that opens from afar

  stopOpenBox(userId: Id): void {
    this.centre.stopOpenBox(userId)
  }

  debugOpenBox(): void {
    this.centre.debugOpenBox()
  }

  /**
   * Takes its parameters from the method of CentreActions, so both signatures stay the same.
   */
  checkOpenBox(...test: Parameters<CentreActions['checkOpenBox']>): boolean {
    return this.centre.checkOpenBox(...test)
  }

  // --- what the slots offer

  setItemOperationMode(mode: BattleBagItemOperationMode, levelLimit = 0): void {
    // Switches the drop button off for every mode, even DROP. onDropBtnClick turns it on again
    // afterwards.
    this.drop.isOn = false
    this.restartOfferTimer()
    for (const slot of this.itemSlots) slot.setOperationMode(mode, levelLimit)
  }

  /**
   * Starts no timer of its own. When both setters are called for dropping, the timer of the item
   * slots ends the offer of the key slots too.
   */
  setKeyOperationMode(mode: BattleBagItemOperationMode): void {
    this.drop.isOn = false
    for (const slot of this.keySlots) slot.setOperationMode(mode)
  }

  /**
   * May be called when nothing is offered, as bind() and the start of each walk do. It also runs
   * when the timer fires, which brings offerTimer back to 0.
   */
  resetOperationMode(): void {
    CombatApi.scope.cancel(this.offerTimer)
    this.offerTimer = 0
    this.drop.isOn = false
    for (const slot of this.itemSlots) slot.resetOperationMode()
    for (const slot of this.keySlots) slot.resetOperationMode()
    // Hides the area only in the mode that belongs to such offers. In another mode it may be in
    // use by a button that is being aimed.
    if (this.cancelArea?.showMode === CancelBtnConfig.delayAutoRemove) this.cancelArea.visible = false
  }

  private onDropBtnClick(): void {
    // Has to be read before resetOperationMode, which clears it.
    const wasOn = this.drop.isOn
    CombatApi.hud(EcsDefine.HUD_CHAT_UI)?.hideAll()
    CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.hideMenuUI()
    this.resetOperationMode()
    if (wasOn) {
      // The player has ended the offer himself: the next tap on a slot is meant for its item.
      for (const slot of this.itemSlots) slot.endAnsweredOffer()
      return
    }
    this.setItemOperationMode(BattleBagItemOperationMode.DROP)
    this.setKeyOperationMode(BattleBagItemOperationMode.DROP)
    // Must come last, because each of the two setters above switches it off.
    this.drop.isOn = true
  }

  /**
   * Handling an item prolongs an offer that is running but doesn't open one: if it began at 0 and
   * an item is handled at 2000, it ends at 5000 instead of 3000.
   */
  onHandleItem(): void {
    if (this.offerTimer) this.restartOfferTimer()
  }

  private restartOfferTimer(): void {
    // The former timer would otherwise still fire and end the new offer too early.
    CombatApi.scope.cancel(this.offerTimer)
    this.offerTimer = CombatApi.scope.once(() => this.resetOperationMode(), OFFER_TIME_MS)
  }

  /**
   * 0 is a valid result, the first key slot, so callers have to compare with undefined and not
   * test for a truthy value.
   */
  getTouchedKeyBagIndex(point: Vec2): number | undefined {
    const index = this.keySlots.findIndex((slot) => slot.isTouchInArea(point))
    return index < 0 ? undefined : index
  }
}

bindToBattleUi(BattleHumanControlUI, BATTLE_UI, 'HumanControlUI')
