import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { timers } from '#platform/engine/time'

/** A part of the start-up. Those of a group run together, groups one after another. */
export interface StartUpTask {
  flag: string
  group: number
  weight: number
  /** Rejects when it cannot go on; it may be asked again then. `progress` takes fractions. */
  run(progress: (fraction: number) => void): Promise<void>
}

/** How the player is told of problems. */
export interface TroubleView {
  /** Something failed; `retry` tries it again. */
  failed(retry: () => void): void
  /** Nothing has moved for a while. */
  stalled(): void
  /** The problem is over, and the start goes on. */
  hide(): void
}

/** ms without progress after which the player should know that it may take for ever. */
const PATIENCE = 30_000

/** A task queue that ends well or tells the player why it doesn't. */
export class StartUpQueue {
  private readonly queue: TaskQueueHelper
  private failed: StartUpTask[] = []
  private patience = 0

  constructor(
    tasks: readonly StartUpTask[],
    private readonly trouble: TroubleView,
    onComplete: () => void,
    onProgress: (fraction: number) => void,
  ) {
    const complete = () => {
      timers.clear(this.patience)
      onComplete()
    }
    const progress = (fraction: number) => {
      this.wait()
      onProgress(fraction)
    }
    this.queue = new TaskQueueHelper(complete, progress)
    for (const task of tasks) this.queue.addTask(() => this.run(task), task.group, task.flag, task.weight)
  }

  start(): void {
    this.wait()
    this.queue.start()
  }

  private async run(task: StartUpTask): Promise<void> {
    try {
      await task.run((fraction) => this.queue.setProgress(task.flag, fraction))
    } catch (error) {
      this.fail(task, error)
      return
    }
    this.queue.finishTask(task.flag)
  }

  private fail(task: StartUpTask, error: unknown): void {
    console.error(`start-up task "${task.flag}" failed:`, error)
    this.failed.push(task)
    if (this.failed.length > 1) return
    timers.clear(this.patience)
    this.trouble.failed(() => this.retry())
  }

  private retry(): void {
    const tasks = this.failed
    this.failed = []
    this.wait()
    for (const task of tasks) this.run(task)
  }

  /** Any progress restarts the waiting time. While the player is being asked, nothing is counted. */
  private wait(): void {
    if (this.failed.length > 0) return
    timers.clear(this.patience)
    this.trouble.hide()
    this.patience = timers.once(() => this.trouble.stalled(), PATIENCE)
  }
}
