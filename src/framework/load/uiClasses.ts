import type { FuiClass } from '#platform/ui/FuiPackage'

export type BoundKind = 'button' | 'comboBox' | 'text' | 'inputText'

/** Classes that the start-up binds when the common package is loaded. Each registers itself when its file loads. */
export const uiClasses = {
  byKind: new Map<BoundKind, FuiClass>(),
  byItem: new Map<string, FuiClass>(),
}

/** Uses the class for every object of that kind, in all packages. */
export function bindToKind(kind: BoundKind, type: FuiClass): void {
  uiClasses.byKind.set(kind, type)
}

/** Uses the class for objects that are made from one of these items of the common package. */
export function bindToCommUi(type: FuiClass, ...items: string[]): void {
  for (const item of items) uiClasses.byItem.set(item, type)
}
