import { LogId } from '#common/define/Enums'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { CMD } from '#net/CMD'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

/** The icon of the growth tasks. It has no dot of its own; the center's icon shows theirs. */
export class Activity3Icon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    return [this.activityId]
  }

  /** The activity stays new until its page is read. */
  override onIconClick(): void {
    CMD.instance.operlog(LogId.Log_2017)
    ActivityMgr.openActivity(this.activityId)
  }
}
