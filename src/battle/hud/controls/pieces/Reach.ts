/** Helpers that keep track of what a role can reach. */
import type { Contact, ContactHandler } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { logAction, refuse } from '#battle/context/player'
import type { ContactKind } from '#battle/define/CombatDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LogId } from '#common/define/Enums'
import { isMe } from '#common/users'
import type { SceneNode } from '#platform/engine/SceneNode'

/** Listens to one role's contacts. */
export class ContactWatch {
  private readonly stops: (() => void)[] = []

  constructor(private readonly owner: object) {}

  /** `touching` hears of the lasting contacts at every check, unless `kind` asks for the new ones. */
  add(role: CoreEntity, event: number, touching: ContactHandler, leaving: ContactHandler, kind: ContactKind = CombatDefine.TYPE_REMAIN): void {
    const { collisionComp: collision } = role
    collision?.addCollideEventListener(kind, event, touching, this.owner)
    collision?.addCollideEventListener(CombatDefine.TYPE_LEAVE, event, leaving, this.owner)
    this.stops.push(() => {
      collision?.removeCollideEventListener(kind, event, touching, this.owner)
      collision?.removeCollideEventListener(CombatDefine.TYPE_LEAVE, event, leaving, this.owner)
    })
  }

  clear(): void {
    for (const stop of this.stops.splice(0)) stop()
  }
}

/** What a button may offer, in the order in which it came. With `tap`, a tap on one in the scene is heard too. */
export class Candidates {
  readonly list: CoreEntity[] = []
  /** With the skin that listens, because a removed entity no longer knows its skin, and pooled skins must not keep the listener. */
  private readonly tapped = new Map<CoreEntity, SceneNode>()

  constructor(private readonly tap?: { event: string; handler: (tap: { entity: CoreEntity }) => void }) {}

  /** Tells whether it is new. */
  add(entity: CoreEntity): boolean {
    return !this.list.includes(entity) && this.list.push(entity) > 0
  }

  hearTaps(entity: CoreEntity): void {
    const node = entity.displayComp?.content.node
    if (!this.tap || !node || this.tapped.has(entity)) return
    node.on(this.tap.event, this.tap.handler, this)
    this.tapped.set(entity, node)
  }

  /** Tells whether it was there. */
  remove(entity: CoreEntity): boolean {
    const at = this.list.indexOf(entity)
    if (at >= 0) this.list.splice(at, 1)
    this.tapped.get(entity)?.offOwner(this)
    this.tapped.delete(entity)
    return at >= 0
  }

  removeAll(contacts: readonly Contact[]): void {
    for (const { entity } of contacts) this.remove(entity)
  }

  clear(): void {
    this.list.length = 0
    if (this.tapped.size > 0) for (const entity of this.tapped.keys()) this.remove(entity)
  }

  /** The nearest entity; of equally near ones the earlier. */
  nearest(role: CoreEntity, counts?: (entity: CoreEntity) => boolean): CoreEntity | null {
    let nearest: CoreEntity | null = null
    let least = Number.MAX_VALUE
    for (let i = 0; i < this.list.length; i++) {
      const entity = this.list[i]
      const distance = CombatMath.getDistance(role.positionComp, entity.positionComp)
      if (counts?.(entity) === false || distance >= least) continue
      least = distance
      nearest = entity
    }
    return nearest
  }
}

export function isOwnRole(role: CoreEntity): boolean {
  return isMe(role.ownerBattleUserId)
}

/** Turns the role to the target at once, and gives that direction from 0 up to 2π. */
export function turnTowards({ displayComp: display, positionComp }: RoleEntity, target: CoreEntity): number {
  display.mustAngle = target.positionComp ? CombatMath.getNewAng(target.positionComp, positionComp) : display.angle
  return CombatMath.deg2Rad((-display.angle - 90) % 360)
}

/** Returns a function that undoes a turn and an action which were shown before the server's answer. */
export function poseRestorer(role: RoleEntity): () => void {
  const { hashCode, displayComp } = role
  const { angle } = displayComp
  return () => {
    if (!role.isAlive || role.hashCode !== hashCode) return
    displayComp.mustAngle = angle
    role.roleActionComp.setAction(0)
  }
}

/** Human and ghost work a generator alike. */
export function workGenerator(generator: CoreEntity): void {
  const user = generator.sceneElementComp?.handleUserID
  logAction(LogId.Log_1047)
  if (user && String(user) !== CombatApi.controlEntity?.ownerBattleUserId) refuse('发电机正被使用中')
  else CombatApi.link.elements.sceneHandle(generator)
}
