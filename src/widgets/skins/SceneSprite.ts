import type { Material } from '#platform/engine/render/Material'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FadeOut } from '#platform/skeleton/AnimationPlayer'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** Handle of an animation that repeats by itself. */
export type LoopData = object

/**
 * Anything in a scene that may be animated. This class itself is used for effects without a picture and ignores all calls. Play counts: -1 as
 * the animation says, 0 endless.
 */
export class SceneSprite extends FuiComponent {
  /** See `DisplayComType`. */
  sceneSpriteType = 0
  /** The node that draws it. */
  content: SceneNode | null = null
  /** Changes no picture: textures are always premultiplied when they are uploaded. */
  premultipliedAlpha = false

  /** Degrees. */
  setAngle(angle: number): void {
    if (this.content) this.content.angle = angle
  }

  show(_backGroundPlay = false): void {}

  /** Returns the object for reuse. */
  free(): void {}

  /** Called by the battle in every frame. */
  update(): void {}

  initLight(_indexes?: readonly number[] | null): void {}

  playComplete(): boolean {
    return false
  }

  play(_name: string, _playTimes?: number): AnimationState | null {
    return null
  }

  fadeIn(
    _name: string,
    _seconds?: number,
    _playTimes?: number,
    _layer?: number,
    _group?: string | null,
    _fadeOut?: FadeOut,
    _displayControl?: boolean,
  ): AnimationState | null {
    return null
  }

  stop(_name: string): void {}

  gotoAndStopByFrame(_name: string, _frame = 0): void {}

  gotoAndPlayByTime(_name: string, _ms: number, _playTimes?: number): void {}

  get myloopData(): LoopData | null {
    return null
  }

  setMaterial(_name = '2dShadowDark', _useNormalMap = false, _normalMapName: string | null = null): void {}

  restAnimation(): void {}

  /** ms */
  getTotalTime(): number {
    return 0
  }

  get animationState(): AnimationState | null {
    return null
  }

  get isPlaying(): boolean {
    return false
  }

  get materialVariant(): Material | null {
    return null
  }

  /** ms */
  currentTime(): number {
    return 0
  }

  get curretnAnimationName(): string {
    return ''
  }

  clearCurretnAnimationName(): void {}

  get isRemoved(): boolean {
    return false
  }
}
