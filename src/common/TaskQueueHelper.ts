import { Log } from '#common/Log'

enum TaskState {
  STANDBY,
  RUNNING,
  COMPLETE,
}

interface TaskItem {
  fn: () => void
  progressWeight: number
  /** 0 to 1 */
  progress: number
  state: TaskState
}

/**
 * Runs tasks in groups: all tasks of a group at once, one group after another by number. A task begins its work when
 * it is called and reports with `finishTask`; a task that never reports blocks the queue until `dispose`.
 */
export class TaskQueueHelper {
  started = false
  /** 0 to 1, of all tasks by weight. */
  progress = 0
  totalProgressWeight = 0

  private readonly queue = new Map<number, string[]>()
  private readonly taskMap = new Map<string, TaskItem>()
  private currentTasks: TaskItem[] = []

  constructor(
    private completeCallback?: (() => void) | null,
    private progressCallback?: ((progress: number) => void) | null,
  ) {}

  /** Weights are above 0. */
  addTask(fn: () => void, group: number, flag: string, weight: number): void {
    if (this.taskMap.has(flag)) {
      console.warn(`已经存在同名任务${flag}\n${new Error().stack}`)
      return
    }
    const flags = this.queue.get(group)
    if (flags) flags.push(flag)
    else this.queue.set(group, [flag])
    this.taskMap.set(flag, { fn, progressWeight: weight, progress: 0, state: TaskState.STANDBY })
    this.totalProgressWeight += weight
  }

  start(): void {
    if (this.started) return
    this.started = true
    this.nextGroup()
  }

  setProgress(flag: string, progress: number): void {
    const task = this.taskMap.get(flag)
    if (!task) return
    task.progress = progress
    this.reportProgress()
  }

  finishTask(flag: string): void {
    const task = this.taskMap.get(flag)
    if (!task) return
    task.state = TaskState.COMPLETE
    if (task.progress !== 1) this.setProgress(flag, 1)
    Log.d(`task "${flag}" finished`)
    if (this.currentTasks.length > 0 && this.currentTasks.every((one) => one.state === TaskState.COMPLETE)) this.nextGroup()
  }

  /** Cancels the queue: neither tasks nor callbacks are called any more. */
  dispose(): void {
    this.queue.clear()
    this.taskMap.clear()
    this.currentTasks = []
    this.completeCallback = null
    this.progressCallback = null
  }

  private nextGroup(): void {
    this.currentTasks = []
    if (this.queue.size === 0) {
      this.completeCallback?.()
      this.dispose()
      return
    }
    const group = Math.min(...this.queue.keys())
    const flags = this.queue.get(group)!
    this.queue.delete(group)
    this.currentTasks = flags.map((flag) => this.taskMap.get(flag)!)
    // All states are set before the first task is called, because a task that finishes at once would otherwise complete the group.
    for (const task of this.currentTasks) task.state = TaskState.RUNNING
    for (const flag of flags) this.taskMap.get(flag)?.fn()
  }

  private reportProgress(): void {
    let done = 0
    for (const task of this.taskMap.values()) done += task.progress * task.progressWeight
    this.progress = done / this.totalProgressWeight
    this.progressCallback?.(this.progress)
  }
}
