import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { timers } from '#platform/engine/time'

/** A part of the start-up. Tasks of the same group run at the same time, and groups one after another. */
export interface StartUpTask {
  flag: string
  group: number
  weight: number
  /** Rejects when it fails, and may then be called again. `progress` takes values from 0 to 1. */
  run(progress: (fraction: number) => void): Promise<void>
}

/** Shows problems to the player. */
export interface StartUpMessages {
  /** `retry` runs the failed tasks again. */
  showFailure(retry: () => void): void
  /** There has been no progress for a while. */
  showDelay(): void
  /** Called when the start-up goes on. */
  hide(): void
}

/** Time without progress after which the player is told. */
const STALL_TIMEOUT_MS = 30_000

/** Runs the start-up's tasks. When tasks fail or take too long, it tells the player and can run them again. */
export class StartUpQueue {
  private readonly queue: TaskQueueHelper
  private failed: StartUpTask[] = []
  private stallTimer = 0

  constructor(
    tasks: readonly StartUpTask[],
    private readonly messages: StartUpMessages,
    onComplete: () => void,
    onProgress: (fraction: number) => void,
  ) {
    const complete = () => {
      timers.clear(this.stallTimer)
      onComplete()
    }
    const progress = (fraction: number) => {
      this.restartStallTimer()
      onProgress(fraction)
    }
    this.queue = new TaskQueueHelper(complete, progress)
    for (const task of tasks) this.queue.addTask(() => this.run(task), task.group, task.flag, task.weight)
  }

  start(): void {
    this.restartStallTimer()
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
    timers.clear(this.stallTimer)
    this.messages.showFailure(() => this.retry())
  }

  private retry(): void {
    const tasks = this.failed
    this.failed = []
    this.restartStallTimer()
    for (const task of tasks) this.run(task)
  }

  /** Called at each progress. The timer doesn't run while the player is asked about a failure. */
  private restartStallTimer(): void {
    if (this.failed.length > 0) return
    timers.clear(this.stallTimer)
    this.messages.hide()
    this.stallTimer = timers.once(() => this.messages.showDelay(), STALL_TIMEOUT_MS)
  }
}
