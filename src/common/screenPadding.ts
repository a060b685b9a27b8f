import { commonHooks } from '#common/commonHooks'
import { hostBridge } from '#common/hostBridge'
import { app } from '#platform/engine/App'
import { storage } from '#platform/engine/storage'

/**
 * Width that controls leave free at the left and right edge, for a notch. It is the same on both sides, so that the middle of the
 * screen stays the middle. A tester can set it.
 */
export function getScreenPadding(): number {
  const isSetByTester = storage.getItem('debugScreenPadding') === '1'
  if (isSetByTester) return Number(storage.getItem('debugScreenPaddingWidth') ?? 0)
  const area = app.getSafeArea()
  const width = Math.max(area.x, app.getScreenSize().width - area.width - area.x)
  return width === 0 && app.isNative && app.os === 'android' ? getAndroidNotch() : width
}

/** For Android phones that don't report their notch. A table has the heights for some of them. */
function getAndroidNotch(): number {
  const askHost = (method: string): number => Number(app.ports.host?.call('NotchModule', method, 'int') ?? 0)
  const height = commonHooks.notchHeight(hostBridge()?.getEquipmentInfo().MODEL ?? '')
  return height > 0 ? height - askHost('getPaddingHeight') : askHost('getNotchHeight')
}
