import { MainNotes } from '#common/define/MainNotes'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { MailParams } from '#modules/Mail/MailListWindow'
import { MailListWindow } from '#modules/Mail/MailListWindow'
import type { Notification } from '#platform/notify/Notification'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** Tells the server when the mailbox is opened and closed. */
export class MailMediator extends MyModuleMediator<MailParams> {
  override startModule(params?: MailParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const ready = () => {
      this.dispatchModuleOpenComplete()
      PlayerHandler.instance.openEmailUi()
    }
    this.openModuleWindow(MailListWindow, 'MailListWindow', { ready, startArgs: [params] })
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override handleNotification({ body }: Notification): void {
    if ((body as { data?: { newEmail?: number } } | undefined)?.data?.newEmail) PlayerHandler.instance.openEmailUi()
  }

  protected override onLeave(): void {
    PlayerHandler.instance.closeEmailUi()
  }
}
