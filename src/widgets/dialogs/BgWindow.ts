import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'

/** Covers the battle while the screens with its results are shown. */
export class BgWindow extends BaseWindow {
  private static _inst: BgWindow | null = null

  /** Called when the running animation ends or is replaced: the queue of result screens waits for it. */
  private onAnimationEnd: (() => void) | null | undefined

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
    this.callBack()
    const isFullyShown = this.isShowing && !this.trHide?.playing && !this.trShow?.playing
    this.onAnimationEnd = done
    this.show()
    if (isFullyShown) this.callBack()
  }

  hideWithAni(done?: (() => void) | null): void {
    this.callBack()
    this.onAnimationEnd = done
    if (this.isShowing) this.hide()
    else this.callBack()
  }

  override onShown(): void {
    this.callBack()
  }

  override onHide(): void {
    this.callBack()
  }

  private callBack(): void {
    const { onAnimationEnd } = this
    this.onAnimationEnd = null
    onAnimationEnd?.()
  }
}
