import type { KeyDirection } from '#battle/hud/panel/joystick/KeyboardJoystick'
import { KeyboardJoystick } from '#battle/hud/panel/joystick/KeyboardJoystick'
import type { JoystickData, StickState } from '#battle/hud/panel/joystick/stick'
import { readStick } from '#battle/hud/panel/joystick/stick'
import { touchIn } from '#battle/hud/pieces/touches'
import { MyJoystickMode } from '#common/define/MyJoystickMode'
import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { stopTweensOf, tween } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'

const OFF = -1
const REST_ALPHA = 0.5
const FADE_SECONDS = 0.4
const THUMB_RETURN_SECONDS = 0.2

/** Turns one finger's drag around its origin into "onTouchBegin", "onTouchMove" and "onTouchEnd", each with a new `JoystickData`. */
export class MyJoystick extends FuiComponent {
  /** Radians. */
  static readonly joyStickScensitity = 0.01

  bg!: FuiObject
  thumb!: FuiObject
  inited = false
  touchRadius = 200
  slideRadius = 66
  joystickMode: string = MyJoystickMode.Normal
  lockHorizontal = false
  lockVertical = false

  /** A press on this object starts a drag. */
  protected clickComp: FuiObject | null = null
  /** The finger that drives it; 0: none. */
  protected touchId = 0
  private dir: FuiObject | null = null
  /** The node whose events report that finger's moves and end. */
  private dragSource: SceneNode | null = null
  private keyboard: KeyboardJoystick | null = null
  /** A squared length: a finger that stays this near to where it came down moves nothing. */
  private m_pNoMoveRadius = OFF
  /** The finger hasn't left the no-move radius yet. */
  private m_pMoveFlag = false
  /** Smaller turns aren't sent. */
  private m_pJoyStickScensitity = OFF
  private oldRadian = 0
  private touchStartX = 0
  private touchStartY = 0
  private readonly stick: StickState = { x: 0, y: 0, deltaX: 0, deltaY: 0, velocityX: 0, velocityY: 0, radian: 0 }

  override onConstruct(): void {
    super.onConstruct()
    this.bg = this.getChild('bg')
    this.thumb = this.getChild('thumb')
    this.dir = this.findChild('dir')
    this.thumb.setPosition(0, 0)
    this.showDir(false)
    this.alpha = REST_ALPHA
  }

  init(
    touchRadius: number,
    slideRadius: number,
    joystickMode: string | null,
    lockHorizontal: boolean,
    lockVertical: boolean,
    clickComp: FuiObject,
    noMoveRadius = OFF,
  ): void {
    this.joystickEnable(false)
    this.touchRadius = touchRadius
    this.slideRadius = slideRadius
    this.lockHorizontal = lockHorizontal
    this.lockVertical = lockVertical
    this.clickComp = clickComp
    this.joystickMode = joystickMode ?? MyJoystickMode.Normal
    this.m_pNoMoveRadius = noMoveRadius
    this.touchId = 0
    this.keyboardEnable = false
    this.inited = true
    this.joystickEnable(true)
  }

  setJoyStickScensitity(radians: number): void {
    this.m_pJoyStickScensitity = radians
  }

  override dispose(): void {
    this.touchId = 0
    this.keyboardEnable = false
    this.joystickEnable(false)
    this.inited = false
    this.clickComp = null
    stopTweensOf(this)
    stopTweensOf(this.thumb)
    super.dispose()
  }

  // --- state

  get isTouchStart(): boolean {
    return this.touchId !== 0
  }

  /** Whether a finger or a key holds it in some direction. */
  get isSteering(): boolean {
    return this.stick.deltaX !== 0 || this.stick.deltaY !== 0
  }

  get radian(): number {
    return this.stick.radian
  }

  get angle(): number | undefined {
    return Number.isNaN(this.radian) ? undefined : Math.round((this.radian * 180) / Math.PI)
  }

  get rotationAngle(): number | undefined {
    const { angle } = this
    return angle === undefined ? undefined : (angle + 90) % 360
  }

  get Joystickdata(): JoystickData {
    const { deltaX, deltaY, velocityX, velocityY, radian } = this.stick
    return { deltaX, deltaY, velocityX, velocityY, radian, angle: this.angle, rotation: this.rotationAngle }
  }

  // --- fingers

  joystickEnable(on: boolean): void {
    this.listenTo(on ? (this.clickComp?.node ?? null) : null)
  }

  /** Follows the finger over the whole screen from now on. */
  addTouchEventOnRoot(): void {
    this.listenTo(FuiRoot.inst.node)
  }

  offTouchEventOnRoot(): void {
    this.listenTo(null)
  }

  private listenTo(dragSource: SceneNode | null): void {
    this.clickComp?.node.offOwner(this)
    this.dragSource?.offOwner(this)
    this.dragSource = dragSource
    if (!dragSource) return
    this.clickComp?.node.on('touch-start', this.onTouchDown, this)
    dragSource.on('touch-move', this.onTouchMove, this)
    dragSource.on('touch-end', this.onTouchUp, this)
    dragSource.on('touch-cancel', this.onTouchUp, this)
  }

  /** Returns whether the joystick accepts the finger. Public for buttons that create their joystick during the touch. */
  onTouchDown(touch: RawTouch): boolean {
    const { x, y } = touchIn(this, touch)
    if (this.isTouchStart || !this.checkTouchable(x, y)) return false
    this.touchId = touch.id
    // Reset, so that a new drag counts even in the direction of the last one.
    this.oldRadian = Number.NaN
    this.m_pMoveFlag = true
    this.touchStartX = x
    this.touchStartY = y
    if (this.isCentredOnFinger) this.moveBackground(x, y)
    if (this.joystickMode === MyJoystickMode.Normal) this.begin(x, y, this.m_pNoMoveRadius <= 0)
    return true
  }

