import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Shows a hidden hint while its transition "t0" plays once. Used when the player taps beside the right button. */
export function playHint(hint: FuiComponent | null | undefined): void {
  if (!hint) return
  const waving = hint.getTransition('t0')
  hint.visible = true
  waving.stop()
  waving.play(() => {
    hint.visible = false
  })
}
