import type { RawTouch, TouchSink } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import type { Vec2 } from '#platform/util/geometry'

export class FuiInput implements TouchSink {
  constructor(private readonly _root: FuiRoot) {}

  get rootNode(): SceneNode {
    return this._root.node
  }

  /** false once the root is gone; a click may tear the scene down. */
  get isValid(): boolean {
    return this._root.node.isValid
  }

  /** Screen point, y down; the latest finger by default. */
  touchPosition(_id?: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    return out
  }

  /** The touch goes on, no click follows. */
  cancelClick(_id: number): void {}

  /** A scroll pane takes the touch: everything inside `owner` gets its cancel and hears no more of it, no click follows. */
  fuiTakeTouch(_id: number, _owner: object): void {}

  hit(_x: number, _y: number): SceneNode | null {
    return null
  }

  down(_touch: RawTouch, _target: SceneNode | null): boolean {
    return false
  }

  move(_touch: RawTouch): boolean {
    return false
  }

  up(_touch: RawTouch): boolean {
    return false
  }

  cancel(_touch: RawTouch): boolean {
    return false
  }

  hover(_x: number, _y: number): void {}

  wheel(_x: number, _y: number, _dx: number, _dy: number): void {}
}
