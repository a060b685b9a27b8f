import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { storage } from '#platform/engine/storage'
import { wallNow } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Keys of the notice that was put off, and until when. */
const TEXT = 'norMalNotice'
const UNTIL = 'norMalNoticeTime'

/** What the operators want every player to read. */
export class NoticeUI extends MyModuleWindow {
  override _autoSize = false
  private readonly labText!: FuiObject
  private readonly btnCheck!: FuiButton
  private notice = ''

  /** The player has asked not to see this one again today. */
  static isPutOff(notice: string): boolean {
    const until = storage.getItem(UNTIL)
    return storage.getItem(TEXT) === notice && (!until || Number(until) >= wallNow())
  }

  override onStartUp(notice: string): void {
    this.notice = notice
    this.labText.text = notice
  }

  @Click('btnClose')
  close(): void {
    if (this.btnCheck.selected) {
      storage.setItem(TEXT, this.notice)
      storage.setItem(UNTIL, String(new Date(wallNow()).setHours(24, 0, 0, 0)))
    }
    this.dispose()
  }
}
