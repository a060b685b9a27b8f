import { SightParclosesNode } from '#battle/comps/sightNodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { NodeList } from '#battle/ecs/NodeList'
import type { Creator } from '#battle/world/Creator'

/** Hides what stands in a partition of its own camp from the other camps, unless the viewer's user is in that partition too. */
export class SightParclosesSystem extends BaseSystem {
  override priority = 22
  override lazy = true

  private nodes!: NodeList<SightParclosesNode>

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.nodes = this.getNodeList(SightParclosesNode)
  }

  override update(): void {
    const viewer = CombatApi.viewEntity
    if (!viewer) return
    for (let node = this.nodes.head; node; node = node.next) {
      node.visibleComp.visibleBool.setFlagValue(CombatDefine.UNVISIBLE_TYPE_PARCLOSES, !this.isScreenedFrom(viewer, node))
    }
  }

  private isScreenedFrom(viewer: CoreEntity, { entity, parclosesComp }: SightParclosesNode): boolean {
    if (entity.camp === viewer.camp) return false
    let isScreened = false
    for (const { parcloseId, camp } of parclosesComp.parseredArr) {
      if (camp !== entity.camp) continue
      if (this.hasAccess(parcloseId, viewer.ownerBattleUserId)) return false
      isScreened = true
    }
    return isScreened
  }

  /** True if the user's role is in the partition, or a partition zone that he has opened. */
  private hasAccess(parcloseId: number, userId: string): boolean {
    for (let node = this.nodes.head; node; node = node.next) {
      if (node.entity.ownerBattleUserId !== userId) continue
      for (const entry of node.parclosesComp.parseredArr) if (entry.parcloseId === parcloseId) return true
    }
    return false
  }
}
