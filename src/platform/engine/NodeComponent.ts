import type { FrameEntry } from '#platform/engine/components'
import { enterFrames, leaveFrames } from '#platform/engine/components'
import { guard } from '#platform/engine/current'
import { frames } from '#platform/engine/loop'
import type { SceneNode } from '#platform/engine/SceneNode'

export { registerClass } from '#platform/engine/components'

interface Task {
  fn: () => void
  /** Seconds; null for one that runs once, in the next frame. */
  period: number | null
  left: number
  /** Number of the frame in which it was scheduled; its time runs from the next frame on. */
  madeIn: number
}

/**
 * Something that a node can do. Can be made with plain `new` as well, without node, scene or ports.
 * The game derives from it, so even private members begin with `eng`.
 */
export abstract class NodeComponent {
  /** Components with a higher value update later. */
  static updateOrder = 0
  /** Set before any hook runs; null in a component that was made with `new`. */
  readonly node: SceneNode = null as unknown as SceneNode

  private engValid = true
  private engEnabled = true
  /** True between `onEnable` and `onDisable`. */
  private engOn = false
  private engStarted = false
  private engEntry: FrameEntry | null = null
  private engTasks: Task[] | null = null

  get enabled(): boolean {
    return this.engEnabled
  }

  set enabled(value: boolean) {
    if (value === this.engEnabled) return
    this.engEnabled = value
    this.engRefresh()
  }

  get isValid(): boolean {
    return this.engValid
  }

  /** Called once, in the first frame in which the component is active, before its first update. */
  start?(): void
  /** Called each time the component becomes active: it is enabled, and so are its node and all parents. */
  onEnable?(): void
  onDisable?(): void
  /** Every frame while active and enabled. */
  update?(dt: number): void
  onDestroy?(): void

  /** Calls `fn` every so many seconds, counted in frames, while the component is active. */
  schedule(fn: () => void, seconds: number): void {
    this.unschedule(fn)
    this.engAddTask(fn, seconds)
  }

  unschedule(fn: () => void): void {
    if (this.engTasks) this.engTasks = this.engTasks.filter((task) => task.fn !== fn)
  }

  nextFrame(fn: () => void): void {
    this.engAddTask(fn, null)
  }

  destroy(): void {
    if (!this.engValid) return
    this.engValid = false
    this.engRefresh()
    this.engTasks = null
    if (!this.node) return
    if (this.onDestroy) guard(this.onDestroy, this)
    this.engRemoved()
    this.node.engDropComponent(this)
  }

  // --- for the engine

  /** Called when the component gets its node, which may be in no scene. */
  engAttach(node: SceneNode): void {
    Object.assign(this, { node })
    this.engAdded()
    this.engRefresh()
  }

  /** For components of the engine that hold something as long as they have a node, in a scene or not; the game's use the hooks above. */
  protected engAdded(): void {}

  protected engRemoved(): void {}

  /** Calls `onEnable` or `onDisable` when the node's activity has changed. These may change it again: the latest state counts. */
  engRefresh(): void {
    const on = this.engValid && this.engEnabled && (this.node?.activeInHierarchy ?? false)
    if (on === this.engOn) return
    this.engOn = on
    if (on) {
      this.engJoinFrames()
      if (this.onEnable) guard(this.onEnable, this)
    } else {
      this.engQuitFrames()
      if (this.onDisable) guard(this.onDisable, this)
    }
  }

  engStart(): void {
    if (!this.engStarted) {
      this.engStarted = true
      if (this.start) guard(this.start, this)
    }
    if (!this.update && !this.engTasks) this.engQuitFrames()
  }

  engUpdate(dt: number): void {
    if (this.engTasks) this.engRunTasks(this.engTasks, dt)
    if (this.update && this.engOn) this.update(dt)
  }

  private engJoinFrames(): void {
    if (this.engEntry || !this.engOn) return
    if ((this.start && !this.engStarted) || this.update || this.engTasks) {
      this.engEntry = enterFrames(this, (this.constructor as typeof NodeComponent).updateOrder)
    }
  }

  private engQuitFrames(): void {
    if (this.engEntry) leaveFrames(this.engEntry)
    this.engEntry = null
  }

  private engAddTask(fn: () => void, period: number | null): void {
    if (!this.engValid) return
    this.engTasks = [...(this.engTasks ?? []), { fn, period, left: period ?? 0, madeIn: frames.count }]
    this.engJoinFrames()
  }

  /** The list is copied on every change, so that tasks may add and remove others. */
  private engRunTasks(tasks: readonly Task[], dt: number): void {
    for (const task of tasks) {
      if (!this.engOn) return
      if (task.madeIn === frames.count || !this.engTasks?.includes(task)) continue
      task.left -= dt
      if (task.left > 0) continue
      if (task.period === null) this.engTasks = this.engTasks.filter((one) => one !== task)
      else task.left = Math.max(0, task.left + task.period)
      guard(task.fn)
    }
    if (this.engTasks?.length === 0) this.engTasks = null
  }
}
