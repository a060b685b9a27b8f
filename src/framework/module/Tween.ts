import { app } from '#platform/engine/App'

type Step = () => void

interface ToTask {
  kind: 'to'
  end: Record<string, number>
  /** Read from the target in the task's first frame, when the tasks before it have run. */
  start: Record<string, number> | undefined
  /** ms */
  duration: number
  step: Step | undefined
}

interface CallTask {
  kind: 'call'
  fn: Step
  thisObj: object | undefined
}

/**
 * Animates numbers of an object at constant speed: `Tween.get(label).to({ value: 100 }, 750, show).call(done)`. Usually `tween` of the engine is
 * the right one: it has easings, takes seconds, and stops when its target is disposed.
 */
export class Tween<T extends object> {
  private readonly tasks: (ToTask | CallTask)[] = []
  /** ms into the first task. */
  private elapsed = 0

  private constructor(readonly target: T) {}

  static get<T extends object>(target: T): Tween<T> {
    return new Tween(target)
  }

  /** `step` runs after each change of a number. */
  to(end: { [K in keyof T]?: number }, duration: number, step?: Step): this {
    return this.add({ kind: 'to', end: end as Record<string, number>, start: undefined, duration, step })
  }

  call(fn: Step, thisObj?: object): this {
    return this.add({ kind: 'call', fn, thisObj })
  }

  private add(task: ToTask | CallTask): this {
    this.tasks.push(task)
    if (this.tasks.length > 1) return this
    this.elapsed = 0
    app.onFrame(this.update, this)
    return this
  }

  private update(dt: number): void {
    this.elapsed += dt * 1000
    const [task] = this.tasks
    if (task.kind === 'to' && !this.move(task)) return
    this.tasks.shift()
    if (this.tasks.length === 0) app.offFrame(this.update, this)
    if (task.kind === 'call') task.fn.call(task.thisObj)
  }

  /** true: the task is finished. The time that is left counts for the next one. */
  private move(task: ToTask): boolean {
    const { end, duration, step } = task
    // By name, because numbers of display objects are accessors.
    task.start ??= Object.fromEntries(Object.keys(end).map((name) => [name, this.values[name]]))
    const { start } = task
    const ratio = duration > 0 ? Math.min(1, this.elapsed / duration) : 1
    for (const name in end) {
      this.values[name] = start[name] + (end[name] - start[name]) * ratio
      step?.()
    }
    if (ratio < 1) return false
    this.elapsed -= duration
    return true
  }

  private get values(): Record<string, number> {
    return this.target as Record<string, number>
  }
}
