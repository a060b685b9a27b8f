/** Skills that are aimed at a place. */
import { CombatMath } from '#battle/context/CombatMath'
import { allCoffers, refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { AimParam } from '#battle/scripts/aimTargets'
import { aimCircle, obstaclesBetween } from '#battle/scripts/aimTargets'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import type { Vec2 } from '#platform/util/geometry'

interface CircleParam extends AimParam {
  /** Whether the mark follows its target until the player moves the stick. */
  update?: number
  /** Squared. */
  cofferDistance?: number
  desc?: string
}

/** Can't be aimed into an obstacle. */
class Cast_1004 extends BaseCast {
  protected override isBarred(place: Vec2): boolean {
    const from = this.positionComp
    // The outlines of the map's areas are ignored, because all places are inside them.
    return !!from && obstaclesBetween({ x: from.sceneX, y: from.sceneY }, place).some((poly) => poly.isHole && poly.isPointInside(place.x, place.y))
  }

  protected override checkJoystickTouchEndOther(): boolean {
    return this.m_pBattleAreaCircleComp?.curSelectIndex !== 1
  }
}

/** First aims at the nearest role. */
class Cast_1016 extends BaseCast<CircleParam> {
  override arrowDefautSelectarget(): void {
    if (this.m_pBattleAreaCircleComp && this.m_pParam) aimCircle(this.m_pBattleAreaCircleComp, this.m_pParam, this.m_pInfo.distance)
    this.colourCircle(false)
  }

  override OnEcsUpdate(elapsed: number): void {
    super.OnEcsUpdate(elapsed)
    if (this.m_pParam?.update && this.m_pBattleAreaCircleComp?.parent && !this.m_pJoyStickMoveFlag) this.arrowDefautSelectarget()
  }
}

/** Can't be aimed beside a coffer. */
class Cast_1017 extends Cast_1016 {
  protected override isBarred({ x, y }: Vec2): boolean {
    const least = this.m_pParam?.cofferDistance ?? 0
    return allCoffers().some(({ positionComp }) => CombatMath.getDistance({ sceneX: x, sceneY: y }, positionComp) < least)
  }

  protected override checkJoystickTouchEndOther(): boolean {
    return !this.isMarkBarred || refuse(this.m_pParam?.desc)
  }
}

registerScripts({ Cast_1004, Cast_1016, Cast_1017 })
