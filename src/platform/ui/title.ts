import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** What writes a component's title: its child "title", or the one of that when it is a label or button itself. */
export function titleOf(component: FuiComponent): FuiObject | null {
  const title = component.findChild('title')
  return title instanceof FuiComponent ? titleOf(title) : title
}
