import type { TableRow } from '#tables/tableColumns'
import { RUNNING, written } from '../calendar'

export type Activity = Partial<TableRow<'activity'>>

/** The role level from which a center lists activities that aren't meant for beginners. */
const GROWN = 5
export const forBeginners: Activity = { level: 0 }

/** An activity that is running. Its module is named after its id, unless `more` says otherwise. */
export function running(id: number, activityName: string, displayRule: string, more: Activity = {}): Activity {
  const time = { startTime: written.tilde(RUNNING.start), endTime: written.tilde(RUNNING.end) }
  return { id, activityID: id, activityName, isOpen: 1, ...time, displayRule, moduleName: `Activity${id}`, level: GROWN, ...more }
}

/** A bonus of one kind of item. */
export const items = (id: number, amount = 1) => ({ itemList: [{ id, amount }] })
export const skin = (id: number) => ({ skinList: [{ id, forever: 1 }] })
