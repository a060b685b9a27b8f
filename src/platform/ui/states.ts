/** How buttons and combo boxes look: pages of their controller "button". */
import type { FuiComponent } from '#platform/ui/FuiComponent'

export type ButtonState = 'up' | 'down' | 'over' | 'selected' | 'disabled' | 'selectedDisabled'

/** Replaces a state that the package leaves out. */
const NEAREST: Partial<Record<ButtonState, ButtonState>> = { selected: 'down', selectedDisabled: 'disabled' }

export function hasLook(component: FuiComponent, state: ButtonState): boolean {
  return component.findController('button')?.hasPage(state) ?? false
}

/** Shows the controller page of that state, or the nearest one if it is missing. */
export function showLook(component: FuiComponent, state: ButtonState): void {
  const controller = component.findController('button')
  const page = [state, NEAREST[state], 'up' as const].find((one) => one && controller?.hasPage(one))
  if (controller && page) controller.selectedPage = page
}
