import { AnimationState } from '#platform/skeleton/AnimationState'
import type { AnimationData } from '#platform/skeleton/data'

/** What an armature plays: one animation at a time. */
export class AnimationPlayer {
  engState: AnimationState | null = null

  constructor(
    private readonly _animations: ReadonlyMap<string, AnimationData>,
    /** Another animation counts from now on. */
    private readonly _begun: () => void,
    private readonly _reset: () => void,
  ) {}

  get isPlaying(): boolean {
    return this.engState?.engRunning ?? false
  }

  has(name: string): boolean {
    return this._animations.has(name)
  }

  /** Replaces what plays and begins at time 0. `times`: -1 as the animation says, 0 endless. An unknown name changes nothing. */
  play(name: string, times = -1): AnimationState | null {
    const data = this._animations.get(name)
    if (!data) return null
    this.engState?.engReplace()
    this.engState = new AnimationState(data, times)
    this._begun()
    return this.engState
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
    this._reset()
  }
}
