/** Effects and transitions that code plays. Call these when their owner is built, before it comes on the stage. */
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTransition } from '#platform/ui/FuiTransition'

/** Some packages have a transition play by itself whenever its owner appears. This one then waits for the code. */
export function playedByCode<T extends FuiTransition | null>(transition: T): T {
  if (transition) transition.autoPlay = false
  return transition
}

/** Hides an effect until `flash` or `playFirst` shows it. */
export function hideUntilPlayed(effect: FuiComponent): void {
  playedByCode(effect.getTransitionAt(0))
  effect.visible = false
}
