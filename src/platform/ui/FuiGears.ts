import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { GearKind, ObjectData } from '#platform/ui/format'

/** Above 0 while a builder is at work: nothing tweens then. Builders raise it for as long as they run and lower it again. */
export const building = { depth: 0 }

/** Everything on one object that controllers steer. */
export class ObjectGears {
  constructor(private readonly _object: FuiObject) {}

  /** Code wrote that property: the value belongs to the shown page. */
  wrote(_kind: GearKind): void {}

  /** A relation moves or resizes the object by `run`: all pages take part. */
  follow(_kind: 'position' | 'size', _dx: number, _dy: number, run: () => void): void {
    run()
  }

  dispose(): void {}
}

/** Conditions and gears of a child, by the controllers of the component around it. */
export function bindGears(object: FuiObject, data: ObjectData, component: FuiComponent): void {}
