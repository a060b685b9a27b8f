import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { layUnder } from '#framework/ui/commonBackground'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTransition } from '#platform/ui/FuiTransition'

/** The backdrop of a window: darkens what is below the window and blocks its touches. */
export class ModalLayer extends FuiComponent {
  /** Called for each touch that begins on it. */
  onTouched: () => void = () => {}

  constructor() {
    super()
    this.visible = false
    this.on(FuiEvents.TOUCH_BEGIN, () => this.onTouched())
    // Raw touches are taken too, because a battle's widgets listen to them.
    this.on('touch-start', () => {})
  }

  /** Added at the bottom of `parent`, in its size. Without a parent the caller places it. */
  static create(parent: FuiComponent | null = null): ModalLayer | null {
    const layer = FuiPackage.create(UIDefine.commui, 'ModalLayer', ModalLayer)
    if (layer && parent) layUnder(parent, layer)
    return layer
  }

  /** Also works during the closing animation, because a window may be opened again before it has closed. */
  show(animate = true): void {
    const hideTransition = this.getTransition('hide')
    if (this.visible && !hideTransition?.playing) return
    hideTransition?.stop()
    this.visible = true
    this.getTransition('show').play()
    if (!animate) this.getTransition('show').stop()
  }

  hide(animate = true): void {
    const hideTransition = this.getTransition('hide')
    if (!this.visible || (animate && hideTransition?.playing)) return
    this.getTransition('show').stop()
    if (animate && hideTransition) hideTransition.play(() => this.finishHiding(hideTransition))
    else this.finishHiding(hideTransition)
  }

  private finishHiding(hideTransition: FuiTransition | null): void {
    hideTransition?.stop()
    this.visible = false
  }
}

bindToCommUi(ModalLayer, 'ModalLayer')
