import { isShownTo } from '#battle/comps/BoxComp'
import { ItemNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { RoleType } from '#common/define/Enums'

const HIDDEN_BY_LIST = 'showUserIDs'
const HIDDEN_FROM_GHOST = 'ghostItemType'
/** Value of `ghostItemType`. */
const ONLY_FOR_HUMANS = 1

/** Hides ground items that exist only for other players. */
export class ItemSystem extends NodeSystem<ItemNode> {
  protected readonly nodeClass = ItemNode

  protected updateNode({ entity, itemComp: item }: ItemNode): void {
    hideFromOthers(entity, item)
    hideFromGhost(entity)
  }
}

/** Hides a thing that exists only for some players from everybody else. */
export function hideFromOthers({ visibleComp }: EffectEntity, { showUserIDs }: { showUserIDs: readonly Id[] }): void {
  visibleComp.visibleBool.setFlagValue(HIDDEN_BY_LIST, isShownTo(showUserIDs, CombatApi.viewOwnerUserId))
}

/** In some battles the ghost can neither see nor touch the things that humans collect. */
export function hideFromGhost({ visibleComp, collisionComp }: EffectEntity): void {
  if (CombatApi.battleProxy.instanceTypeData?.ghostItemType !== ONLY_FOR_HUMANS) return
  const isHuman = CombatApi.viewEntity?.roleType !== RoleType.GHOST
  visibleComp.visibleBool.setFlagValue(HIDDEN_FROM_GHOST, isHuman)
  if (collisionComp) collisionComp.enable = isHuman
}
