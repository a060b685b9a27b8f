import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { NodeSystem } from '#battle/world/systems/NodeSystem'

/** Keeps the kind of water under each role. */
export class LandformSystem extends NodeSystem<RoleNode> {
  override lazy = false
  protected readonly nodeClass = RoleNode

  protected updateNode({ entity: { positionComp: position, attributeComp: attributes } }: RoleNode): void {
    attributes.watersType = CombatApi.sceneProxy.isInWaters(position.sceneX, position.sceneY)
  }
}
