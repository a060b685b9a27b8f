import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The method also handles that notification: `@Notification(MainNotes.USER_DATA_UPDATE)`. */
export function Notification(_name: string): MethodDecorator {
  return () => {}
}

/** The method runs on clicks of the child with that name; without a name, on those of the object itself. */
export function Click(_child?: string): MethodDecorator {
  return () => {}
}

/** The member gets that controller of the named child, or of the object itself. */
export function Controller(_name: string, _child?: string): PropertyDecorator {
  return () => {}
}

/** Every named descendant of `component` becomes the member of that name of `target`. */
export function BindFuiNameToMember(_target: object, _component: FuiComponent): void {}
