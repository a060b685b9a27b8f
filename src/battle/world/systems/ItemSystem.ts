import { isShownTo } from '#battle/comps/BoxComp'
import { ItemNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { NodeSystem } from '#battle/world/systems/NodeSystem'

const HIDDEN_BY_LIST = 'showUserIDs'

/** Hides the ground items that are there only for other players. */
export class ItemSystem extends NodeSystem<ItemNode> {
  protected readonly nodeClass = ItemNode

  protected updateNode({ entity, itemComp: item }: ItemNode): void {
    entity.visibleComp.visibleBool.setFlagValue(HIDDEN_BY_LIST, isShownTo(item.showUserIDs, CombatApi.viewOwnerUserId))
  }
}
