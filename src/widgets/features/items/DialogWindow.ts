import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A module's window that keeps its own size, and whose frame closes it as its other buttons do. */
export class DialogWindow extends MyModuleWindow {
  override _autoSize = false

  protected override initView(): void {
    super.initView()
    if (this.windowFrame) this.windowFrame.onCloseClick = () => this.closeWindow()
  }
}
