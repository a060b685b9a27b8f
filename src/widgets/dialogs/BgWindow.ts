import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'

/** Covers a battle while the screens of its result come and go. */
export class BgWindow extends BaseWindow {
  private static _inst: BgWindow | null = null

  /** Called when the running animation ends. Without this call the queue of the results would stop. */
  private waiting: (() => void) | null | undefined

  static get inst(): BgWindow {
    BgWindow._inst ??= new BgWindow()
    return BgWindow._inst
  }

  constructor() {
    super(UIDefine.commui, 'Bg')
    this.adaptScreen = true
    this.showModal = false
    this.createContent(null, false)
    this.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => event.stopPropagation())
    // Raw touches are taken too, because a battle's widgets listen to them.
    this.on('touch-start', () => {})
  }

  showWithAni(done?: (() => void) | null): void {
    this.settle()
    const staysAsItIs = this.isShowing && !this.trHide?.playing && !this.trShow?.playing
    this.waiting = done
    this.show()
    if (staysAsItIs) this.settle()
  }

  hideWithAni(done?: (() => void) | null): void {
    this.settle()
    this.waiting = done
    if (this.isShowing) this.hide()
    else this.settle()
  }

  override onShown(): void {
    this.settle()
  }

  override onHide(): void {
    this.settle()
  }

  private settle(): void {
    const { waiting } = this
    this.waiting = null
    waiting?.()
  }
}
