/** Items that are thrown at a place or fired along an arrow. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { HinderType, hinderMask } from '#battle/geometry/HinderType'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { ItemUseParam } from '#battle/scripts/itemUse/BaseItemUse'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { isBlocked } from '#battle/scripts/itemUse/itemObstacles'

/** `obstacle` in the table cell. With any other value, tables block the way, too. */
enum Obstacle {
  none = 0,
  tall = 2,
}

const TALL = hinderMask(HinderType.WALL, HinderType.DOOR, HinderType.LOCK_DOOR)
const TALL_AND_LOW = TALL | hinderMask(HinderType.TABLE, HinderType.TABEL_SP)

/** Thrown at a place in a circle, unless an obstacle is in between. */
export class itemUse_1004 extends BaseItemUse<ItemUseParam & { obstacle?: Obstacle }> {
  override arrowDefautSelectarget(): void {
    this.doAreaCircleDistanceTarget()
    this.moveCheckAreaCircleComp(false, null)
  }

  protected override moveCheckAreaCircleComp(isOverCancel: boolean, joystick: MyJoystick | null): void {
    this.followThumb(joystick)
    this.circle?.setType(Number(isOverCancel || this.isMarkBlocked()))
  }

  protected override checkJoystickTouchEndOther(): boolean {
    return !this.isMarkBlocked()
  }

  private isMarkBlocked(): boolean {
    const { position, markPlace } = this
    const obstacle = this.m_pParam?.obstacle
    if (obstacle === Obstacle.none || !position || !markPlace) return false
    return isBlocked({ x: position.sceneX, y: position.sceneY }, markPlace, obstacle === Obstacle.tall ? TALL : TALL_AND_LOW)
  }
}

/** The mark follows the nearest target until the player moves the stick. */
export class itemUse_1012 extends itemUse_1004 {
  override OnEcsUpdate(elapsedMs: number): void {
    super.OnEcsUpdate(elapsedMs)
    if (!this.m_pJoyStickMoveFlag && this.circle?.parent) this.arrowDefautSelectarget()
  }
}

export class itemUse_1011 extends BaseItemUse {
  override arrowDefautSelectarget(): void {
    this.doArrowMinDistanceTarget()
  }
}

/** The arrow follows the nearest target until the player moves the stick. */
export class itemUse_1013 extends itemUse_1011 {
  override OnEcsUpdate(elapsedMs: number): void {
    super.OnEcsUpdate(elapsedMs)
    if (!this.m_pJoyStickMoveFlag && this.arrow?.parent) this.doArrowMinDistanceTarget()
  }
}

registerScripts({ itemUse_1004, itemUse_1011, itemUse_1012, itemUse_1013 })
