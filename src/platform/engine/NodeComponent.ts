import type { SceneNode } from '#platform/engine/SceneNode'

export { registerClass } from '#platform/engine/components'

/** Something that a node can do. The game derives from it, so its own members begin with `eng`. */
export abstract class NodeComponent {
  /** Higher updates later. */
  static updateOrder = 0
  /** Set before any hook runs; null in an object that was made with plain `new`. */
  readonly node!: SceneNode
  get enabled(): boolean {
    return true
  }
  set enabled(_value: boolean) {}
  get isValid(): boolean {
    return true
  }

  /** Once, in the first frame in which it is active, before its first update. */
  start?(): void
  /** Each time it becomes active in the hierarchy. */
  onEnable?(): void
  onDisable?(): void
  /** Every frame while active and enabled. */
  update?(dt: number): void
  onDestroy?(): void

  /** Repeating, on frames, only while active. */
  schedule(_fn: () => void, _seconds: number): void {}
  unschedule(_fn: () => void): void {}
  nextFrame(_fn: () => void): void {}
  destroy(): void {}
}
