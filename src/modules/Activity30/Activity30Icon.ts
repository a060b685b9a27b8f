/*
 * An icon whose red dot is named in `plan` for the base class. Two notifications about the
 * player's roles stand in for the activity fields that would otherwise trigger an update.
 */
import { RedDotId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity30Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.Activity30 }

  /** None: its dot changes only with the player's roles. */
  override get listFieldInterests(): FieldInterests {
    return []
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.ROLE_DATA_ADD, MainNotes.ROLE_DATA_UPDATE]
  }
}
