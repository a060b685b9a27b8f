import type { TroubleView } from '#app/StartUpQueue'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'

/** Pages of the view's controller "why"; the words are repeated for when there is no view. */
const reasons = { failed: '加载失败，请检查网络后重试。', slow: '加载时间过长，网络可能不稳定。' }
type Reason = keyof typeof reasons

/** Asks the player to try again. It comes with the built-in package, because alerts need what may be missing. */
export class StartUpTrouble implements TroubleView {
  private view: FuiComponent | null = null
  /** Number of the latest request to the view, whose package may still be loading. */
  private turn = 0

  failed(retry: () => void): void {
    this.show('failed', retry)
  }

  stalled(): void {
    this.show('slow', () => app.restart())
  }

  hide(): void {
    this.turn++
    this.view?.dispose()
    this.view = null
  }

  private show(reason: Reason, retry: () => void): void {
    this.hide()
    const { turn } = this
    const answer = () => {
      if (turn !== this.turn) return
      this.hide()
      retry()
    }
    FuiPackage.addBuiltIn('mainLoading/MainLoading', () => {
      if (turn !== this.turn) return
      this.view = FuiPackage.create<FuiComponent>('MainLoading', 'Trouble')
      if (this.view) {
        this.fill(this.view, reason, answer)
        return
      }
      // Not even the built-in package is there, so the browser's own alert is used.
      app.ports.page?.alert(reasons[reason])
      timers.once(answer, 1000)
    })
  }

  private fill(view: FuiComponent, reason: Reason, answer: () => void): void {
    view.getController('why').selectedPage = reason
    view.getChild('btnRetry').onClick(answer)
    view.fillScreen()
    view.addRelation(FuiRoot.inst, 'size')
    MyLayerMgr.instance.gameMessageLayer.addChild(view)
  }
}
