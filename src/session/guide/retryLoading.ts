import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { topAlert } from '#session/alerts'

const FAILED_TEXT = '加载失败，请检查网络后重试'

/** Calls `attempt`, and again after each failure, when the player agrees to try again. Tutorials need everything that they load. */
export function retryUntilLoaded(attempt: (failed: () => void) => void): void {
  attempt(() => topAlert(FAILED_TEXT, () => retryUntilLoaded(attempt)))
}

export function retryUntilBundleLoaded(name: string, use: (bundle: Bundle, failed: () => void) => void): void {
  retryUntilLoaded((failed) => assets.loadBundle(name, null, (_error, bundle) => (bundle ? use(bundle, failed) : failed())))
}
