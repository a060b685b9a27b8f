import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The text field of a component's title: its child "title", or that child's own if it is a label or button. */
export function titleOf(component: FuiComponent): FuiObject | null {
  const title = component.findChild('title')
  return title instanceof FuiComponent ? titleOf(title) : title
}
