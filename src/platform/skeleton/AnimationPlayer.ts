import type { AnimationState } from '#platform/skeleton/AnimationState'

export class AnimationPlayer {
  readonly isPlaying: boolean = false
  has(_name: string): boolean {
    return false
  }
  play(_name: string, _times = -1): AnimationState | null {
    return null
  }
  gotoAndStopByFrame(_name: string, _frame = 0): AnimationState | null {
    return null
  }
  gotoAndPlayByTime(_name: string, _seconds: number, _times = -1): AnimationState | null {
    return null
  }
  getState(_name: string): AnimationState | null {
    return null
  }
  reset(): void {}
}
