import type { Handler } from '#common/CallBackVo'
import { CallBackVo } from '#common/CallBackVo'
import { Log } from '#common/Log'
import { wallNow } from '#platform/engine/time'

enum Step {
  STEP_LISTENING = '监听中',
  STEP_RUNNING = '运行中',
  STEP_COMPLETED = '已完成',
}

interface WorkTask {
  readonly taskName: string
  /** Tasks that have to be finished before. */
  readonly depend: readonly string[]
  readonly reopenWhenFinish: readonly string[]
  readonly startListeners: CallBackVo[]
  /** ms since 1970; 0 and -1 until it has started and ended. */
  startTime: number
  endTime: number
  state: Step
}

const registry = new Map<string, WorkFlow>()

/**
 * Runs tasks that depend on each other. When a task can start, its listeners are called. They do the work and then call
 * `finish`. Two workflows can't have the same name until `removeWorkFlow` is called for the first one. Steps in a fixed order
 * that share one progress bar are for `TaskQueueHelper`.
 */
export class WorkFlow {
  /** Given to `addTaskListener` in place of a task's name: the end of the whole workflow. */
  static readonly COMPLETE = 'complete'

  static createWorkFlow(name: string): WorkFlow | null {
    if (!registry.has(name)) return new WorkFlow(name)
    logNameTaken(name)
    return null
  }

  static getWorkFlow(name: string): WorkFlow | undefined {
    return registry.get(name)
  }

  static removeWorkFlow(name: string): void {
    registry.delete(name)
  }

  static addWorkFlow(name: string, workFlow: WorkFlow): void {
    registry.set(name, workFlow)
  }

  private readonly tasks = new Map<string, WorkTask>()
  private readonly weights = new Map<string, number>()
  private readonly fractions = new Map<string, number>()
  private completeListeners: CallBackVo[] = []
  private progressListener: CallBackVo | null = null
  private _currentProgress = 0

  constructor(readonly identify: string) {
    if (registry.has(identify)) logNameTaken(identify)
    else registry.set(identify, this)
  }

  /** 0 to 1, by weight. */
  get currentProgress(): number {
    return this._currentProgress
  }

  /** The weights of all tasks add up to 1 at most. */
  addTask(taskName: string, depend: readonly string[] | null = null, reopenWhenFinish: readonly string[] | null = null, weight = 0): void {
    this.tasks.set(taskName, {
      taskName,
      depend: depend ?? [],
      reopenWhenFinish: reopenWhenFinish ?? [],
      startListeners: [],
      startTime: 0,
      endTime: -1,
      state: Step.STEP_LISTENING,
    })
    this.weights.set(taskName, weight)
  }

  addTaskListener(taskName: string, handler: Handler, thisObj?: unknown): void {
    const listeners = taskName === WorkFlow.COMPLETE ? this.completeListeners : this.find(taskName)?.startListeners
    listeners?.push(new CallBackVo(handler, thisObj))
  }

  addProgressevent(handler: Handler, thisObj?: unknown): void {
    this.progressListener = new CallBackVo(handler, thisObj)
  }

  start(): void {
    const first = [...this.tasks.values()].filter((task) => task.depend.length === 0)
    if (first.length === 0) this.complete()
    // All states are set before the first task runs, because one that finishes at once would otherwise start the others again.
    for (const task of first) task.state = Step.STEP_RUNNING
    for (const task of first) this.run(task)
    const weight = [...this.weights.values()].reduce((sum, one) => sum + one, 0)
    // Decimal fractions whose sum is 1 can add up to slightly more in floating point.
    if (weight > 1 + 1e-9) throw new Error('任务进度总值超过1,请重新调整.')
  }

  doTask(taskName: string): void {
    Log.d('doTask', taskName)
    const task = this.find(taskName)
    if (!task) return
    if (this.canRun(task)) this.run(task)
    else Log.e('WorkFlow', `${taskName}前置任务没完成,不能执行`)
  }

  finish(taskName: string): void {
    Log.d(`WORKFLOW-FINISH(${this.identify}):`, taskName)
    const task = this.find(taskName)
    if (!task) {
      Log.e('[WorkFlow] finish()没有任务或者任务已经完成', taskName)
      return
    }
    if (task.state === Step.STEP_LISTENING) Log.w('[WorkFlow] finish()', `${taskName}还没开始执行doTask,非法完成.`)
    if (task.state === Step.STEP_COMPLETED) Log.w('[WorkFlow] finish()', `${taskName}重复完成,如果要重开请用reopenTask方法`)
    task.state = Step.STEP_COMPLETED
    task.endTime = wallNow()
    this.updateProgress(taskName, 1)
    this.reopenAfter(task)
    if (this.startReadyTasks()) this.complete()
  }

  isFinish(taskName: string): boolean {
    return this.find(taskName)?.state === Step.STEP_COMPLETED
  }

  reopenTask(taskName: string): void {
    const task = this.find(taskName)
    if (task) Object.assign(task, { state: Step.STEP_LISTENING, startTime: 0, endTime: -1 })
  }

  updateProgress(taskName: string, fraction: number): void {
    this.fractions.set(taskName, fraction)
    let progress = 0
    for (const [name, weight] of this.weights) progress += weight * (this.fractions.get(name) ?? 0)
    this._currentProgress = progress
    this.progressListener?.apply(progress)
  }

  clear(): void {
    this.tasks.clear()
    this.completeListeners = []
  }

  private find(taskName: string): WorkTask | undefined {
    const task = this.tasks.get(taskName)
    if (!task) Log.e('WorkFlow', `没有找到任务(${taskName})，可能是您没有添加任务就开始了任务监听或执行或者已经完成了该任务了。`)
    return task
  }

  private canRun(task: WorkTask): boolean {
    if (task.depend.length === 0) return true
    return task.state === Step.STEP_LISTENING && task.depend.every((name) => this.isFinish(name))
  }

  private run(task: WorkTask): void {
    task.state = Step.STEP_RUNNING
    task.startTime = wallNow()
    for (const listener of task.startListeners) listener.apply()
  }

  private reopenAfter({ taskName, reopenWhenFinish: names }: WorkTask): void {
    const known = names.filter((name) => this.tasks.has(name))
    for (const name of known) if (name !== taskName) this.reopenTask(name)
    if (!known.includes(taskName)) return
    this.reopenTask(taskName)
    if (names.length === 1) Log.e('WorkFlow', `${taskName}的reopenWhenFinish有问题,不能单独重置自己!`)
  }

  /** Starts the tasks that can run now. true: there was nothing left to do. */
  private startReadyTasks(): boolean {
    let isDone = true
    for (const task of [...this.tasks.values()]) {
      if (task.state === Step.STEP_COMPLETED) continue
      isDone = false
      if (task.state === Step.STEP_LISTENING && this.canRun(task)) this.run(task)
    }
    return isDone
  }

  private complete(): void {
    Log.d(`WORKFLOW_COMPLETE(${this.identify})`)
    for (const listener of this.completeListeners) listener.apply()
    this.progressListener?.apply(1)
    this.clear()
  }
}

function logNameTaken(name: string): void {
  Log.e('WorkFlow', `已经存在名为${name}的工作流,请另取它名或通过WorkFlow.removeWorkFlow()先行移除.`)
}
