/** Helpers that keep track of what a role can reach. */

import type { Contact, ContactHandler } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { logAction, refuse } from '#battle/context/player'
import type { ContactKind } from '#battle/define/CombatDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { LogId } from '#common/define/Enums'
import { isMe } from '#common/users'
import type { SceneNode } from '#platform/engine/SceneNode'

/** Listens to one role's contacts with other entities. */
export class ContactWatch {
  private readonly removers: (() => void)[] = []

  constructor(private readonly owner: object) {}

  /** `touching` is called at every check with the contacts that last, or with the new ones if `kind` says so; `leaving` with those that have ended. */
  add(role: CoreEntity, event: number, touching: ContactHandler, leaving: ContactHandler, kind: ContactKind = CombatDefine.TYPE_REMAIN): void {
    const { collisionComp: collision } = role
    collision?.addCollideEventListener(kind, event, touching, this.owner)
    collision?.addCollideEventListener(CombatDefine.TYPE_LEAVE, event, leaving, this.owner)
    this.removers.push(() => {
      collision?.removeCollideEventListener(kind, event, touching, this.owner)
      collision?.removeCollideEventListener(CombatDefine.TYPE_LEAVE, event, leaving, this.owner)
    })
  }

  clear(): void {
    for (const stop of this.removers.splice(0)) stop()
  }
}

/** The entities that a button may offer, in the order in which they came into reach. With `tap`, they can also be tapped in the scene. */
export class Candidates {
  readonly list: CoreEntity[] = []
  /** The nodes with a tap listener. Kept, because a removed entity no longer knows its node, and pooled nodes must not keep the listener. */
  private readonly listeningNodes = new Map<CoreEntity, SceneNode>()

  constructor(private readonly tap?: { event: string; handler: (tap: { entity: CoreEntity }) => void }) {}

  /** Returns whether the entity is new in the list. */
  add(entity: CoreEntity): boolean {
    return !this.list.includes(entity) && this.list.push(entity) > 0
  }

  listenForTaps(entity: CoreEntity): void {
    const node = entity.displayComp?.content.node
    if (!this.tap || !node || this.listeningNodes.has(entity)) return
    node.on(this.tap.event, this.tap.handler, this)
    this.listeningNodes.set(entity, node)
  }

  /** Returns whether the entity was in the list. */
  remove(entity: CoreEntity): boolean {
    const at = this.list.indexOf(entity)
    if (at >= 0) this.list.splice(at, 1)
    this.listeningNodes.get(entity)?.offOwner(this)
    this.listeningNodes.delete(entity)
    return at >= 0
  }

  removeAll(contacts: readonly Contact[]): void {
    for (const { entity } of contacts) this.remove(entity)
  }

  clear(): void {
    this.list.length = 0
    if (this.listeningNodes.size > 0) for (const entity of this.listeningNodes.keys()) this.remove(entity)
  }

  /** The nearest entity for which `counts` holds; of equally near ones, the one that came first. */
  nearest(role: CoreEntity, counts?: (entity: CoreEntity) => boolean): CoreEntity | null {
    let nearest: CoreEntity | null = null
    let least = Number.MAX_VALUE
    for (let i = 0; i < this.list.length; i++) {
      const entity = this.list[i]
      const squaredDistance = CombatMath.getDistance(role.positionComp, entity.positionComp)
      if (counts?.(entity) === false || squaredDistance >= least) continue
      least = squaredDistance
      nearest = entity
    }
    return nearest
  }
}

export function isOwnRole(role: CoreEntity): boolean {
  return isMe(role.ownerBattleUserId)
}

/** From 0 up to 2π. */
export function directionTo(role: RoleEntity, target: CoreEntity): number {
  return CombatMath.deg2Rad((-angleTowards(role, target) - 90) % 360)
}

/** Turns the role to the target at once, and returns that direction. */
export function turnTowards(role: RoleEntity, target: CoreEntity): number {
  const radian = directionTo(role, target)
  role.displayComp.mustAngle = angleTowards(role, target)
  return radian
}

function angleTowards({ displayComp, positionComp }: RoleEntity, target: CoreEntity): number {
  return target.positionComp ? CombatMath.getNewAng(target.positionComp, positionComp) : displayComp.angle
}

/** Returns a function that undoes a turn and an action which were shown before the server's answer. */
export function poseRestorer(role: RoleEntity): () => void {
  const held = new Held(role)
  const { angle } = role.displayComp
  return () => {
    const { entity } = held
    if (!entity) return
    entity.displayComp.mustAngle = angle
    entity.roleActionComp.setAction(0)
  }
}

/** The same for a human and a ghost. */
export function operateGenerator(generator: CoreEntity): void {
  const user = generator.sceneElementComp?.handleUserID
  logAction(LogId.Log_1047)
  if (user && String(user) !== CombatApi.controlEntity?.ownerBattleUserId) refuse('发电机正被使用中')
  else CombatApi.link.elements.sceneHandle(generator)
}
