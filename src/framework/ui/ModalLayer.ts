import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { layUnder } from '#framework/ui/commonBackground'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTransition } from '#platform/ui/FuiTransition'

/** Darkens what lies below its window and takes the touches there. */
export class ModalLayer extends FuiComponent {
  /** Each touch that begins on it. */
  onTouched: () => void = () => {}

  constructor() {
    super()
    this.visible = false
    this.on(FuiEvents.TOUCH_BEGIN, () => this.onTouched())
  }

  /** At the bottom of `parent`, as large as that; without one, whoever asked places it. */
  static create(parent: FuiComponent | null = null): ModalLayer | null {
    const layer = FuiPackage.create(UIDefine.commui, 'ModalLayer', ModalLayer)
    if (layer && parent) layUnder(parent, layer)
    return layer
  }

  /** Also needed during the closing animation: a window may be opened again before it has closed. */
  show(animate = true): void {
    const hiding = this.getTransition('hide')
    if (this.visible && !hiding?.playing) return
    hiding?.stop()
    this.visible = true
    this.getTransition('show').play()
    if (!animate) this.getTransition('show').stop()
  }

  hide(animate = true): void {
    const hiding = this.getTransition('hide')
    if (!this.visible || (animate && hiding?.playing)) return
    this.getTransition('show').stop()
    if (animate && hiding) hiding.play(() => this.leave(hiding))
    else this.leave(hiding)
  }

  private leave(hiding: FuiTransition | null): void {
    hiding?.stop()
    this.visible = false
  }
}

bindToCommUi(ModalLayer, 'ModalLayer')
