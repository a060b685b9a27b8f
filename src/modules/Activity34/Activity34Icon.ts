/*
 * Ties the activity's icon to its red dot and names the update of the player's data as its
 * notification.
 */
import { RedDotId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity34Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.Activity34 }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }
}
