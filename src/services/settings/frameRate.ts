import { FrameRate } from '#common/define/Enums'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import type { FuiButton } from '#platform/ui/FuiButton'

const WARNING = '高配模式会加快手机耗电发热\n低性能手机可能会出现卡顿，确认开启吗？'

/** Called when the switch for the high frame rate is pressed. Phones ask the player before they turn it on; then that dialog is returned. */
export function switchFrameRate(button: FuiButton): MyAlertWindow | null {
  const set = (on: boolean) => {
    if (!button.isDisposed) button.selected = on
    LocalStorageMgr.instance.setFrameRateLocalStorage(on ? FrameRate.FRAME_60 : FrameRate.FRAME_30)
  }
  const wantsHigh = !LocalStorageMgr.instance.getFrameRateLocalStorage()
  if (wantsHigh && app.isNative) {
    return askSure(
      WARNING,
      () => set(true),
      () => set(false),
    )
  }
  set(wantsHigh)
  return null
}
