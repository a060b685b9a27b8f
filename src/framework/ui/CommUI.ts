import { CommBgType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { WindowFrame } from '#framework/module/WindowFrame'
import { addBackground } from '#framework/ui/commonBackground'
import { createExObject } from '#framework/ui/packageObjects'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Side of an item's cell as it was drawn. */
const CELL = 110

/** What windows take from the common package. */
export class CommUI {
  static windowFrame(component: FuiComponent): WindowFrame | null {
    return WindowFrame.create(component)
  }

  static bg(parent: FuiComponent | null = null, kind = CommBgType.DEFAULT): FuiComponent {
    return addBackground(parent, kind)
  }

  /** Fills `holder`. */
  static itemBaseBox<T extends FuiComponent = FuiComponent>(holder: FuiComponent | null = null): T {
    const box = createExObject<T>(UIDefine.commui, 'ItemBaseBox')
    if (holder) {
      holder.addChild(box)
      box.setScale(holder.width / CELL, holder.height / CELL)
    }
    return box
  }
}
