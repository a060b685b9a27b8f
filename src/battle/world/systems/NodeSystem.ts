import { BaseSystem } from '#battle/ecs/BaseSystem'
import type { CompNode } from '#battle/ecs/CompNode'
import type { NodeList } from '#battle/ecs/NodeList'
import type { Creator } from '#battle/world/Creator'
import { reportError } from '#platform/engine/current'

/** A system that updates every node of one kind. An error in one update is reported and doesn't stop the others. */
export abstract class NodeSystem<N extends CompNode> extends BaseSystem {
  override lazy = true
  protected nodes!: NodeList<N>
  protected abstract readonly nodeClass: new () => N

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.nodes = this.getNodeList(this.nodeClass)
  }

  override update(sliceMs: number, _engineTimeMs: number, tickLogicMs: number): void {
    const elapsedMs = this.lazy ? tickLogicMs : sliceMs
    for (let node = this.nodes.head; node; node = node.next) {
      try {
        this.updateNode(node, elapsedMs)
      } catch (error) {
        reportError(error)
      }
    }
  }

  /** `elapsedMs`: battle time since the system's last run. */
  protected abstract updateNode(node: N, elapsedMs: number): void
}
