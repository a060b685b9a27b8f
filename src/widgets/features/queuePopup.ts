import { TypeDefine } from '#common/define/TypeDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { DelayHandler } from '#models/DelayNoticeItem'
import { reportError } from '#platform/engine/current'

/**
 * Adds an entry to the popup queue. The entry ends when `show` has finished or failed, and, if that returns a window, when
 * the window is hidden or disposed. Modules don't need this: they get their entry as `delayCookie`. `queue`: `queueKept` for
 * news that mustn't come over a match.
 */
export function queuePopup(show: () => unknown, queue: (run: DelayHandler) => unknown = (run) => MVCMgr.delayProxy.addDelayHandler(run)): void {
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
  queue(run)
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
