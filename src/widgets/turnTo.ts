import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A number is the page's place, a text its name. */
export function turnTo(component: FuiComponent | null | undefined, controllerName: string, page: number | string): void {
  const controller = component?.getController(controllerName)
  if (!controller) return
  if (typeof page === 'string') controller.selectedPage = page
  else controller.selectedIndex = page
}

/** For a controller or a page that some designs lack. */
export function turnToIfThere(component: FuiComponent | null | undefined, controllerName: string, page: number | string): void {
  if (component?.findController(controllerName)?.hasPage(page)) turnTo(component, controllerName, page)
}
