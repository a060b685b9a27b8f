import { MyComponent } from '#framework/module/MyComponent'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** The plain component of the screens: its named children are members, as in windows. */
export class MyFuiComponent extends MyComponent(FuiComponent) {}
