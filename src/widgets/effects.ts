/**
 * Effects and transitions that code plays. Call the first two functions when their owner is built, before it comes on the stage. By the format's
 * default an effect would keep all taps from what lies below it, so it takes none here.
 */
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTransition } from '#platform/ui/FuiTransition'

/** Some packages have a transition play by itself whenever its owner appears. This one then waits for the code. */
export function playedByCode<T extends FuiTransition | null>(transition: T): T {
  if (transition) transition.autoPlay = false
  return transition
}

/** Hides an effect until `flash` or `showAndPlay` shows it. */
export function hideUntilPlayed(effect: FuiComponent): void {
  playedByCode(effect.getTransitionAt(0))
  effect.touchable = false
  effect.visible = false
}

/** Plays an effect's first transition from its start, and leaves on the screen what that ends with. */
export function showAndPlay(effect: FuiComponent, times = 1): void {
  effect.touchable = false
  effect.visible = true
  effect.getTransitionAt(0)?.play(null, times)
}

/** Shows an effect while its transition "t0" plays once. */
export function flash(effect: FuiComponent): void {
  const transition = effect.getTransition('t0')
  transition.stop()
  effect.touchable = false
  effect.visible = true
  transition.play(() => {
    effect.visible = false
  })
}

/** For taps that may follow each other quickly: does nothing while the effect is shown. */
export function flashIfHidden(effect: FuiComponent | null | undefined): void {
  if (effect && !effect.visible) flash(effect)
}
