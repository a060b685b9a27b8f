import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A popup over the profile; its close button and a touch beside it close it. */
export class ProfileDialog extends MyModuleWindow {
  override _autoSize = false

  override onTouchModalLayer(): void {
    this.closeWindow()
  }
}
