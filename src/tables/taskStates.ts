/** What the task tables of activities have in common. */
import { TaskState } from '#common/define/Enums'

interface Task {
  id: number
  taskState: TaskState
}

/** What can be claimed comes first, what is claimed last. */
export const taskSortPriority: Record<TaskState, number> = { [TaskState.COMPLETED]: 1, [TaskState.IN_PROGRESS]: 2, [TaskState.RECEIVED_REWARD]: 3 }

export function stateOfTask(isClaimed: boolean, isReached: boolean): TaskState {
  if (isClaimed) return TaskState.RECEIVED_REWARD
  return isReached ? TaskState.COMPLETED : TaskState.IN_PROGRESS
}

export function compareTasks(a: Task, b: Task): number {
  return taskSortPriority[a.taskState] - taskSortPriority[b.taskState] || a.id - b.id
}

export function statesById(tasks: readonly Task[]): Record<number, TaskState> {
  return Object.fromEntries(tasks.map((task) => [task.id, task.taskState]))
}
