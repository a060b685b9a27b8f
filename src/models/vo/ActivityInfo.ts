import { CBitOperation } from '#common/CBitOperation'

/** The server's record of an activity; each has fields of its own. */
export interface ActivityData {
  /** Flags: bit 0 is set once the player has seen the activity. */
  commIndex?: number | string
  // biome-ignore lint/suspicious/noExplicitAny: each activity has fields of its own
  [field: string]: any
}

export class ActivityInfo {
  private _activityData: ActivityData = {}
  private flags = new CBitOperation()

  get activityData(): ActivityData {
    return this._activityData
  }

  set activityData(record: ActivityData) {
    this._activityData = record
    this.flags = new CBitOperation(Number.parseInt(String(record.commIndex), 10))
  }

  get isNew(): boolean {
    return this.flags.GetBit(0) === 0
  }
}
