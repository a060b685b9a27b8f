import { SceneNode } from '#platform/engine/SceneNode'
import { FuiController } from '#platform/ui/FuiController'
import { FuiObject } from '#platform/ui/FuiObject'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { ControllerData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'

export class FuiComponent extends FuiObject {
  readonly children: readonly FuiObject[] = []
  readonly numChildren: number = 0
  opaque = false
  hitArea: FuiObject | null = null
  mask: FuiObject | null = null
  clipChildren = false

  /** Origin at the top left corner, y up: hang engine nodes here. */
  get container(): SceneNode {
    return this.node
  }

  addChild<T extends FuiObject>(child: T): T {
    return child
  }

  addChildAt<T extends FuiObject>(child: T, _index: number): T {
    return child
  }

  removeChild<T extends FuiObject>(child: T, _dispose = false): T {
    return child
  }

  removeChildAt(_index: number, _dispose = false): FuiObject | null {
    return null
  }

  removeChildren(_begin = 0, _end = -1, _dispose = false): void {}

  getChild<T extends FuiObject = FuiObject>(_name: string): T | null {
    return null
  }

  getChildAt<T extends FuiObject = FuiObject>(_index: number): T | null {
    return null
  }

  getChildIndex(_child: FuiObject): number {
    return -1
  }

  setChildIndex(_child: FuiObject, _index: number): void {}

  isAncestorOf(_object: FuiObject | null): boolean {
    return false
  }

  getController(_name: string): FuiController | null {
    return null
  }

  getControllerAt(_index: number): FuiController | null {
    return null
  }

  getTransition(_name: string): FuiTransition | null {
    return null
  }

  getTransitionAt(_index: number): FuiTransition | null {
    return null
  }

  get scrollPane(): FuiScrollPane | null {
    return null
  }

  /** Children, controllers and transitions are there. */
  onConstruct(): void {}
  /** Seconds; every frame while on the stage and visible up to the root. */
  onUpdate(_dt: number): void {}
  /** Became active or inactive in the tree. */
  onEnable(): void {}
  onDisable(): void {}

  // --- for the builder, in this order

  fuiSetMargins(_left: number, _top: number, _right: number, _bottom: number): void {}
  /** Takes its size from its visible children. */
  fuiSetGrow(_grow: 'w' | 'h' | 'both'): void {}
  fuiAddController(data: ControllerData): FuiController {
    return new FuiController(this, data)
  }
  fuiSetScrollPane(_pane: FuiScrollPane): void {}
  fuiAddTransition(_transition: FuiTransition): void {}
  /** The kind finds its parts by name and reads its options. */
  fuiParts(_options: Record<string, unknown>): void {}

  // --- for scroll panes and lists

  /**
   * A node of its own between `node` and the children, at the top left corner inside the margins; made on the first call.
   * A scroll pane clips this one and hangs the children into one of its own below it with `fuiHangChildrenIn`.
   */
  fuiFrameNode(): SceneNode {
    return new SceneNode()
  }

  /** From here on this node is `container`. It must stand below `fuiFrameNode()`, moved but neither turned nor scaled. */
  fuiHangChildrenIn(_node: SceneNode): void {}

  /** A child came, went, moved, changed its size or its visibility. Lists extend it. */
  fuiChildrenChanged(): void {}

  /** Called when it becomes active and inactive in the tree, before the hooks. Windows extend it. */
  protected fuiEnabled(): void {}
  protected fuiDisabled(): void {}

  fuiSortChild(_child: FuiObject): void {}
}

registerKind('component', FuiComponent)
