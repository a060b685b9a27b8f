/** Also the pages of a task button's controller "state". */
export enum OfferTaskState {
  NOT_OWNED,
  PLAY,
  CLAIMABLE,
  CLAIMED,
  ENDED,
  WAITING,
}

export type TaskProgress = Record<number, { num?: number; isFinish?: number } | undefined>

export interface OfferGoals {
  /** The offer ends when the count of task 3 reaches this. */
  maxNum: number
  tasks: Record<number, { num: number }>
}

const { NOT_OWNED, PLAY, CLAIMABLE, CLAIMED, ENDED, WAITING } = OfferTaskState

/** States of the tasks 1 to 3. The end of the offer closes the first two; the third can still be claimed. */
export function taskStates(tasks: TaskProgress, goals: OfferGoals, isOwned: boolean, isExpired: boolean): OfferTaskState[] {
  const isOver = isExpired || (tasks[3]?.num ?? 0) >= goals.maxNum
  const stateOf = (id: number, unfinished: OfferTaskState) => {
    const task = tasks[id]
    if (!isOwned) return NOT_OWNED
    if (!task || (id > 1 && (task.num ?? 0) < goals.tasks[id].num)) return unfinished
    return task.isFinish ? CLAIMED : CLAIMABLE
  }
  const last = stateOf(3, WAITING)
  return isOver ? [ENDED, ENDED, last === CLAIMED ? ENDED : last] : [stateOf(1, WAITING), stateOf(2, PLAY), last]
}
