import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A window of the store's module. The treasure tab shows the same content in its popups. */
export class TreasureWindow<Content extends FuiComponent> extends MyModuleWindow {
  override _autoSize = false

  protected get content(): Content {
    return this.contentPane as Content
  }
}
