import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Shows an effect of `flashing` in the content kit while it plays once. */
export function flash(effect: FuiComponent): void {
  const transition = effect.getTransition('t0')
  transition.stop()
  effect.visible = true
  transition.play(() => {
    effect.visible = false
  })
}
