import { Click } from '#framework/module/bindings'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** Explains one privilege. The text is part of the package item. */
export class DetailWindow extends DialogWindow {
  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
