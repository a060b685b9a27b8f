import { needsRestart, withdrawRestartOffer } from '#framework/load/loadScript'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { topAlert } from '#session/alerts'

const FAILED_TEXT = '加载失败，请检查网络后重试'

/** Asks the player to try again. When something is missing for good, only a restart helps. With `leave` he may also do without. */
export function askToRetry(retry: () => void, text = FAILED_TEXT, leave?: () => void): MyAlertWindow {
  withdrawRestartOffer()
  return topAlert(text, () => (needsRestart() ? app.restart() : retry()), leave)
}

/** Calls `attempt`, and again after each failure, when the player agrees to try again. Tutorials need everything that they load. */
export function retryUntilLoaded(attempt: (failed: () => void) => void): void {
  attempt(() => askToRetry(() => retryUntilLoaded(attempt)))
}

export function retryUntilBundleLoaded(name: string, use: (bundle: Bundle, failed: () => void) => void): void {
  retryUntilLoaded((failed) => assets.loadBundle(name, null, (_error, bundle) => (bundle ? use(bundle, failed) : failed())))
}

moduleHooks.askToRetry = (retry) => askToRetry(retry)
