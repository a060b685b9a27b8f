/** Skills that are aimed with an arrow. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { hasRule } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { pointAlong } from '#battle/frames/displacement'
import { HinderType, hinderMask } from '#battle/geometry/HinderType'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { AimParam, TargetTest } from '#battle/scripts/aimTargets'
import { aimArrow, hasWantedHp, obstaclesBetween } from '#battle/scripts/aimTargets'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import { StatusDefine } from '#common/define/StatusDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const FURNITURE = [HinderType.WALL, HinderType.TABLE, HinderType.TABEL_SP]
/**
 * A mask names what stops the arrow, so a door is passed by leaving its type out.
 * `PASSES_LOCKED_DOORS` leaves out both door types.
 */
const STOPS_ALL = hinderMask(...FURNITURE, HinderType.DOOR, HinderType.LOCK_DOOR)
const PASSES_DOORS = hinderMask(...FURNITURE, HinderType.LOCK_DOOR)
const PASSES_LOCKED_DOORS = hinderMask(...FURNITURE)
const FACING_LOCK_MS = 150

/** First aims at the nearest role. */
class Cast_1000 extends BaseCast<AimParam> {
  override arrowDefautSelectarget(): void {
    if (this.m_pSkillArrowComp) aimArrow(this.m_pSkillArrowComp, this.m_pParam)
  }
}

/** First aims at the nearest downed role. */
class Cast_1012 extends BaseCast<AimParam> {
  override arrowDefautSelectarget(): void {
    // This test replaces the default one, so `hp` of the param has no effect here. Camp and range
    // still come from the param.
    if (this.m_pSkillArrowComp) aimArrow(this.m_pSkillArrowComp, this.m_pParam, (role) => role.attributeComp.hp <= 0 && !role.statusComp.isVisible)
  }
}

/** The role keeps facing the shot for a moment, even while it walks. */
class Cast_1013 extends Cast_1000 {
  private heldFor: number | null = null

  protected override cast(): void {
    super.cast()
    CombatApi.controlEntity?.displayComp?.flagAngleBool('Cast_1013')
    this.heldFor = FACING_LOCK_MS
  }

  override OnEcsUpdate(elapsed: number): void {
    super.OnEcsUpdate(elapsed)
    if (this.heldFor === null) return
    // The time is checked before it is reduced, so the lock ends one update after it has run out:
    // in steps of 50 ms, three updates bring 150 to 0 and the fourth unlocks.
    if (this.heldFor <= 0) this.unlockFacing()
    else this.heldFor -= elapsed
  }

  override destory(): void {
    // Must come first, because `super.destory` clears `m_pEntity`, through which the facing is
    // unlocked.
    this.unlockFacing()
    super.destory()
  }

  private unlockFacing(): void {
    this.heldFor = null
    this.m_pEntity?.displayComp?.unflagAngleBool('Cast_1013')
  }
}

/** The arrow ends at the first obstacle. */
class Cast_1010 extends BaseCast<AimParam> {
  override createUI(layer: FuiComponent | null, joystick: MyJoystick): void {
    super.createUI(layer, joystick)
    // Needs the arrow that `super.createUI` provides. It also replaces the NaN left by an earlier
    // `restArrowComp`.
    this.startAim()
  }

  override OnEcsUpdate(elapsed: number): void {
    super.OnEcsUpdate(elapsed)
    // The length is measured again in each update, because the role may walk while the stick
    // rests. NaN means that the aiming has ended.
    if (!Number.isNaN(this.m_pOldRadian)) this.adjustArrowLength(this.m_pOldRadian)
  }

  override restArrowComp(): void {
    this.m_pOldRadian = Number.NaN
    super.restArrowComp()
  }

  protected get colliderMask(): number {
    return STOPS_ALL
  }

  /** Turns the role to the arrow. */
  protected startAim(): void {
    const rotation = this.m_pSkillArrowComp?.rotation
    const display = CombatApi.controlEntity?.displayComp
    if (rotation === undefined || !display) return
    display.mustAngle = -rotation
    // A rotation of 90 gives radian 0 and a `mustAngle` of -90. Once the stick moves,
    // `OnJoystickTouchMove` overwrites the radian.
    this.m_pOldRadian = CombatMath.deg2Rad((rotation - 90) % 360)
  }

  private adjustArrowLength(radian: number): void {
    const role = CombatApi.controlEntity
    if (!this.m_pSkillArrowComp?.parent || !this.m_pSkillArrowComp.visible || !role?.isRole()) return
    const { distance } = this.m_pInfo
    const from = { x: role.positionComp.sceneX, y: role.positionComp.sceneY }
    const to = pointAlong(from, radian, distance)
    const stop = CombatApi.meshMap.pathTester.indicatorTester(from, to, role.roleMoveComp.collisionRadius, obstaclesBetween(from, to, this.colliderMask))
    // A stop that is 30 away in x and 40 in y gives a length of 50. A stop at the role's own place
    // gives 1, not 0.
    this.setArrowLength(Math.max(1, Math.hypot(stop.x - from.x, stop.y - from.y)))
  }
}

/** Like `Cast_1010`, but it passes through the same doors as the role. First aims at the nearest role, even if that is hidden and only revealed by a search. */
class Cast_1011 extends Cast_1010 {
  override arrowDefautSelectarget(): void {
    if (this.m_pSkillArrowComp) aimArrow(this.m_pSkillArrowComp, this.m_pParam, isSeenOrFound)
    // Calls the inherited method, since the override below is empty. The role turns only now that
    // the arrow has been aimed.
    super.startAim()
  }

  /**
   * Empty, so that `createUI` doesn't turn the role to an arrow that hasn't been aimed yet.
   */
  protected override startAim(): void {}

  protected override get colliderMask(): number {
    if (hasRule(CombatApi.controlEntity, StatusDefine.STATUS_TYPE_CORSS_DOOR)) return PASSES_DOORS
    return hasRule(CombatApi.controlEntity, StatusDefine.STATUS_TYPE_CORSS_LOCK_DOOR) ? PASSES_LOCKED_DOORS : STOPS_ALL
  }
}

/**
 * A role whose status has `isVisible` set passes only while it carries the search mark, such as
 * the one `Compass` adds. The other two conditions apply either way.
 */
const isSeenOrFound: TargetTest = (role, param) =>
  (!role.statusComp.isVisible || role.visibleComp.getShowInSmallMapByFlag(CombatDefine.MINMAP_SHOW_BY_SEARCH)) &&
  role.visibleComp.visible &&
  hasWantedHp(role, param)

registerScripts({ Cast_1000, Cast_1010, Cast_1011, Cast_1012, Cast_1013 })
