import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Shows a hidden hint for one run of its transition "t0": the answer to a tap beside the button that is meant. */
export function playHint(hint: FuiComponent | null | undefined): void {
  if (!hint || hint.visible) return
  hint.visible = true
  hint.getTransition('t0').play(() => {
    hint.visible = false
  })
}
