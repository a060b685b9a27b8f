import type { ValueTween } from '#platform/engine/tween'
import { tweenValue } from '#platform/engine/tween'

/** Whole numbers on the way to the value, which may have a fraction itself. */
export function counted(value: number, share: number): number {
  return share < 1 ? Math.trunc(value * share) : value
}

/** Calls `draw` every frame with a share that grows evenly from 0 to exactly 1. */
export class CountUp {
  private tween: ValueTween | undefined

  /** Replaces a running count. Without seconds only the end is drawn. */
  run(seconds: number, draw: (share: number) => void, done?: () => void): void {
    this.stop()
    const end = () => {
      draw(1)
      done?.()
    }
    if (seconds <= 0) {
      end()
      return
    }
    this.tween = tweenValue(0, 1, seconds, { easing: 'linear', onStep: draw, onEnd: end })
    draw(0)
  }

  stop(): void {
    this.tween?.kill()
    this.tween = undefined
  }
}
