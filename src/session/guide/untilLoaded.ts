import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { topAlert } from '#session/alerts'

const FAILED = '加载失败，请检查网络后重试'

/** A tutorial can't go on without what it loads: after each failure the player is asked to try again. */
export function untilLoaded(attempt: (failed: () => void) => void): void {
  attempt(() => topAlert(FAILED, () => untilLoaded(attempt)))
}

export function withBundleAtLast(name: string, use: (bundle: Bundle, failed: () => void) => void): void {
  untilLoaded((failed) => assets.loadBundle(name, null, (_error, bundle) => (bundle ? use(bundle, failed) : failed())))
}
