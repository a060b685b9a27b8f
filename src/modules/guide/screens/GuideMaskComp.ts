import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import { GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'

/** Takes all taps. With a `delayTime` it goes by itself, or at a tap once its animation is over; without one it only says why it is there. */
export class GuideMaskComp extends GuideBaseComp {
  private param: ScreenParam = {}
  private isClosable = false

  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.onTouch(this.getChild('img'), 'touch-start', () => this.tap())
  }

  override setData(param: ScreenParam): void {
    this.param = param
    if (param.delayTime !== undefined) this.later(() => this.dispose(), param.delayTime)
    const picture = this.findChild<FuiComponent>('mc')
    if (!picture) return
    picture.touchable = false
    picture.findTransition(`t${param.mcIndex ?? 0}`)?.play(() => {
      this.isClosable = true
    })
  }

  private tap(): void {
    const { delayTime, desc } = this.param
    if (delayTime === undefined && desc) Toasts.show(Tagged.of(desc))
    else if (delayTime !== undefined && this.isClosable) this.dispose()
  }

  override dispose(): void {
    if (this.isDisposed) return
    super.dispose()
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_MASK_UI_CLOSE)
  }
}
