/*
 * Takes a finger that lands in the click area and turns it into steering through `MyJoystick`,
 * brightening while held and fading back to its rest point afterwards. `init` must come first,
 * since it sets the area, the mode and the rest point. `GlobalValue.gameStart` decides whether a
 * touch reaches the base class or is only remembered by its id.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { KeyLights } from '#battle/hud/panel/joystick/KeyLights'
import { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import { touchIn } from '#battle/hud/pieces/touches'
import { Config } from '#common/Config'
import { MyJoystickMode } from '#common/define/MyJoystickMode'
import { GlobalValue } from '#common/GlobalValue'
import type { RawTouch } from '#platform/engine/input'
import type { Vec2 } from '#platform/util/geometry'

const REST_ALPHA = 0.2
const FADE_SECONDS = 0.5

/** Moves the hero. Before the battle starts it only notes the finger, which steers as soon as play begins. */
export class BattleMoveJoystick extends MyJoystick {
  private lights!: KeyLights
  private m_pRestPoint: Vec2 = { x: 0, y: 0 }

  override onConstruct(): void {
    super.onConstruct()
    this.getController('c1').selectedIndex = !Config.isPhone
    this.lights = new KeyLights(this, 'lettersAndArrows')
  }

  /**
   * The caller's second argument is skipped and worked out from the art: a background 200 wide and
   * a thumb of 80 give 60, which keeps the thumb's rim within the background's.
   */
  override init(...[touchRadius, , mode, lockHorizontal, lockVertical, clickComp]: Parameters<MyJoystick['init']>): void {
    super.init(touchRadius, (this.bg.width - this.thumb.width) / 2, mode, lockHorizontal, lockVertical, clickComp)
    this.initRestPointData()
    this.alpha = REST_ALPHA
  }

  /**
   * Call it again after the layout has moved the joystick, or the next release takes it back to
   * the old place.
   */
  initRestPointData(): void {
    this.m_pRestPoint = { x: this.x, y: this.y }
  }

  resetJoystickPos(): void {
    this.setPosition(this.m_pRestPoint.x, this.m_pRestPoint.y)
  }

  override dispose(): void {
    this.lights.dispose()
    super.dispose()
  }

  override onTouchDown(touch: RawTouch): boolean {
    const area = this.clickComp
    if (!area?.node.hits(touch.x, touch.y)) return false
    const point = touchIn(area, touch)
    const jumps = this.joystickMode === MyJoystickMode.Free
    if (!GlobalValue.gameStart) {
      if (jumps) this.setPosition(point.x, point.y)
      this.touchId = touch.id
      return true
    }
    if (!super.onTouchDown(touch)) return false
    this.fade(REST_ALPHA, 1, FADE_SECONDS)
    if (jumps) this.setPosition(point.x, point.y)
    return true
  }

  protected override onTouchMove(touch: RawTouch): void {
    if (GlobalValue.gameStart) super.onTouchMove(touch)
  }

  protected override onTouchUp(touch: RawTouch): boolean {
    if (!GlobalValue.gameStart) this.touchId = 0
    if (!super.onTouchUp(touch)) return false
    // Starts from the present alpha, because a quick release can come before the fade-in has
    // reached 1.
    this.fade(this.alpha, REST_ALPHA, FADE_SECONDS)
    // The next drag begins at the usual place, wherever this one has led the joystick.
    this.resetJoystickPos()
    return true
  }

  /**
   * `onTouchDown` has already tested the press against the click area.
   */
  protected override checkTouchable(): boolean {
    return true
  }

  /** In free mode the whole joystick jumps to the finger. */
  protected override get isCentredOnFinger(): boolean {
    return false
  }
}

bindToBattleChild(BattleMoveJoystick, 'UISkin', 'joystickUI/ui')
