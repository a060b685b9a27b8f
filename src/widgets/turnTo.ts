import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A number is the page's place, a text its name. A controller that the design lacks is passed over. */
export function turnTo(component: FuiComponent | null | undefined, controllerName: string, page: number | string): void {
  const controller = component?.getController(controllerName)
  if (!controller) return
  if (typeof page === 'string') controller.selectedPage = page
  else controller.selectedIndex = page
}
