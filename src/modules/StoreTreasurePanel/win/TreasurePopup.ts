import { UIDefine } from '#common/define/UIDefine'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiClass } from '#platform/ui/FuiPackage'

/** A window that the treasure tab makes on first use and keeps. */
export class TreasurePopup<Content extends FuiComponent> extends OwnedWindow {
  constructor(resName: string, content: FuiClass<Content>) {
    super(UIDefine.StoreTreasurePanel, resName)
    this.registerComponent(resName, content)
    this.createContent(null, false)
  }

  protected get content(): Content {
    return this.contentPane as Content
  }
}
