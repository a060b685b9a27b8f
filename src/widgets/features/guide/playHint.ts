import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Shows a hidden hint while its transition "t0" plays once. Used when the player taps beside the right button. `restarts`: also at taps meanwhile. */
export function playHint(hint: FuiComponent | null | undefined, restarts = false): void {
  if (!hint || (hint.visible && !restarts)) return
  hint.visible = true
  hint.getTransition('t0').play(() => {
    hint.visible = false
  })
}
