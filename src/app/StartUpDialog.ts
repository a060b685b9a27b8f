import { leaveNoticeUntilDrawn, pageNotice } from '#app/pageNotice'
import type { StartUpMessages } from '#app/StartUpQueue'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** In the order of the pages of the view's controller "why". The texts are for the page's own notice, in case the view can't be loaded. */
const reasons = { failed: '加载失败，请检查网络后重试。', slow: '加载时间过长，网络可能不稳定。' }
type Reason = keyof typeof reasons

const PACKAGE = 'mainLoading/MainLoading'
const RETRY_PAUSE_MS = 5000

/** Asks the player to try again. It uses the built-in UI package, because the one with the usual alerts may not be loaded yet. */
export class StartUpDialog implements StartUpMessages {
  private view: FuiComponent | null = null
  /** Changes with each `show` and `hide`, so that a view whose package loads too late isn't shown. */
  private requestId = 0
  private isOnPage = false

  showFailure(retry: () => void): void {
    this.show('failed', retry)
  }

  showDelay(): void {
    this.show('slow', () => app.restart())
  }

  hide(): void {
    this.requestId++
    this.view?.dispose()
    this.view = null
    if (this.isOnPage) leaveNoticeUntilDrawn()
    this.isOnPage = false
  }

  private show(reason: Reason, retry: () => void): void {
    this.hide()
    const { requestId } = this
    const retryOnce = () => {
      if (requestId !== this.requestId) return
      this.hide()
      retry()
    }
    FuiPackage.addBuiltIn(PACKAGE, () => {
      if (requestId !== this.requestId) return
      this.view = FuiPackage.create<FuiComponent>('MainLoading', 'Trouble')
      if (this.view) {
        this.fill(this.view, reason, retryOnce)
        return
      }
      this.isOnPage = true
      pageNotice(reasons[reason])
      // The notice can only load everything anew. Whoever waits instead gets into the game once the network is back.
      if (reason === 'failed') timers.once(() => FuiPackage.addBuiltIn(PACKAGE, retryOnce), RETRY_PAUSE_MS)
    })
  }

  private fill(view: FuiComponent, reason: Reason, retryOnce: () => void): void {
    view.getController('why').selectedIndex = Object.keys(reasons).indexOf(reason)
    view.getChild('btnRetry').onClick(retryOnce)
    view.coverScreen()
    MyLayerMgr.instance.gameMessageLayer.addChild(view)
  }
}
