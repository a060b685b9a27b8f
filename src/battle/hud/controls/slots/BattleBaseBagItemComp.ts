import { guideClientBattle } from '#battle/context/battleKind'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus, isPlaying, logAction, passedTime } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { AimingButton } from '#battle/hud/controls/aim/AimingButton'
import type { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { clockwiseRing } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { createScript, RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { exchangeForGroundItem, mayDrop } from '#battle/hud/controls/slots/OperationOffer'
import { BattleMiscMgr } from '#battle/hud/panel/BattleMiscMgr'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { BaseItemPromptScript } from '#battle/scripts/itemUse/BaseItemPromptScript'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { BattleBagItemOperationMode, BundleDefine, LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { RawTouch } from '#platform/engine/input'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ItemTips } from '#widgets/cells/ItemTips'
import { selectPage } from '#widgets/selectPage'

/** States of a touch on a slot. */
enum Hold {
  none,
  /** The release runs the slot's mode. */
  accepted,
  /** The slot was grey: the touch can only become a drag. */
  grey,
  /** The script said no: the release tells why, or the touch becomes a drag. */
  refused,
  /** The touch aims the item, and can't become a drag any more. */
  aiming,
  dragging,
}

/** From the press: where aiming rules out a drag, where a drag begins, and where its release drops the item. */
const [AIM_DISTANCE, DRAG_DISTANCE, DROP_DISTANCE] = [36, 72, 48]
/** ms after which a resting finger picks the icon up. */
const DRAG_TIME = 1500
const TIPS_OVERLAP = 50

interface Circumstances {
  mode: BattleBagItemOperationMode
  /** From the press to the release. */
  distance: number
  areTipsOpen: boolean
  isOverCancel: boolean
}

/** What lifting the finger does: an operation, telling why the item can't be used, or nothing. */
function deedOf(hold: Hold, { mode, distance, areTipsOpen, isOverCancel }: Circumstances): BattleBagItemOperationMode | 'explain' | 'nothing' {
  if (hold === Hold.dragging) return distance > DROP_DISTANCE && !isOverCancel ? BattleBagItemOperationMode.DROP : 'nothing'
  // Who has pressed long enough to read about the item wanted just that.
  if (hold === Hold.none || hold === Hold.grey || areTipsOpen || isOverCancel) return 'nothing'
  return hold === Hold.refused ? 'explain' : mode
}

/** One item of the bag. A touch uses, drops, exchanges or offers it; using is left to the item's script. */
export abstract class BattleBaseBagItemComp extends AimingButton {
  operationMode = BattleBagItemOperationMode.USE
  info: BagItemInfo | null = null
  protected canDrag = true
  private m_pUseItemScipt: BaseItemUse | null = null
  private m_pItemPromptScript: BaseItemPromptScript | null = null
  private m_pItemTips: ItemTips | undefined
  private m_pHandMcUI: FuiObject | null = null
  private cdProgress!: BattleCircleBarUI
  /** 0 playing, 1 watching. */
  private m_pUIType = 0
  private hold = Hold.none
  /** Of the last release; the stick's own comes after it. */
  private deed: ReturnType<typeof deedOf> = 'nothing'
  private pressTime = 0
  /** Touches count y upwards. */
  private readonly pressAt = { x: 0, y: 0 }
  private readonly moved = { x: 0, y: 0 }
  private readonly home = { x: 0, y: 0, index: 0 }

  override onConstruct(): void {
    super.onConstruct()
    this.cdProgress = clockwiseRing(this, 'cdProgress')
  }

  // --- the item

  /** Tells whether it is another item than before. */
  setInfo(info: BagItemInfo | null | undefined): boolean {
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
    this.rest()
    this.info = null
    this.m_pUseItemScipt?.dispose()
    this.m_pItemPromptScript?.destory()
    this.m_pUseItemScipt = this.m_pItemPromptScript = null
    this.picture.clear()
    for (const look of ['gay', 'num', 'cancel']) selectPage(this, look, false)
    this.cdProgress.showShare(0)
    for (const part of [this.cdTxt.field, this.promptUI, this.m_pHandMcUI]) if (part) part.visible = false
  }

  /** Ends whatever a finger has begun. */
  rest(): void {
    if (this.hold === Hold.dragging) this.endDrag()
    this.hold = Hold.none
    this.endAiming()
    this.hideCancelArea()
    this.showPressed(false)
    this.longPress.end()
    if (this.areTipsOpen) this.m_pItemTips?.removeFromParent()
  }

  changeUIType(type: number): void {
    this.m_pUIType = type
    this.rest()
  }

  reconnect(): void {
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
    if (info.curTypeData) this.m_pUseItemScipt = use ? createScript<BaseItemUse>(use, '') : new BaseItemUse()
    this.m_pUseItemScipt?.initData(info, use?.param)
    const hint = info.typeData?.useItemPromptClientScript
    if (!hint || !this.safetyCheck()) return
    const script = createScript<BaseItemPromptScript>(hint, 'BattleBaseBagItemComp/createPromptScript/')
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
    if (this.isGray && this.m_pJoystick?.visible) this.rest()
    selectPage(this, 'cancel', isInUse)
    if (isInUse) this.hideCancelArea()
    this.m_pUseItemScipt?.OnEcsUpdate(elapsed)
    this.updateHints(info, elapsed)
    selectPage(this, 'num', info.useCnt > 1 && !isInUse)
    this.useCntTxt.show(info.useCnt)
    this.useCntTxt.field.scaleX = this.useCntTxt.field.scaleY = info.useCnt >= 100 ? 0.8 : 1
  }

  /** Asks the clock, not the button's look, because a second tap may come before the next frame. */
  private get isGray(): boolean {
    return !!this.info && Math.max(this.info.sendTime, this.info.useCD || 0) > passedTime()
  }

  private updateCoolDown(info: BagItemInfo): void {
    const left = info.useCD - passedTime()
    selectPage(this, 'gay', this.isGray)
    this.cdTxt.field.visible = left > 0
    this.cdProgress.showShare(left > 0 ? left / (info.useCD - info.useTime) : 0)
    if (left > 0) this.cdTxt.showSeconds(left, left <= 1000)
    else info.useCD = 0
  }

  private get areTipsOpen(): boolean {
    return !!this.m_pItemTips?.onStage
  }

  private updateTips({ curTypeData, typeData }: BagItemInfo, elapsed: number): void {
    const touch = this.longPress.advance(elapsed, CommConfig.inst.battleItemTipsTime)
    const tips = touch && BattleMiscMgr.instance.createItemTips(curTypeData, true, !typeData?.cdShowTips, touch)
    if (!tips) return
    const { x, y } = this.localToGlobal()
    tips.setPosition(x - tips.width + TIPS_OVERLAP, y - tips.height + TIPS_OVERLAP)
    this.m_pItemTips = tips
  }

  private updateHints(info: BagItemInfo, elapsed: number): void {
    if (this.m_pItemPromptScript?.update(elapsed)) {
      this.m_pItemPromptScript.destory()
      this.m_pItemPromptScript = null
    }
    if (info.showHandMc && !this.m_pHandMcUI) {
      this.m_pHandMcUI = createBattleUi('HandComEx')
      if (this.m_pHandMcUI) this.addChild(this.m_pHandMcUI).setPosition(75, 65)
    }
    if (this.m_pHandMcUI) this.m_pHandMcUI.visible = info.showHandMc
    if (info.usePromptDesc) this.createBubble().getChild('txt').text = info.usePromptDesc
    if (this.promptUI) this.promptUI.visible = !!info.usePromptDesc
  }

  // --- touches

  protected safetyCheck(): boolean {
    return this.m_pUIType === 0 && isPlaying()
  }

  protected onRightButtonDown(): void {}

  protected onPress(touch: RawTouch): void {
    const { info } = this
    this.hold = Hold.none
    this.m_pItemTips = undefined
    if (!info) return
    if (touch.button === RIGHT_BUTTON) {
      if (this.safetyCheck() && mayDrop()) this.onRightButtonDown()
      return
    }
    if (this.m_pUIType !== 0 || !info.typeData?.cdShowTips || info.useCD > passedTime()) this.longPress.begin(touch)
    if (!this.safetyCheck() || !isPomeloConnected()) return
    this.pressTime = now()
    Object.assign(this.pressAt, { x: touch.x, y: touch.y })
    this.moved.x = this.moved.y = 0
    this.hold = this.operationMode === BattleBagItemOperationMode.USE ? this.beginUse(info) : Hold.accepted
    this.showPressed(this.hold !== Hold.grey)
  }

  private beginUse(info: BagItemInfo): Hold {
    const script = this.m_pUseItemScipt
    // A use that is under way can be cancelled, although its cool-down has begun.
    const isCallOff = info.useEndTime > passedTime() && info.sendTime <= passedTime()
    if (this.isGray && !isCallOff) return Hold.grey
    this.m_pItemPromptScript?.OnTouch()
    if (!script?.OnUserTouchBegin()) return Hold.refused
    this.takeCancelArea()
    if (this.m_pJoystick && script.checkNeedJoyStick()) {
      script.createUI(this.m_pUIScaleBox, this.m_pJoystick)
      script.arrowDefautSelectarget()
      this.m_pJoystick.visible = true
    }
    return Hold.accepted
  }

  protected onMove(touch: RawTouch): void {
    this.moved.x = touch.x - this.pressAt.x
    this.moved.y = touch.y - this.pressAt.y
    if (!this.info?.typeData?.cdShowTips) this.longPress.move(touch)
    if (this.hold === Hold.accepted && this.m_pJoystick?.visible && this.moveDist > AIM_DISTANCE) this.hold = Hold.aiming
    if (this.hold === Hold.accepted || this.hold === Hold.aiming) this.m_pUseItemScipt?.OnUserTouchMove()
  }

  protected onRelease(touch: RawTouch): void {
    const { hold, operationMode: mode, moveDist: distance, areTipsOpen, isInCancel: isOverCancel } = this
    this.hold = Hold.none
    this.hideCancelArea()
    if (hold === Hold.dragging) this.endDrag()
    const isSafe = this.safetyCheck()
    this.deed = isSafe ? deedOf(hold, { mode, distance, areTipsOpen, isOverCancel }) : 'nothing'
    if (this.deed === 'explain') this.m_pUseItemScipt?.checkCanUse(true)
    else if (this.deed !== 'nothing') this.handleOperation(this.deed, touch)
    else if (isSafe && (hold === Hold.accepted || hold === Hold.aiming)) this.m_pUseItemScipt?.UserTouchEndCancle(touch)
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
    this.m_pUseItemScipt?.OnJoystickTouchEnd(data, this.deed !== BattleBagItemOperationMode.USE)
    this.releaseCancelArea()
  }

  private endAiming(): void {
    this.hideJoystick()
    this.m_pUseItemScipt?.removeFromParent()
  }

  // --- dragging

  private get moveDist(): number {
    return Math.hypot(this.moved.x, this.moved.y)
  }

  private updateDrag(info: BagItemInfo): void {
    if (!this.canDrag || this.hold === Hold.none || this.hold === Hold.aiming || this.operationMode !== BattleBagItemOperationMode.USE) return
    if (this.hold !== Hold.dragging && (this.moveDist > DRAG_DISTANCE || now() - this.pressTime > DRAG_TIME)) this.beginDrag(info)
    if (this.hold === Hold.dragging) this.m_pBox.setPosition(this.home.x + this.moved.x, this.home.y - this.moved.y)
  }

  private beginDrag(info: BagItemInfo): void {
    const { m_pBox: box, m_pUseItemScipt: script } = this
    this.hold = Hold.dragging
    this.endAiming()
    this.picture.show(BundleDefine.ITEM_ICON, info.typeData?.icon)
    Object.assign(this.home, { x: box.x, y: box.y, index: box.parent?.getChildIndex(box) })
    box.parent?.setChildIndex(box, box.parent.numChildren - 1)
    if (script?.checkNeedJoyStick()) script.OnJoystickTouchEnd(null, true)
    script?.UserTouchEndCancle()
  }

  private endDrag(): void {
    this.picture.show(BundleDefine.ITEM_ICON, this.info?.typeData?.battleBagIcon)
    this.m_pBox.setPosition(this.home.x, this.home.y)
    this.m_pBox.parent?.setChildIndex(this.m_pBox, this.home.index)
  }

  // --- operations

  handleOperation(mode: BattleBagItemOperationMode, touch?: RawTouch): void {
    const { info } = this
    hudBus().dispatchEvent(BattleEvent.HANDLE_ITEM)
    if (!info) return
    switch (mode) {
      case BattleBagItemOperationMode.USE:
        this.useItem(touch)
        break
      case BattleBagItemOperationMode.EXCHANGE:
        if (exchangeForGroundItem(info, SoundEnum.ShiQuDaoJu)) logAction(LogId.Log_1019, info.typeData?.id)
        break
      case BattleBagItemOperationMode.TRANSFORM:
        hudBus().dispatchEvent(BattleEvent.TRANSFORM_ITEM, info)
        break
      case BattleBagItemOperationMode.DROP:
        CombatApi.link.requests.dropItem(info.uid)
        logAction(LogId.Log_1015, info.typeData?.id)
        break
      default:
        this.operationMode = BattleBagItemOperationMode.USE
    }
  }

  protected useItem(touch?: RawTouch): void {
    this.m_pUseItemScipt?.OnUserTouchEnd(touch)
  }
}

function isPomeloConnected(): boolean {
  return guideClientBattle() || !!CombatApi.link.m_pBattleScoket?.isConnected()
}
