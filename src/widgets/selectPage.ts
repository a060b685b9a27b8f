import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A number is the page's place, a text its name; false is the first page, true the second. */
export function selectPage(component: FuiComponent | null | undefined, controllerName: string, page: number | string | boolean): void {
  const controller = component?.getController(controllerName)
  if (!controller) return
  if (typeof page === 'string') controller.selectedPage = page
  else controller.selectedIndex = page
}

/** For a controller or a page that some designs lack. */
export function selectPageIfThere(component: FuiComponent | null | undefined, controllerName: string, page: number | string | boolean): void {
  if (component?.findController(controllerName)?.hasPage(page)) selectPage(component, controllerName, page)
}
