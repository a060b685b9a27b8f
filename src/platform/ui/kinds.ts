/** The classes for the kinds of objects in packages. They register themselves, so that the builder needn't import them. */
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ComponentData, ObjectData } from '#platform/ui/format'

export type FuiClass<T extends FuiObject = FuiObject> = new () => T
export type Kind = ObjectData['is'] | NonNullable<ComponentData['as']>

const classes = new Map<Kind, FuiClass>()

export function registerKind(kind: Kind, cls: FuiClass): void {
  classes.set(kind, cls)
}

export function classOfKind(kind: Kind): FuiClass {
  const cls = classes.get(kind)
  if (!cls) throw new Error(`no class for objects of the kind "${kind}"`)
  return cls
}
