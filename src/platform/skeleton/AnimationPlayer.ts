import { AnimationState } from '#platform/skeleton/AnimationState'
import type { AnimationData } from '#platform/skeleton/data'

export type FadeOut = 'sameLayerAndGroup' | 'all' | 'none'

/** Plays the animations of an armature, one at a time. */
export class AnimationPlayer {
  engState: AnimationState | null = null
  /** During a transition from another animation: that animation's state, and how long the transition takes. */
  engFade: { from: AnimationState; seconds: number; left: number } | null = null

  constructor(
    private readonly animations: ReadonlyMap<string, AnimationData>,
    /** Called when another animation has begun. */
    private readonly begun: () => void,
    private readonly resetPose: () => void,
  ) {}

  get isPlaying(): boolean {
    return this.engState?.engRunning ?? false
  }

  has(name: string): boolean {
    return this.animations.has(name)
  }

  /** Plays an animation from its start. `times`: -1 as the animation says, 0 endless. Unknown names are ignored. */
  play(name: string, times = -1): AnimationState | null {
    const data = this.animations.get(name)
    if (!data) return null
    this.engState?.engReplace()
    this.engFade = null
    this.engState = new AnimationState(data, times)
    this.begun()
    return this.engState
  }

  /** Like `play`, with a smooth transition from the present pose. `seconds`: -1 as the animation says. */
  fadeIn(name: string, seconds = -1, times = -1, _layer = 0, _group: string | null = null, _fadeOut: FadeOut = 'sameLayerAndGroup'): AnimationState | null {
    const from = this.engState
    const state = this.play(name, times)
    const span = seconds < 0 ? (state?.engData.fade ?? 0) : seconds
    if (state && from && span > 0) this.engFade = { from, seconds: span, left: span }
    return state
  }

  gotoAndStopByFrame(name: string, frame = 0): AnimationState | null {
    const state = this.play(name, 1)
    if (!state) return null
    state.currentTime = frame / state.engData.fps
    state.stop()
    return state
  }

  gotoAndPlayByTime(name: string, seconds: number, times = -1): AnimationState | null {
    const state = this.play(name, times)
    if (state) state.currentTime = seconds
    return state
  }

  getState(name: string): AnimationState | null {
    return this.engState?.name === name ? this.engState : null
  }

  /** Stops the animation, undoes what code has changed on bones and slots, and returns to the set-up pose. */
  reset(): void {
    this.engState?.engReplace()
    this.engState = null
    this.engFade = null
    this.resetPose()
  }
}
