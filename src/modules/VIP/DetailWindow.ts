import { Click } from '#framework/module/bindings'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** Explains one privilege; the words stand in its package. */
export class DetailWindow extends DialogWindow {
  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
