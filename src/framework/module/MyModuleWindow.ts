import { ModuleWindow } from '#framework/module/ModuleWindow'
import { MyComponent } from '#framework/module/MyComponent'

/**
 * The usual base of a feature's window. Its named children become members, a method named "$" and a notification
 * handles that notification, `@Click` and `@Controller` bind the rest.
 */
export class MyModuleWindow extends MyComponent(ModuleWindow) {
  /** Keeps the size of the screen; smaller windows switch it off. */
  _autoSize = true

  $WINDOW_RESIZE(): void {}

  /** Leaves the player with a screen: closes the module with its last window, and opens the lobby when nothing else is there. */
  closeWindow(): void {}
}
