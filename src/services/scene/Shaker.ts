import type { ShakeTask } from '#common/ShakeTask'
import { MainTimer } from '#framework/MainTimer'

/** Runs shakes on the frames of the main timer. */
export abstract class Shaker {
  protected readonly tasks: ShakeTask[] = []

  constructor() {
    MainTimer.instance.node.on(MainTimer.ON_TIMER, this.update, this)
  }

  protected add(task: ShakeTask): void {
    task.setClamp(-1, 1)
    this.tasks.push(task)
  }

  protected update(dt: number): void {
    const { tasks } = this
    let running = 0
    for (const task of tasks) {
      if (task.addCurrentTime(dt)) this.finish(task)
      else tasks[running++] = task
    }
    tasks.length = running
    // The ended shakes were put back first, because a running one may share its key or target with them.
    for (const task of tasks) {
      const { x, y } = task.getV2()
      this.move(task, x, y)
    }
  }

  protected abstract move(task: ShakeTask, x: number, y: number): void

  protected abstract finish(task: ShakeTask): void
}
