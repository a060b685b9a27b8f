import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { UserActivityData } from '#models/ActivityProxy'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'

/** Keys of the player's activity data, which are activity ids. */
export type FieldInterests = readonly (number | string)[]

/** The page of an activity, in a module of its own or inside an activity center. */
export class BaseActivityWindow extends MyModuleWindow {
  typeData!: ActivityTypeData
  activityId!: number
  /** The records of all activities, from the last call of `setUserActivityInfo`. */
  m_pUserActivityData: UserActivityData | undefined

  /** The records that the page shows. */
  get listFieldInterests(): FieldInterests {
    return []
  }

  setUserActivityInfo(data: UserActivityData, isUpdate: boolean): void {
    this.m_pUserActivityData = data
    this.onSetUserActivityInfo(isUpdate)
  }

  /** Called on opening when the player has none of the page's records. */
  onSetEmptyActivityInfo(): void {}

  /** Called on opening, and with `isUpdate` for each change of the page's records. */
  onSetUserActivityInfo(_isUpdate: boolean): void {}

  /** Called when the center's transition to this page is over. */
  onOpenTransComplete(..._args: unknown[]): void {}

  /** Checked each frame, because a center's area for pages changes its size without an event. */
  override onFrame(dt: number): void {
    super.onFrame(dt)
    this.doAdaptScreen()
  }
}
