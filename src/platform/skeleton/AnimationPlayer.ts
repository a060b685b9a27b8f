import { AnimationState } from '#platform/skeleton/AnimationState'
import type { AnimationData } from '#platform/skeleton/data'

export type FadeOut = 'sameLayerAndGroup' | 'all' | 'none'

/** What an armature plays: one animation at a time. */
export class AnimationPlayer {
  engState: AnimationState | null = null
  /** The pose from which the new animation takes over, and the seconds that this takes. */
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

  /** Replaces what plays and begins at time 0. `times`: -1 as the animation says, 0 endless. An unknown name changes nothing. */
  play(name: string, times = -1): AnimationState | null {
    const data = this.animations.get(name)
    if (!data) return null
    this.engState?.engReplace()
    this.engFade = null
    this.engState = new AnimationState(data, times)
    this.begun()
    return this.engState
  }

  /** Like `play`, but the bones glide over from the last pose. `seconds`: -1 as the animation says. There is only one layer. */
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

  /** Stops everything, takes back what code has written to bones and slots, and returns to the set-up pose. */
  reset(): void {
    this.engState?.engReplace()
    this.engState = null
    this.engFade = null
    this.resetPose()
  }
}
