/*
 * Logs the closing if a subclass sets closeLog, then hides the dialog. Calling hideNow directly,
 * as after a purchase, writes no such log.
 */
import type { LogId } from '#common/define/Enums'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { CMD } from '#net/CMD'

/** Base of the dialogs above the pass's window. */
export class PassDialog extends OwnedWindow {
  override showModal = true
  protected readonly closeLog: LogId | undefined = undefined

  protected override onFrameClose(): void {
    if (this.closeLog) CMD.instance.operlog(this.closeLog)
    this.hideNow()
  }
}
