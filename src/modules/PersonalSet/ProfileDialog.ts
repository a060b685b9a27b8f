import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A popup over the profile. The close button of its frame closes it, and a touch beside it. */
export class ProfileDialog extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }

  @Click('bgCom', { optional: true })
  override onTouchModalLayer(): void {
    this.closeWindow()
  }
}
