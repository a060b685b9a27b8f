import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { passedTime } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { pointAlong } from '#battle/frames/displacement'
import { HinderType, hinderMask } from '#battle/geometry/HinderType'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import type { ItemUseParam } from '#battle/scripts/itemUse/BaseItemUse'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { reachByField, reachByOutlines } from '#battle/scripts/itemUse/itemObstacles'
import { battleTimeOf } from '#common/BattleTime'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** Row of the role action table. */
const CHARGE_ACTION = 10_501
/** Radians; the server isn't told of smaller turns. */
const LEAST_TURN = 0.05
/** The scripts that zoom during a charge keep their scale under their names. */
const ZOOM_SCRIPTS = ['comm_1005', 'comm_1006']
const STOPS_BEAM = hinderMask(HinderType.DOOR, HinderType.LOCK_DOOR, HinderType.TABLE, HinderType.WALL)

/** Charges while the finger rests on the slot, and fires along the arrow when it lifts. */
export class itemUse_1008 extends BaseItemUse<ItemUseParam & { statusId?: number }> {
  /** The direction that goes out with the release. */
  private m_pOldRadian = 0
  /** Uses that the item had left at the last release. */
  private m_pNumWhenSend = 0
  /** The hero's facing is freed once the arrow has left the screen. */
  private localAngleFstFlag = false
  /** The present fall has been dealt with. */
  private hurtInfloorFlag = false
  private hasCharged = false
  private isCharging = false

  override OnUserTouchBegin(): boolean {
    const item = this.m_pInfo
    if (!this.checkCanUse(true) || !item || Math.max(item.useCD, item.useEndTime) > passedTime()) return false
    this.resetSendData()
    this.useItem(false)
    this.isCharging = this.hasCharged = this.localAngleFstFlag = true
    return true
  }

  override arrowDefautSelectarget(): void {
    this.doArrowMinDistanceTarget()
    const { arrow, hero } = this
    if (!arrow || !hero) return
    hero.displayComp.mustAngle = -arrow.rotation
    this.m_pOldRadian = CombatMath.deg2Rad((arrow.rotation - 90) % 360)
    this.updateDir(this.m_pOldRadian)
  }

  override OnJoystickTouchBegin(data: JoystickData, isOverCancel: boolean, joystick: MyJoystick): void {
    if (!Number.isNaN(data.radian)) this.m_pOldRadian = data.radian
    super.OnJoystickTouchBegin(data, isOverCancel, joystick)
  }

  override OnJoystickTouchMove(data: JoystickData, isOverCancel: boolean, joystick: MyJoystick): void {
    super.OnJoystickTouchMove(data, isOverCancel, joystick)
    if (!(Math.abs(data.radian - this.m_pOldRadian) >= LEAST_TURN)) return
    this.m_pOldRadian = data.radian
    if (joystick.visible) this.updateDir(data.radian)
  }

  /** The slot's own release fires the item, so the stick's does nothing. */
  override OnJoystickTouchEnd(): boolean {
    this.joyStickData = null
    this.freeFacing()
    return true
  }

  override OnUserTouchEnd(): boolean {
    if (!this.endCharge()) return false
    this.freeFacing()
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
      this.freeFacing()
    }
    const { isDown } = this
    if (isDown && !this.hurtInfloorFlag) this.restData()
    this.hurtInfloorFlag = isDown
    this.adjustArrowLength(this.m_pOldRadian)
    if ((this.m_pInfo?.useCD ?? 0) > passedTime()) this.arrow?.removeFromParent()
    this.settleReportedCharge()
  }

  override reconnect(): number {
    // The item was released while the connection was down, so the push that ends the zoom never came.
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
    this.freeFacing()
    super.dispose()
  }

  protected override arrowReach(from: Vec2, radian: number, length: number): number {
    const byOutlines = reachByOutlines(from, pointAlong(from, radian, length), this.m_pParam?.collisionRadius || 1, STOPS_BEAM)
    return Math.min(byOutlines, reachByField(from, radian, length, CombatApi.meshMap))
  }

  /** Ends the charge; returns false if no press of this script has begun one. */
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

  /** A charge that a reconnect's snapshot has reported goes on while the finger is down, and is cancelled otherwise. */
  private settleReportedCharge(): void {
    const { hero } = this
    const reported = hero?.attributeComp.serverUseItemInfo
    if (!hero || !reported?.energyStorageTimeoutTime || String(reported.itemUid) !== String(this.m_pInfo?.uid)) return
    if (this.joyStickData) {
      if (this.arrow?.parent && !hero.roleActionComp.actionTypeData) hero.roleActionComp.setAction(CHARGE_ACTION)
      return
    }
    if (passedTime() < battleTimeOf(reported.energyStorageTimeoutTime)) CombatApi.link.requests.cancelUseItem()
    reported.energyStorageTimeoutTime = 0
  }

  private restData(): void {
    this.restoreView()
    if (this.m_pParam?.statusId) this.hero?.statusComp.removeStatus(this.m_pParam.statusId)
    this.freeFacing()
  }

  private restoreView(): void {
    for (const key of ZOOM_SCRIPTS) SceneViewPortMgr.inst.removeScale(key)
    this.hero?.fanViewComp?.removeFanScope(CombatDefine.VIEW_SCOPE_TYPE_BY_SCRIPT)
  }

  private freeFacing(): void {
    if (this.hero) this.hero.displayComp.localAngleFst = false
  }
}

registerScripts({ itemUse_1008 })
