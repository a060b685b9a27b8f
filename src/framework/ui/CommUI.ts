import { CommBgType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { WindowFrame } from '#framework/module/WindowFrame'
import { addBackground } from '#framework/ui/commonBackground'
import { createExObject } from '#framework/ui/packageObjects'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Width and height of an item's cell in the package. */
const CELL_SIZE = 110

/** Makes objects of the common package that most windows use. */
export class CommUI {
  static windowFrame(component: FuiComponent): WindowFrame | null {
    return WindowFrame.create(component)
  }

  static bg(parent: FuiComponent | null = null, kind = CommBgType.DEFAULT): FuiComponent {
    return addBackground(parent, kind)
  }

  /** Scaled to the size of `holder`, if that has one. */
  static itemBaseBox<T extends FuiComponent = FuiComponent>(holder: FuiComponent | null = null): T {
    const box = createExObject<T>(UIDefine.commui, 'ItemBaseBox')
    if (holder) {
      holder.addChild(box)
      if (holder.width && holder.height) box.setScale(holder.width / CELL_SIZE, holder.height / CELL_SIZE)
    }
    return box
  }
}
