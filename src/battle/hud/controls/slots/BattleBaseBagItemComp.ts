/*
 * Runs one bag slot: it shows an item with its cool-down and turns touches into operations on that
 * item. setInfo fills the slot and creates the item's scripts, and OnEcsUpdate then redraws it.
 * touchState links the touch handlers: onPress sets it, onMove and the frame update may change it,
 * and onRelease clears it and lets releaseActionFor choose what handleOperation runs. Drags begin
 * in the frame update, not in a touch handler. rest ends whatever a finger has started, and has to
 * run before the item or its scripts go away.
 */
import { guideClientBattle } from '#battle/context/battleKind'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus, isPlaying, logAction } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { AimingButton } from '#battle/hud/controls/aim/AimingButton'
import { ControlsLook, createScript, RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { IconDrag } from '#battle/hud/controls/slots/IconDrag'
import { exchangeForGroundItem, mayDrop } from '#battle/hud/controls/slots/OperationOffer'
import { BattleMiscMgr } from '#battle/hud/panel/BattleMiscMgr'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { BaseItemPromptScript } from '#battle/scripts/itemUse/BaseItemPromptScript'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { passedTime } from '#common/BattleTime'
import { BattleBagItemOperationMode, BundleDefine, LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { CMD } from '#net/CMD'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ItemTips } from '#widgets/cells/ItemTips'
import { selectPage } from '#widgets/selectPage'

/** States of a touch on a slot. */
enum TouchState {
  /**
   * No touch that counts, so a release does nothing and no drag can start.
   */
  none,
  /** The release runs the slot's mode. */
  accepted,
  /** The item has just been used: the touch can only become a drag. */
  blocked,
  /** The item was on cooldown: the release uses it if that is over by then. */
  cooling,
  /** The touch aims the item, and can't become a drag any more. */
  aiming,
  /**
   * The icon follows the finger, and the release either drops the item or just puts the icon back.
   */
  dragging,
}

/** A finger that aims and has moved this far can't start a drag any more. */
const AIM_DISTANCE = 36
/** An icon that is released this far from the press is dropped. */
const DROP_DISTANCE = 48
/**
 * How far the tips reach over the slot from its top left corner, on both axes.
 */
const TIPS_OVERLAP = 50

interface ReleaseContext {
  mode: BattleBagItemOperationMode
  /** The mode at the press. */
  pressedMode: BattleBagItemOperationMode
  /** From the press to the release. */
  distance: number
  areTipsOpen: boolean
  isOverCancel: boolean
  isGray: boolean
}

/** What a release does: one of the slot's operations, or nothing. */
function releaseActionFor(
  touchState: TouchState,
  { mode, pressedMode, distance, areTipsOpen, isOverCancel, isGray }: ReleaseContext,
): BattleBagItemOperationMode | 'nothing' {
  // A drag is settled by distance alone, whatever the mode: released 60 away the item is dropped,
  // at exactly 48 or over the cancel area it is kept.
  if (touchState === TouchState.dragging) return distance > DROP_DISTANCE && !isOverCancel ? BattleBagItemOperationMode.DROP : 'nothing'
  // A mode that changed while the finger was down voids the touch, so a press meant as a use can't
  // end as an exchange.
  if (touchState === TouchState.none || touchState === TouchState.blocked || isOverCancel || mode !== pressedMode) return 'nothing'
  if (touchState === TouchState.cooling && isGray) return 'nothing'
  // A press that has opened the item's tips doesn't use the item.
  return areTipsOpen && mode === BattleBagItemOperationMode.USE ? 'nothing' : mode
}

/** One item of the bag. A touch uses, drops, exchanges or offers it; using is left to the item's script. */
export abstract class BattleBaseBagItemComp extends AimingButton {
  operationMode = BattleBagItemOperationMode.USE
  info: BagItemInfo | null = null
  protected canDrag = true
  private m_pUseItemScipt: BaseItemUse | null = null
  private m_pItemPromptScript: BaseItemPromptScript | null = null
  private m_pItemTips: ItemTips | undefined
  /**
   * Created when an item first asks for it, then kept for later items. clearInfo only hides it.
   */
  private m_pHandMcUI: FuiObject | null = null
  private cdProgress!: FuiProgressBar
  private m_pUIType = ControlsLook.Playing
  protected readonly stickPlace = { x: 72, y: 68 }
  private touchState = TouchState.none
  private pressedMode = BattleBagItemOperationMode.USE
  private readonly drag = new IconDrag()

  override onConstruct(): void {
    super.onConstruct()
    this.cdProgress = this.getChild('cdProgress')
    // showCoolDown passes a share from 0 to 1, so the bar has to end at 1.
    this.cdProgress.max = 1
    this.showPlain()
  }

  private showPlain(): void {
    for (const look of ['gay', 'num', 'cancel']) selectPage(this, look, false)
    this.showCoolDown(0)
  }

  // --- the item

  /** Returns whether the slot now holds an item that it didn't hold before. */
  setInfo(info: BagItemInfo | null | undefined): boolean {
    // Compared by identity, with undefined counting as null. Setting the same object again leaves
    // its scripts and a touch under way alone.
    if ((info ?? null) === this.info) return false
    this.clearInfo()
    if (!info) return false
    this.info = info
    if (info.typeData?.needJoystick) this.createJoystick(this.name === 'item0' ? CommConfig.inst.pcJoystickRadiusDown : undefined)
    this.createScripts(info)
    this.picture.show(BundleDefine.ITEM_ICON, info.typeData?.battleBagIcon)
    return true
  }

  clearInfo(): void {
    // Has to come first: ending a drag or aiming still uses the item and its use script, which are
    // dropped below.
    this.rest()
    this.info = null
    this.m_pUseItemScipt?.dispose()
    this.m_pItemPromptScript?.destory()
    this.m_pUseItemScipt = this.m_pItemPromptScript = null
    this.picture.clear()
    this.showPlain()
    for (const part of [this.cdTxt.field, this.promptUI, this.m_pHandMcUI]) if (part) part.visible = false
  }

  /** Ends what a finger has started: aiming, a drag, a long press. */
  rest(): void {
    // Tests the old state, so it must stand before the reset on the next line.
    if (this.touchState === TouchState.dragging) this.endDrag()
    this.touchState = TouchState.none
    this.endAiming()
    this.hideCancelArea()
    this.showPressed(false)
    this.longPress.end()
    if (this.areTipsOpen) this.m_pItemTips?.removeFromParent()
  }

  changeUIType(look: ControlsLook): void {
    this.m_pUIType = look
    this.rest()
  }

  reconnect(): void {
    // Only an answer of exactly 1 ends the touch; without a script nothing happens.
    if (this.m_pUseItemScipt?.reconnect() === 1) this.rest()
  }

  override dispose(): void {
    this.m_pUseItemScipt?.dispose()
    this.m_pItemPromptScript?.destory()
    this.m_pUseItemScipt = this.m_pItemPromptScript = null
    super.dispose()
  }

  protected abstract createBubble(): FuiComponent

  private createScripts(info: BagItemInfo): void {
    const use = info.curTypeData?.doUseItemClientScripts
    // An item without a configured script gets a plain BaseItemUse. Without curTypeData there is
    // no use script at all, which is why the calls to it are optional.
    if (info.curTypeData) this.m_pUseItemScipt = use ? createScript<BaseItemUse>(use, '') : new BaseItemUse()
    this.m_pUseItemScipt?.initData(info, use?.param)
    const hint = info.typeData?.useItemPromptClientScript
    // This is decided once, when the item enters the slot. A hint skipped here isn't tried again
    // while the same item stays.
    if (!hint || !this.safetyCheck()) return
    const script = createScript<BaseItemPromptScript>(hint, 'BattleBaseBagItemComp/createPromptScript/')
    // A truthy answer means that the hint isn't wanted, so the script is destroyed before a bubble
    // is made for it.
    if (script.OnInitData(String(hint.name), hint.param, info)) {
      script.destory()
      return
    }
    script.setUI(this.createBubble())
    this.m_pItemPromptScript = script
  }

  // --- every frame

  OnEcsUpdate(elapsed: number): void {
    const { info } = this
    if (!info) return
    const isInUse = info.useEndTime > passedTime()
    this.updateCoolDown(info)
    this.updateTips(info, elapsed)
    this.updateDrag(info)
    // Ends aiming if the item becomes gray while the joystick is still up.
    if (this.isGray && this.m_pJoystick?.visible) this.rest()
    selectPage(this, 'cancel', isInUse)
    if (isInUse) this.hideCancelArea()
    this.m_pUseItemScipt?.OnEcsUpdate(elapsed)
    this.updateHints(info, elapsed)
    selectPage(this, 'num', info.useCnt > 1 && !isInUse)
    this.useCntTxt.show(info.useCnt)
    // A count of 99 keeps its full size, and from 100 on the text shrinks to 0.8.
    this.useCntTxt.field.scaleX = this.useCntTxt.field.scaleY = info.useCnt >= 100 ? 0.8 : 1
  }

  /** True during a cooldown. Computed from the time, not read from the controller, because a second tap may come before the next frame. */
  private get isGray(): boolean {
    // The later of the two times decides. Without the fallback to 0, a missing useCD would make
    // Math.max return NaN, and the item would not be gray even with sendTime still ahead.
    return !!this.info && Math.max(this.info.sendTime, this.info.useCD || 0) > passedTime()
  }

  private updateCoolDown(info: BagItemInfo): void {
    const left = info.useCD - passedTime()
    selectPage(this, 'gay', this.isGray)
    this.cdTxt.field.visible = left > 0
    // useCD is the time when the cool-down ends, so useCD minus useTime is its whole length. Used
    // at 10000 and ready at 14000, the item has 1000 left at 13000, and the bar shows 0.25.
    this.showCoolDown(left > 0 ? left / (info.useCD - info.useTime) : 0)
    if (left > 0) this.cdTxt.showSeconds(left, left <= 1000)
    else info.useCD = 0
  }

  private showCoolDown(share: number): void {
    this.cdProgress.visible = share > 0
    // Capped at 1, for the case that more time is left than the whole length.
    this.cdProgress.value = Math.min(share, 1)
  }

  private get areTipsOpen(): boolean {
    // The field keeps its reference after the tips have been removed, so being on stage is what
    // counts.
    return !!this.m_pItemTips?.onStage
  }

  private updateTips({ curTypeData, typeData }: BagItemInfo, elapsed: number): void {
    const touch = this.longPress.advance(elapsed, CommConfig.inst.battleItemTipsTime)
    const tips = touch && BattleMiscMgr.instance.createItemTips(curTypeData, true, !typeData?.cdShowTips, touch)
    if (!tips) return
    const { x, y } = this.localToGlobal()
    // With the slot at x 600 and tips 300 wide, x becomes 350, and the right edge lies at 650, 50
    // inside the slot.
    tips.setPosition(x - tips.width + TIPS_OVERLAP, y - tips.height + TIPS_OVERLAP)
    this.m_pItemTips = tips
  }

  private updateHints(info: BagItemInfo, elapsed: number): void {
    // A truthy result means that the hint is finished, so it is destroyed and not updated again.
    if (this.m_pItemPromptScript?.update(elapsed)) {
      this.m_pItemPromptScript.destory()
      this.m_pItemPromptScript = null
    }
    if (info.showHandMc && !this.m_pHandMcUI) {
      this.m_pHandMcUI = createBattleUi('HandComEx')
      if (this.m_pHandMcUI) this.addChild(this.m_pHandMcUI).setPosition(75, 65)
    }
    if (this.m_pHandMcUI) this.m_pHandMcUI.visible = info.showHandMc
    // Runs on every update while there is a prompt text, so createBubble has to cope with repeated
    // calls.
    if (info.usePromptDesc) this.createBubble().getChild('txt').text = info.usePromptDesc
    if (this.promptUI) this.promptUI.visible = !!info.usePromptDesc
  }

  // --- touches

  safetyCheck(): boolean {
    return this.m_pUIType === ControlsLook.Playing && isPlaying()
  }

  /** Whether a request would reach the server. */
  isPomeloConnected(): boolean {
    // A guide battle needs only the first connection; any other battle needs its own socket as
    // well.
    return !!CMD.instance.clientPomelo?.isConnected() && (guideClientBattle() || !!CombatApi.link.m_pBattleScoket?.isConnected())
  }

  protected onRightButtonDown(): void {}

  protected onPress(touch: RawTouch): void {
    const { info } = this
    this.touchState = TouchState.none
    // Forgets the tips of an earlier press, so that areTipsOpen speaks only of tips opened by this
    // one.
    this.m_pItemTips = undefined
    if (!info) return
    if (touch.button === RIGHT_BUTTON) {
      if (this.safetyCheck() && mayDrop()) this.onRightButtonDown()
      return
    }
    // Stands before the safety check, so a spectator can open tips too. For a player, an item with
    // cdShowTips opens them only during its cool-down, any other item at any time.
    if (this.m_pUIType === ControlsLook.Watching || !info.typeData?.cdShowTips || info.useCD > passedTime()) this.longPress.begin(touch)
    if (!this.safetyCheck() || !this.isPomeloConnected()) return
    this.drag.press(touch)
    // Remembered so that the release can tell whether the mode has changed in between.
    this.pressedMode = this.operationMode
    this.touchState = this.operationMode === BattleBagItemOperationMode.USE ? this.beginUse(info) : TouchState.accepted
    this.showPressed(this.touchState === TouchState.accepted)
  }

  private beginUse(info: BagItemInfo): TouchState {
    const script = this.m_pUseItemScipt
    // A use that is under way can be cancelled, although its cool-down has begun.
    const isCancelling = info.useEndTime > passedTime() && info.sendTime <= passedTime()
    // At time 5000 with useCD 9000, a sendTime of 5200 gives blocked and one of 4800 gives
    // cooling. With 4800 and a useEndTime of 6000, the press goes on to the script instead.
    if (this.isGray && !isCancelling) return info.sendTime > passedTime() ? TouchState.blocked : TouchState.cooling
    this.m_pItemPromptScript?.OnTouch()
    // The release tries again, and then tells the reason.
    if (!script?.OnUserTouchBegin()) return TouchState.accepted
    this.takeCancelArea()
    // The joystick appears only if the slot has one and the script asks for it now.
    if (this.m_pJoystick && script.checkNeedJoyStick()) {
      script.createUI(this.m_pUIScaleBox, this.m_pJoystick)
      script.arrowDefautSelectarget()
      this.m_pJoystick.visible = true
    }
    return TouchState.accepted
  }

  /** Whether a finger that moves aims, and doesn't mean to drop the item. That holds also if the item can't be used now, unless the hero is down. */
  private get isAimed(): boolean {
    return !!this.info?.typeData?.needJoystick && (!!this.m_pJoystick?.visible || !CombatApi.controlEntity?.attributeComp?.hurtInfloor)
  }

  protected onMove(touch: RawTouch): void {
    this.drag.move(touch)
    if (!this.info?.typeData?.cdShowTips) this.longPress.move(touch)
    if (this.drag.moveDist > AIM_DISTANCE && this.isAimed) {
      // At a distance of 40, an accepted touch on an aimed item turns into aiming, which
      // updateDrag ignores. A blocked or cooling one is given up altogether.
      if (this.touchState === TouchState.accepted) this.touchState = TouchState.aiming
      if (this.touchState === TouchState.blocked || this.touchState === TouchState.cooling) this.touchState = TouchState.none
    }
    if (this.touchState === TouchState.accepted || this.touchState === TouchState.aiming) this.m_pUseItemScipt?.OnUserTouchMove()
  }

  protected onRelease(touch: RawTouch): void {
    // Everything is read up front, because the next lines reset the state and hide the cancel
    // area, while the decision needs the values as they were at the release.
    const { touchState, operationMode: mode, pressedMode, areTipsOpen, isInCancel: isOverCancel, isGray } = this
    this.touchState = TouchState.none
    this.hideCancelArea()
    if (touchState === TouchState.dragging) this.endDrag()
    if (!this.safetyCheck()) return
    const action = releaseActionFor(touchState, { mode, pressedMode, distance: this.drag.moveDist, areTipsOpen, isOverCancel, isGray })
    if (action !== 'nothing') this.handleOperation(action, touch)
    else if (touchState === TouchState.accepted || touchState === TouchState.aiming) this.m_pUseItemScipt?.UserTouchEndCancle(touch)
  }

  protected onStickBegin(data: JoystickData, joystick: MyJoystick): void {
    this.m_pUseItemScipt?.OnJoystickTouchBegin(data, this.isInCancel, joystick)
    this.m_pUseItemScipt?.arrowDefautSelectarget()
  }

  protected onStickMove(data: JoystickData, joystick: MyJoystick): void {
    this.m_pUseItemScipt?.OnJoystickTouchMove(data, this.isInCancel, joystick)
  }

  protected onStickEnd(data: JoystickData): void {
    this.endAiming()
    // The second argument marks the aim as cancelled: over the cancel area, in another mode than
    // USE, or when the slot may not be operated.
    this.m_pUseItemScipt?.OnJoystickTouchEnd(data, this.isInCancel || this.operationMode !== BattleBagItemOperationMode.USE || !this.safetyCheck())
    this.releaseCancelArea()
  }

  private endAiming(): void {
    this.hideJoystick()
    // Takes the script off the display but keeps it, so the next press can use it again.
    this.m_pUseItemScipt?.removeFromParent()
  }

  // --- dragging

  private updateDrag(info: BagItemInfo): void {
    if (!this.canDrag || this.operationMode !== BattleBagItemOperationMode.USE) return
    // Blocked and cooling touches pass, so an item can be dragged out and dropped during its
    // cool-down.
    if (this.touchState === TouchState.none || this.touchState === TouchState.aiming) return
    if (this.touchState !== TouchState.dragging && this.drag.isDue) this.beginDrag(info)
    // Tested separately from the line above, so a drag that has just begun follows the finger in
    // the same frame.
    if (this.touchState === TouchState.dragging) this.drag.followFinger(this.m_pBox)
  }

  private beginDrag(info: BagItemInfo): void {
    const script = this.m_pUseItemScipt
    this.touchState = TouchState.dragging
    this.endAiming()
    // The bag icon gives way to the item's other icon for the length of the drag; endDrag brings
    // it back.
    this.picture.show(BundleDefine.ITEM_ICON, info.typeData?.icon, true)
    this.drag.pickUp(this.m_pBox)
    // The script sees both its stick and its touch end as cancelled, so picking up the icon
    // doesn't use the item.
    if (script?.checkNeedJoyStick()) script.OnJoystickTouchEnd(null, true)
    script?.UserTouchEndCancle()
  }

  private endDrag(): void {
    this.picture.show(BundleDefine.ITEM_ICON, this.info?.typeData?.battleBagIcon)
    this.drag.putBack(this.m_pBox)
  }

  // --- operations

  handleOperation(mode: BattleBagItemOperationMode, touch?: RawTouch): void {
    const { info } = this
    // Sent even if the slot turns out to be empty.
    hudBus().dispatchEvent(BattleEvent.HANDLE_ITEM)
    if (!info) return
    switch (mode) {
      case BattleBagItemOperationMode.USE:
        this.useItem(touch)
        break
      case BattleBagItemOperationMode.EXCHANGE:
        // Logged only if the exchange reports success, whereas a drop is logged as soon as it is
        // requested.
        if (exchangeForGroundItem(info, SoundEnum.ShiQuDaoJu)) logAction(LogId.Log_1019, info.typeData?.id)
        break
      case BattleBagItemOperationMode.TRANSFORM:
        hudBus().dispatchEvent(BattleEvent.TRANSFORM_ITEM, info)
        break
      case BattleBagItemOperationMode.DROP:
        // Only asks for the drop. The slot keeps its item until setInfo or clearInfo changes it.
        CombatApi.link.requests.dropItem(info.uid)
        logAction(LogId.Log_1015, info.typeData?.id)
        break
      default:
        // A mode without a case of its own performs nothing and puts the slot back to USE.
        this.operationMode = BattleBagItemOperationMode.USE
    }
  }

  protected useItem(touch?: RawTouch): void {
    // The script gets the end of the touch and decides what using means; without a script nothing
    // happens.
    this.m_pUseItemScipt?.OnUserTouchEnd(touch)
  }
}