  protected onTouchMove(touch: RawTouch): void {
    if (touch.id !== this.touchId) return
    const { x, y } = touchIn(this, touch)
    this.move(x, y)
    if (this.joystickMode === MyJoystickMode.Follow) this.followFinger(x, y)
  }

  /** A finger that was lost without an end is released by the end of any other. */
  protected onTouchUp(touch: RawTouch): boolean {
    if (!this.isTouchStart || (touch.id !== this.touchId && input.isTracked(this.touchId))) return false
    this.touchId = 0
    this.end()
    // A key that is still held steers again, in its old direction.
    this.oldRadian = Number.NaN
    return true
  }

  protected checkTouchable(x: number, y: number): boolean {
    return x * x + y * y < this.touchRadius ** 2
  }

  /** Keeps the thumb on the rim under a finger that has gone beyond it. */
  private followFinger(x: number, y: number): void {
    const dx = this.lockHorizontal ? 0 : x
    const dy = this.lockVertical ? 0 : y
    if (Math.hypot(dx, dy) > this.slideRadius) this.setPosition(this.x + dx - this.stick.x, this.y + dy - this.stick.y)
  }

  // --- keys, which cause the same events as a finger

  get keyboardEnable(): boolean {
    return this.keyboard !== null
  }

  set keyboardEnable(on: boolean) {
    if (on === this.keyboardEnable) return
    this.keyboard?.dispose()
    this.keyboard = on ? new KeyboardJoystick() : null
    this.keyboard?.init()
    this.keyboard?.on(KeyboardJoystick.TOUCH_BEGIN, ({ x, y }: KeyDirection) => this.begin(x * this.slideRadius, y * this.slideRadius, false))
    this.keyboard?.on(KeyboardJoystick.TOUCH_MOVE, ({ x, y }: KeyDirection) => this.move(x * this.slideRadius, y * this.slideRadius))
    this.keyboard?.on(KeyboardJoystick.TOUCH_END, this.end, this)
  }

  // --- the three steps of a drag

  private begin(x: number, y: number, movesThumb: boolean): void {
    this.touchStartX = x
    this.touchStartY = y
    this.fade(0, 1, FADE_SECONDS)
    this.updateStick(x, y)
    if (movesThumb) this.placeThumb()
    this.emit('onTouchBegin', this.Joystickdata)
  }

  private move(x: number, y: number): void {
    const { stick } = this
    const isWithinNoMoveRadius = this.m_pNoMoveRadius > 0 && this.m_pMoveFlag
    this.updateStick(x, y)
    if (!isWithinNoMoveRadius) this.placeThumb()
    if (Math.abs(stick.radian - this.oldRadian) < this.m_pJoyStickScensitity) return
    this.oldRadian = stick.radian
    if (stick.deltaX === 0 && stick.deltaY === 0) return
    if (isWithinNoMoveRadius) {
      if ((x - this.touchStartX) ** 2 + (y - this.touchStartY) ** 2 < this.m_pNoMoveRadius) return
      this.m_pMoveFlag = false
      this.placeThumb()
    }
    this.emit('onTouchMove', this.Joystickdata)
  }

  private end(): void {
    Object.assign(this.stick, { deltaX: 0, deltaY: 0, velocityX: 0, velocityY: 0 })
    this.showDir(false)
    stopTweensOf(this.thumb)
    tween(this.thumb).to(THUMB_RETURN_SECONDS, { x: 0, y: 0 }, { easing: 'backOut' }).start()
    stopTweensOf(this)
    this.tweenEndAlpha()
    if (this.isCentredOnFinger) this.moveBackground(0, 0)
    this.emit('onTouchEnd', this.Joystickdata)
  }

  private updateStick(x: number, y: number): void {
    const isShifted = this.isCentredOnFinger
    const dx = this.lockHorizontal ? 0 : x - (isShifted ? this.touchStartX : 0)
    const dy = this.lockVertical ? 0 : y - (isShifted ? this.touchStartY : 0)
    readStick(dx, dy, this.slideRadius, this.stick)
    const { rotationAngle } = this
    if (this.dir && rotationAngle !== undefined) this.dir.rotation = rotationAngle
    this.showDir(rotationAngle !== undefined)
  }

  // --- look

  /** Whether the background moves to where the finger came down. The joystick itself stays at its place. */
  protected get isCentredOnFinger(): boolean {
    return this.joystickMode === MyJoystickMode.Free && !this.keyboardEnable
  }

  private moveBackground(x: number, y: number): void {
    this.bg.setPosition(x, y)
    this.dir?.setPosition(x, y)
  }

  private placeThumb(): void {
    stopTweensOf(this.thumb)
    this.thumb.setPosition(this.bg.x + this.stick.x, this.bg.y + this.stick.y)
  }

  private showDir(isShown: boolean): void {
    if (this.dir) this.dir.visible = isShown
  }

  protected tweenEndAlpha(): void {
    this.fade(this.alpha, REST_ALPHA, FADE_SECONDS)
  }

  protected fade(from: number, to: number, seconds: number): void {
    stopTweensOf(this)
    this.alpha = from
    tween<FuiObject>(this).to(seconds, { alpha: to }, { easing: 'sineInOut' }).start()
  }
}
