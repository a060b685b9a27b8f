import { RoleNode } from '#battle/comps/nodes'
import { CombatMath } from '#battle/context/CombatMath'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

/** A script that a row of the role table names. */
export abstract class RoleScript<Param, ExData = unknown> extends LastingScript<Param, ExData, RoleEntity> {
  protected squaredDistanceTo(other: CoreEntity | null | undefined): number {
    return CombatMath.getDistance(this.m_pEntity.positionComp, other?.positionComp)
  }

  /** The nearest role of another camp within the range, which is squared. */
  protected nearestOpponent(range: number, ignoredSubType = 0): RoleEntity | undefined {
    let nearest: RoleEntity | undefined
    let least = range
    for (let node = this.m_pCreator.getNodeList(RoleNode).head; node; node = node.next) {
      const { camp, subType } = node.entity
      const distance = this.squaredDistanceTo(node.entity)
      if (camp === 0 || camp === this.m_pEntity.camp || subType === ignoredSubType || distance >= least) continue
      nearest = node.entity
      least = distance
    }
    return nearest
  }
}
