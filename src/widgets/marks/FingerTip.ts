import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { fingerSpot } from '#framework/module/fingerSpot'
import { moduleHooks } from '#framework/module/moduleHooks'
import { Tween } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { Vec2 } from '#platform/util/geometry'

/** The hand that shows where to tap. Touches reach the objects below it. */
export class FingerTip extends FuiComponent {
  private move: Tween<Vec2> | undefined

  /** A coordinate of 0 isn't changed. */
  static create(parent?: FuiComponent | null, x = 0, y = 0): FingerTip {
    const finger = FuiPackage.create(UIDefine.commui, 'FingerTip', FingerTip) as FingerTip
    if (parent && !parent.isDisposed) parent.addChild(finger)
    finger.setPosition(x || finger.x, y || finger.y)
    return finger
  }

  /** Adds the hand to its target. */
  static on(target: FuiComponent): FingerTip {
    const { x, y } = fingerSpot(target)
    return FingerTip.create(target, x, y)
  }

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  /** Some packages leave it to the code that the hand moves. */
  override onEnable(): void {
    super.onEnable()
    if (this.trTip?.playing === false) this.trTip.play(null, -1)
  }

  /** The tapping animation. */
  get trTip(): FuiTransition | null {
    return this.getChild<FuiComponent>('tipCom').findTransition('t0') ?? null
  }

  /** `duration` in seconds. A previous move stops where it is, without its callback. */
  moveTo(x: number, y: number, duration = 0.2, done?: () => void): void {
    this.move?.stop()
    if (duration <= 0) {
      this.setPosition(x, y)
      done?.()
      return
    }
    this.move = new Tween({ x: this.x, y: this.y })
      .to(duration, { x, y }, { easing: 'linear', onUpdate: (at) => this.setPosition(at.x, at.y) })
      .call(() => done?.())
      .start()
  }

  moveBy(dx = 0, dy = 0, duration?: number, done?: () => void): void {
    this.moveTo(this.x + dx, this.y + dy, duration, done)
  }

  /** Fades out and is then disposed. */
  remove(): void {
    this.getTransition('hide').play(() => this.dispose())
  }

  override dispose(): void {
    // It may have been disposed with its parent already.
    if (this.isDisposed) return
    this.trTip?.stop()
    this.move?.stop()
    super.dispose()
  }
}

bindToCommUi(FingerTip, 'FingerTip')
moduleHooks.createFinger = (parent) => FingerTip.create(parent)
