import type { UserActivityData } from '#models/ActivityProxy'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { BaseIconMediator } from '#widgets/icons/BaseIconMediator'

/** The icon of an activity. Its bundle registers the class with `ActivityMgr.registerActivity`. */
export class BaseActivityIconMediator extends BaseIconMediator {
  activityId!: number
  declare typeData: ActivityTypeData
  /** The records of all activities, from the last call of `setUserActivityInfo`. */
  m_pUserActivityData: UserActivityData | undefined

  override getMediatorName(): string {
    return `${this.typeData.moduleName}IconMediator`
  }

  /** The records that the icon follows. */
  get listFieldInterests(): FieldInterests {
    return []
  }

  override init(data?: UserActivityData): void {
    super.init(data)
    // The icon may have removed itself, because it isn't needed.
    if (!this.m_pDisposed) this.initActivityData(data)
  }

  initActivityData(data: UserActivityData | undefined): void {
    if (!data) return
    if (this.listFieldInterests.some((key) => key in data)) this.setUserActivityInfo(data, false)
    else this.onSetEmptyActivityInfo()
  }

  setUserActivityInfo(data: UserActivityData, isUpdate: boolean): void {
    this.m_pUserActivityData = data
    this.onSetUserActivityInfo(isUpdate)
  }

  updateCustomData(): void {
    this.onSetUserActivityInfo(true)
  }

  /** Called if the player has no data of the activity when the icon is created. */
  onSetEmptyActivityInfo(): void {}

  /** Called when the icon is created, and with `isUpdate` after each change of its records or of its custom data. */
  onSetUserActivityInfo(_isUpdate: boolean): void {}

  override onIconClick(): void {
    ActivityHandler.instance.clearNewActivityFlag(this.activityId)
    ActivityMgr.openActivity(this.activityId)
  }

  override removeIcon(): void {
    ActivityMgr.removeActivityIcon(this.activityId)
  }
}
