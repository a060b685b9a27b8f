import { MyComponent } from '#framework/module/MyComponent'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** A component whose named children are members, as in windows. */
export class MyFuiComponent extends MyComponent(FuiComponent) {}
