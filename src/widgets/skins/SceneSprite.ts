import type { Material } from '#platform/engine/render/Material'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FadeOut } from '#platform/skeleton/AnimationPlayer'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** An animation that goes round by itself. */
export type LoopData = object

/**
 * Whatever stands in a scene and may move. A plain one stands in for an effect with nothing to show, and takes every
 * call in silence. Play counts: -1 as the animation says, 0 endless.
 */
export class SceneSprite extends FuiComponent {
  premultipliedAlpha = false
  /** See `DisplayComType`. */
  sceneSpriteType = 0
  /** The node that draws it. */
  content: SceneNode | null = null

  /** Degrees. */
  setAngle(angle: number): void {
    if (this.content) this.content.angle = angle
  }

  show(_backGroundPlay = false): void {}

  /** Hands it back for reuse. */
  free(): void {}

  /** The battle calls it in every frame. */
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
