/** Effects that belong to a role for the whole battle. */
import { SceneElementNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { RoleScript } from '#battle/scripts/roles/RoleScript'
import { RoleType } from '#common/define/Enums'
import { isMe } from '#common/users'

/** Marks the coffers and escape doors within `distance`, which is squared; the coffers only for the role's own player. */
export class role_1003 extends RoleScript<{ effect_id: number; distance: number }> {
  private cofferMarks: HeldEffect[] = []
  private doorMarks: HeldEffect[] = []
  private cofferCount = 0
  /** The hash code of the last coffer. After the restart of a trial there are as many coffers, but they are new ones. */
  private lastCoffer: string | undefined
  private isOwn = false

  protected override start(): boolean {
    this.isOwn = isMe(this.m_pEntity.ownerBattleUserId)
    return false
  }

  protected override step(): boolean {
    // Coffers and doors may be created after the role.
    const coffers = CombatApi.battleProxy.getCofferboxIdList()
    const last = this.m_pCreator.getEntity(coffers[coffers.length - 1])?.hashCode
    if (this.isOwn && (coffers.length !== this.cofferCount || last !== this.lastCoffer))
      this.cofferMarks = this.recreate(this.cofferMarks, this.m_pCreator.getEntitysByType(EntityType.CofferBox))
    this.cofferCount = coffers.length
    this.lastCoffer = last
    if (this.countDoors() !== this.doorMarks.length)
      this.doorMarks = this.recreate(this.doorMarks, this.m_pCreator.getEntitysBysubType(EntitySubType.EscapeDoor))
    this.showNear(this.cofferMarks)
    this.showNear(this.doorMarks)
    return false
  }

  protected override release(): void {
    for (const mark of [...this.cofferMarks, ...this.doorMarks]) mark.remove()
  }

  private recreate(old: HeldEffect[], places: CoreEntity[]): HeldEffect[] {
    for (const mark of old) mark.remove()
    return places.map((source) => new HeldEffect().create(this.m_pParam.effect_id, { source }))
  }

  private showNear(marks: HeldEffect[]): void {
    for (let i = 0; i < marks.length; i++) marks[i].show(this.squaredDistanceTo(marks[i].entity) <= this.m_pParam.distance)
  }

  private countDoors(): number {
    let count = 0
    for (let node = this.m_pCreator.getNodeList(SceneElementNode).head; node; node = node.next) if (node.entity.subType === EntitySubType.EscapeDoor) count++
    return count
  }
}

/** A mark on the role that ghosts don't see. */
export class role_1004 extends RoleScript<{ effect_id: number }> {
  private readonly mark = new HeldEffect()

  protected override step(): boolean {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    const isSeen = !!me && me.roleType !== RoleType.GHOST
    if (isSeen && !this.mark.isWanted) this.mark.create(this.m_pParam.effect_id, { source: this.m_pEntity })
    this.mark.show(isSeen)
    return false
  }

  protected override release(): void {
    this.mark.remove()
  }
}

registerScripts({ role_1003, role_1004 })
