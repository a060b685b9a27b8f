import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { pointAlong } from '#battle/frames/displacement'
import { HinderType, hinderMask } from '#battle/geometry/HinderType'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import type { ItemUseParam } from '#battle/scripts/itemUse/BaseItemUse'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { reachByField, reachByOutlines } from '#battle/scripts/itemUse/itemObstacles'
import { battleTimeOf, passedTime } from '#common/BattleTime'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** Row of the role action table. */
const CHARGE_ACTION = 10_501
/** Smaller turns, in radians, aren't reported to the server. */
const MIN_REPORTED_TURN = 0.05
/** The scripts that zoom during a charge. Their names are the keys of their scales. */
const ZOOM_SCRIPTS = ['comm_1005', 'comm_1006']
const STOPS_BEAM = hinderMask(HinderType.DOOR, HinderType.LOCK_DOOR, HinderType.TABLE, HinderType.WALL)

/** Charges while the finger is on the slot, and fires along the arrow when the finger is lifted. */
export class itemUse_1008 extends BaseItemUse<ItemUseParam & { statusId?: number }> {
  /** The direction that is sent with the release. */
  private m_pOldRadian = 0
  /** The item's remaining uses at the last release. */
  private m_pNumWhenSend = 0
  /** Whether the hero's facing has to be unlocked when the arrow is hidden. */
  private localAngleFstFlag = false
  /** Whether the charge has been ended since the hero went down. */
  private hurtInfloorFlag = false
  private hasCharged = false
  private isCharging = false

  override OnUserTouchBegin(): boolean {
    const item = this.m_pInfo
    if (!this.checkCanUse(true) || !item || Math.max(item.useCD, item.useEndTime) > passedTime()) return false
    this.resetSendData()
    this.useItem(false)
    this.isCharging = this.hasCharged = this.localAngleFstFlag = true
    // The last release is settled.
    this.m_pNumWhenSend = 0
    return true
  }

  override arrowDefautSelectarget(): void {
    this.doArrowMinDistanceTarget()
    const { arrow, hero } = this
    if (!arrow || !hero) return
    hero.displayComp.mustAngle = -arrow.rotation
    this.m_pOldRadian = CombatMath.deg2Rad((arrow.rotation - 90) % 360)
    this.sendDirection(this.m_pOldRadian)
  }

  override OnJoystickTouchBegin(data: JoystickData, isOverCancel: boolean, joystick: MyJoystick): void {
    if (!Number.isNaN(data.radian)) this.m_pOldRadian = data.radian
    super.OnJoystickTouchBegin(data, isOverCancel, joystick)
  }

  override OnJoystickTouchMove(data: JoystickData, isOverCancel: boolean, joystick: MyJoystick): void {
    super.OnJoystickTouchMove(data, isOverCancel, joystick)
    if (!(Math.abs(data.radian - this.m_pOldRadian) >= MIN_REPORTED_TURN)) return
    this.m_pOldRadian = data.radian
    this.updateDir(data, joystick)
  }

  /** Does nothing, because the item is fired by the release of the slot. */
  override OnJoystickTouchEnd(): boolean {
    this.joyStickData = null
    this.unlockFacing()
    return true
  }

  override OnUserTouchEnd(): boolean {
    if (!this.endCharge()) return false
    this.unlockFacing()
    this.m_pNumWhenSend = this.m_pInfo?.useCnt ?? 0
    CombatApi.link.requests.finishEnergyStorageItem({ radian: this.m_pOldRadian })
    return true
  }

  override UserTouchEndCancle(): void {
    if (this.endCharge()) CombatApi.link.requests.cancelUseItem()
  }

  override OnEcsUpdate(elapsedMs: number): void {
    super.OnEcsUpdate(elapsedMs)
    if (this.localAngleFstFlag && this.arrow && !this.arrow.parent) {
      this.localAngleFstFlag = false
      this.unlockFacing()
    }
    const { isDown } = this
    if (isDown && !this.hurtInfloorFlag) this.restData()
    this.hurtInfloorFlag = isDown
    this.adjustArrowLength(this.m_pOldRadian)
    if ((this.m_pInfo?.useCD ?? 0) > passedTime()) this.arrow?.removeFromParent()
    this.resumeCharge()
  }

  override reconnect(): number {
    // If the item was released while the connection was lost, the push that ends the zoom is missing.
    if (this.m_pInfo && this.m_pNumWhenSend > this.m_pInfo.useCnt) {
      this.restData()
      this.m_pNumWhenSend = -1
    }
    if (!this.arrow?.parent || !this.joyStickData || this.attributeComp?.serverUseItemInfo) return 0
    this.isCharging = false
    this.joyStickData = null
    this.restData()
    return 1
  }

  override dispose(): void {
    if (this.isDown) this.restoreView()
    this.unlockFacing()
    super.dispose()
  }

  protected override arrowReach(from: Vec2, radian: number, length: number): number {
    const byOutlines = reachByOutlines(from, pointAlong(from, radian, length), this.m_pParam?.collisionRadius || 1, STOPS_BEAM)
    return Math.min(byOutlines, reachByField(from, radian, length, CombatApi.meshMap))
  }

  /** Ends the charge. Returns false if there is none that was begun here. */
  private endCharge(): boolean {
    if (!this.isCharging) return false
    this.isCharging = false
    const reported = this.attributeComp?.serverUseItemInfo
    if (reported) reported.energyStorageTimeoutTime = 0
    return true
  }

  private get isDown(): boolean {
    return this.hasCharged && this.attributeComp?.hurtInfloor === true
  }

  /** Handles a charge in the snapshot of a reconnect: it continues if the finger is still down, and is cancelled otherwise. */
  private resumeCharge(): void {
    const { hero } = this
    const reported = hero?.attributeComp.serverUseItemInfo
    if (!hero || !reported?.energyStorageTimeoutTime || String(reported.itemUid) !== String(this.m_pInfo?.uid)) return
    if (this.joyStickData) {
      if (this.arrow?.parent && !hero.roleActionComp.isActing) hero.roleActionComp.setAction(CHARGE_ACTION)
      return
    }
    if (passedTime() < battleTimeOf(reported.energyStorageTimeoutTime)) CombatApi.link.requests.cancelUseItem()
    reported.energyStorageTimeoutTime = 0
  }

  private restData(): void {
    this.restoreView()
    if (this.m_pParam?.statusId) this.hero?.statusComp.removeStatus(this.m_pParam.statusId)
    this.unlockFacing()
  }

  private restoreView(): void {
    CombatApi.isMapMoveLerp = true
    for (const key of ZOOM_SCRIPTS) SceneViewPortMgr.inst.removeScale(key)
    this.hero?.fanViewComp?.removeFanScope(CombatDefine.VIEW_SCOPE_TYPE_BY_SCRIPT)
  }

  private unlockFacing(): void {
    if (this.hero) this.hero.displayComp.localAngleFst = false
  }
}

registerScripts({ itemUse_1008 })
