import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { storage } from '#platform/engine/storage'
import { wallNow } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'

/**
 * Storage keys of the notice that the player doesn't want to see again today, and of the end of that day on the device. Installed apps have both in
 * this form; whatever else is put off until tomorrow uses `markToday`.
 */
const TEXT_KEY = 'norMalNotice'
const UNTIL_KEY = 'norMalNoticeTime'

/** What the operators want every player to read. */
export class NoticeUI extends MyModuleWindow {
  override _autoSize = false
  private readonly labText!: FuiObject
  private readonly btnCheck!: FuiButton
  private notice = ''

  /** The player has asked not to see this one again today. Without an end it is put off for good, as installed apps read it. */
  static isPutOff(notice: string): boolean {
    const until = storage.getItem(UNTIL_KEY)
    return storage.getItem(TEXT_KEY) === notice && (!until || Number(until) >= wallNow())
  }

  override onStartUp(notice: string): void {
    this.notice = notice
    this.labText.text = Tagged.of(notice)
    this.btnCheck.visible = true
  }

  @Click('btnClose')
  close(): void {
    if (this.btnCheck.selected) {
      storage.setItem(TEXT_KEY, this.notice)
      storage.setItem(UNTIL_KEY, String(new Date(wallNow()).setHours(24, 0, 0, 0)))
    }
    this.dispose()
  }
}
