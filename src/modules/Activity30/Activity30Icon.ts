import { RedDotId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity30Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.Activity30 }

  override listNotificationInterests(): string[] {
    return [MainNotes.ROLE_DATA_ADD, MainNotes.ROLE_DATA_UPDATE]
  }
}
