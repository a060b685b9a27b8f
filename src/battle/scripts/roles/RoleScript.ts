import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BaseScript } from '#battle/scripts/BaseScript'
import type { Creator } from '#battle/world/Creator'

/** A script that a row of the role table names. On anything but a role it ends at once. */
export abstract class RoleScript<Param, ExData = unknown> extends BaseScript<Param, ExData> {
  declare m_pEntity: RoleEntity

  override OnInitData(entity: CoreEntity, name: string, param: Param, exData: ExData, creator: Creator): boolean {
    super.OnInitData(entity, name, param, exData, creator)
    return !entity.isRole() || !param || this.start()
  }

  /** true: all is done. */
  protected start(): boolean {
    return false
  }

  /** Squared. */
  protected distanceTo(other: CoreEntity | null | undefined): number {
    return CombatApi.getDistance(this.m_pEntity.positionComp, other?.positionComp)
  }

  /** Of the roles of other camps that are nearer than the squared range; of equally near ones the first. */
  protected nearestOpponent(range: number, ignoredSubType = 0): RoleEntity | undefined {
    let nearest: RoleEntity | undefined
    let least = range
    for (let node = this.m_pCreator.getNodeList(RoleNode).head; node; node = node.next) {
      const { camp, subType } = node.entity
      const distance = this.distanceTo(node.entity)
      if (camp === 0 || camp === this.m_pEntity.camp || subType === ignoredSubType || distance >= least) continue
      nearest = node.entity
      least = distance
    }
    return nearest
  }
}
