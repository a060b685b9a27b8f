import { UIComp } from '#battle/comps/UIComp'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import { CompNode } from '#battle/ecs/CompNode'
import type { NodeList } from '#battle/ecs/NodeList'
import type { Creator } from '#battle/world/Creator'
import { reportError } from '#platform/engine/current'

class UINode extends CompNode {
  uiComp!: UIComp

  getDefine() {
    return { uiComp: UIComp }
  }
}

/** Hands each widget its changed data and updates it, once a tick, in the order in which the widgets were registered. */
export class UISystem extends BaseSystem {
  override lazy = true
  private widgets!: NodeList<UINode>

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.widgets = this.getNodeList(UINode)
  }

  override update(_sliceMs: number, engineTimeMs: number, tickLogicMs: number): void {
    for (let node = this.widgets.head; node; node = node.next) {
      try {
        this.drive(node.uiComp, tickLogicMs, engineTimeMs)
      } catch (error) {
        reportError(error)
      }
    }
  }

  private drive(comp: UIComp, elapsed: number, engineTime: number): void {
    const widget = comp.skin
    if (!widget || widget.isDisposed) return
    if (comp.dataChangeFlag) {
      // Reset first, so that data which makes the widget throw is reported only once, and data that the widget sets itself isn't lost.
      comp.dataChangeFlag = false
      widget.setData(comp.data)
    }
    if (!widget.isDisposed) widget.OnEcsUpdate(elapsed, engineTime)
  }

  override dispose(): void {
    for (const { uiComp } of this.widgets) uiComp.skin?.dispose()
    super.dispose()
  }
}
