/*
 * Stores the result of isInWaters() for each role's current scene position in its attributes, in
 * every slice, since `lazy` is off.
 */
import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { NodeSystem } from '#battle/world/systems/NodeSystem'

/** Updates the type of water at each role's place. */
export class LandformSystem extends NodeSystem<RoleNode> {
  override lazy = false
  protected readonly nodeClass = RoleNode

  protected updateNode({ entity: { positionComp: position, attributeComp: attributes } }: RoleNode): void {
    attributes.watersType = CombatApi.sceneProxy.isInWaters(position.sceneX, position.sceneY)
  }
}
