import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A module's window that keeps its own size. */
export class DialogWindow extends MyModuleWindow {
  override _autoSize = false
}
