import { commonHooks } from '#common/commonHooks'
import { hostBridge } from '#common/hostBridge'
import { app } from '#platform/engine/App'
import { storage } from '#platform/engine/storage'

/** The most that a wide screen without a notch gets. */
const MAX_WIDE_SCREEN_PADDING = 32

/** Width in design units that controls leave free at the left and right edge. A tester can set it. */
export function getScreenPadding(designWidth: number): number {
  const isSetByTester = storage.getItem('debugScreenPadding') === '1'
  if (isSetByTester) return Number(storage.getItem('debugScreenPaddingWidth') ?? 0)
  // The same on both sides, so that the middle of the screen stays the middle.
  const quarterOfExtraWidth = (app.getScreenSize().width - designWidth) / 4
  return Math.max(getNotchWidth(), Math.min(MAX_WIDE_SCREEN_PADDING, Math.max(0, quarterOfExtraWidth)))
}

function getNotchWidth(): number {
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
