import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FingerTip } from '#widgets/marks/FingerTip'

/** A hand on the middle of the container. */
export function createFingerTip(container: FuiComponent): FingerTip {
  return FingerTip.create(container, container.width / 2, container.height / 2)
}
