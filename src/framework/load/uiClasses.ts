import type { FuiClass } from '#platform/ui/FuiPackage'

export type BoundKind = 'button' | 'comboBox' | 'text' | 'inputText'

/** Classes that the start-up binds once the common package is loaded. Each enters itself when its file loads. */
export const uiClasses = {
  byKind: new Map<BoundKind, FuiClass>(),
  byItem: new Map<string, FuiClass>(),
}

/** For every object of that kind, whatever package it comes from. */
export function bindToKind(kind: BoundKind, type: FuiClass): void {
  uiClasses.byKind.set(kind, type)
}

/** For everything that is made from one of these items of the common package. */
export function bindToCommUi(type: FuiClass, ...items: string[]): void {
  for (const item of items) uiClasses.byItem.set(item, type)
}
