import { MyComponent } from '#framework/module/MyComponent'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** A component that binds its named children and what it declares, as windows do. */
export class MyFuiComponent extends MyComponent(FuiComponent) {}
