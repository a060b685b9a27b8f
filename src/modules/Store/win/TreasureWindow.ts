import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A window of the store's module around a content that the treasure tab shows as well. */
export class TreasureWindow<Content extends FuiComponent> extends MyModuleWindow {
  override _autoSize = false

  protected get content(): Content {
    return this.contentPane as Content
  }
}
