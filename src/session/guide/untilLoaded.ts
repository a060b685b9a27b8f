import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/enums/widgets'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'

const FAILED = '加载失败，请检查网络后重试'

/** A tutorial can't go on without what it loads: after each failure the player is asked to try again. */
export function untilLoaded(attempt: (failed: () => void) => void): void {
  attempt(() => GameTextTipsMgr.getInstance().createAlert(FAILED, AlertBtnType.SURE, new CallBackVo(() => untilLoaded(attempt)), { untracked: true }))
}

export function withBundleAtLast(name: string, use: (bundle: Bundle, failed: () => void) => void): void {
  untilLoaded((failed) => assets.loadBundle(name, null, (_error, bundle) => (bundle ? use(bundle, failed) : failed())))
}
