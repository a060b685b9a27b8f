/*
 * Links the global notifications to the role book's own bus and tidies the window up when the
 * module is left. A listed notification is dispatched again under the same name and with the same
 * body, so listeners on the bus use the names they know from MainNotes.
 */
import { MainNotes } from '#common/define/MainNotes'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import type { RoleBookOpenParams } from '#modules/RoleBook/RoleBookEvent'
import { UiRoleBookWindow } from '#modules/RoleBook/UiRoleBookWindow'
import type { Notification } from '#platform/notify/Notification'

/**
 * UiRoleBookWindow hears a notification only if it is listed here and in its own listeners.
 */
const FORWARDED = [
  MainNotes.ROLE_DATA_UPDATE,
  MainNotes.ITEM_DATA_UPDATE,
  MainNotes.ROLE_DATA_OUTLINE,
  MainNotes.USER_DATA_UPDATE,
  MainNotes.MODULE_CLOSED,
  MainNotes.ROLE_DATA_ADD,
  MainNotes.UPDATE_ROLE_UP_TALENT,
  MainNotes.MODULE_DISPOSED,
  MainNotes.UPDATE_ROLE_STORY,
]

/** Passes the notifications on to the module's bus, where the window and the skill videos listen. */
export class RoleBookMediator extends OneWindowMediator<RoleBookOpenParams>(UiRoleBookWindow, 'MainWindow', { showLoading: true }) {
  override listNotificationInterests(): string[] {
    return FORWARDED
  }

  override handleNotification(note: Notification): void {
    RoleBookDefine.bus.dispatchEvent(note.name, note.body)
  }

  protected override onLeave(): void {
    // The check also skips the cleanup when there is no window.
    if (this.mainWin instanceof UiRoleBookWindow) this.mainWin.onClose()
  }
}
