import { TypeDefine } from '#common/define/TypeDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import { reportError } from '#platform/engine/current'

/**
 * An entry of a popup queue that is freed on every way out: when `show` has returned, thrown or settled, and, if it
 * gives a window, when that is hidden or disposed. A module needs none of this: it gets the cookie as `delayCookie`.
 */
export function queuePopup(show: () => unknown): void {
  const run = async (cookie: number) => {
    try {
      const shown = await show()
      if (shown instanceof BaseWindow) await whenClosed(shown)
    } catch (error) {
      reportError(error)
    } finally {
      MVCMgr.delayProxy.delDelayNotice(cookie)
    }
  }
  MVCMgr.delayProxy.addDelayHandler(run)
}

export function whenClosed(window: BaseWindow): Promise<void> {
  const events = [BaseWindow.HIDDEN, TypeDefine.WINDOW_DISPOSED]
  return new Promise((done) => {
    const closed = () => {
      for (const event of events) window.off(event, closed)
      done()
    }
    if (window.isDisposed || !window.isShowing) done()
    else for (const event of events) window.on(event, closed)
  })
}
