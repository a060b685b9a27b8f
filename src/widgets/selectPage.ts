import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** `page`: the index or the name of the page; false: the first page, true: the second one. */
export function selectPage(component: FuiComponent | null | undefined, controllerName: string, page: number | string | boolean): void {
  const controller = component?.getController(controllerName)
  if (!controller) return
  if (typeof page === 'string') controller.selectedPage = page
  else controller.selectedIndex = page
}

/** For controllers and pages that not all designs have; some have a plain picture or shape in place of the component. */
export function selectPageIfThere(object: FuiObject | null | undefined, controllerName: string, page: number | string | boolean): void {
  if (object instanceof FuiComponent && object.findController(controllerName)?.hasPage(page)) selectPage(object, controllerName, page)
}
