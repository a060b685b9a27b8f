import type { FrameEntry } from '#platform/engine/components'
import { enterFrames, leaveFrames } from '#platform/engine/components'
import { guard } from '#platform/engine/current'
import type { SceneNode } from '#platform/engine/SceneNode'

export { registerClass } from '#platform/engine/components'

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

  destroy(): void {
    if (!this.engValid) return
    this.engValid = false
    this.engRefresh()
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
    if (!this.update) this.engQuitFrames()
  }

  engUpdate(dt: number): void {
    this.update?.(dt)
  }

  private engJoinFrames(): void {
    if ((this.start && !this.engStarted) || this.update) {
      this.engEntry = enterFrames(this, (this.constructor as typeof NodeComponent).updateOrder)
    }
  }

  private engQuitFrames(): void {
    if (this.engEntry) leaveFrames(this.engEntry)
    this.engEntry = null
  }
}
