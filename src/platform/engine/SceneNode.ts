import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import type { NodeComponent } from '#platform/engine/NodeComponent'
import type { Renderable } from '#platform/engine/render/Renderable'
import type { DrawNode } from '#platform/ports'
import { Color } from '#platform/util/Color'
import type { Listener } from '#platform/util/Emitter'
import type { Rect, Vec2 } from '#platform/util/geometry'
import { Matrix } from '#platform/util/Matrix'

type ComponentClass<C extends NodeComponent> = abstract new (...args: never[]) => C

/** A component that shows only a part of its node's subtree: what it hides takes no touches either. */
export interface NodeMask {
  engShows(worldX: number, worldY: number): boolean
}

export class SceneNode extends GuardedEmitter {
  readonly id = ''
  /** The UI object living on this node; the engine never reads it. */
  owner: object | null = null
  engDraw: DrawNode | null = null
  engRenderable: Renderable | null = null
  engMask: NodeMask | null = null
  /** What is touched on a node without size, in its own space. */
  engHitBox: Rect | null = null
  readonly isValid: boolean = true
  readonly parent: SceneNode | null = null
  readonly children: readonly SceneNode[] = []
  x = 0
  y = 0
  scaleX = 1
  scaleY = 1
  angle = 0
  width = 0
  height = 0
  anchorX = 0.5
  anchorY = 0.5
  active = true
  readonly activeInHierarchy: boolean = false
  opacity = 255
  color = new Color()
  group = 'default'

  constructor(public name = '') {
    super()
  }

  setPosition(_x: number, _y: number): void {}
  setScale(_x: number, _y = _x): void {}
  setSize(_width: number, _height: number): void {}
  setAnchor(_x: number, _y: number): void {}
  addChild(_child: SceneNode): void {}
  insertChild(_child: SceneNode, _index: number): void {}
  removeFromParent(_cleanup = false): void {}
  removeAllChildren(): void {}
  destroy(): void {}
  find(_path: string): SceneNode | null {
    return null
  }
  addComponent<C extends NodeComponent>(_type: (new () => C) | string): C {
    throw new Error('not yet')
  }
  getComponent<C extends NodeComponent>(_type: ComponentClass<C>): C | null {
    return null
  }
  getComponentsInChildren<C extends NodeComponent>(_type: ComponentClass<C>): C[] {
    return []
  }
  removeComponent(_component: NodeComponent): void {}
  override on(_type: string, _fn: Listener, _owner?: object, _capture = false): void {}
  dispatchEvent(_type: string, _bubbles: boolean, ..._args: unknown[]): void {}
  toWorld(_x: number, _y: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    return out
  }
  toLocal(_worldX: number, _worldY: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    return out
  }
  hits(_worldX: number, _worldY: number): boolean {
    return false
  }
  engEnterScene(): void {}
  engWorld(): Matrix {
    return new Matrix()
  }
}
