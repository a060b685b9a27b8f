import type { FuiComponent } from '#platform/ui/FuiComponent'

/** `page`: the index or the name of the page; false: the first page, true: the second one. */
export function selectPage(component: FuiComponent | null | undefined, controllerName: string, page: number | string | boolean): void {
  const controller = component?.getController(controllerName)
  if (!controller) return
  if (typeof page === 'string') controller.selectedPage = page
  else controller.selectedIndex = page
}

/** For controllers and pages that not all designs have. */
export function selectPageIfThere(component: FuiComponent | null | undefined, controllerName: string, page: number | string | boolean): void {
  if (component?.findController(controllerName)?.hasPage(page)) selectPage(component, controllerName, page)
}
