/*
 * For each role whose collision is on, the update goes through the table of events, tests the
 * entities in the event's node list and passes those that are touched to the role's contacts,
 * which report once the list is done. Events without listeners cost no tests. The system itself
 * listens to the contacts of the controlled hero, to light up boxes and items in his reach. The
 * set of highlighted contacts is shared by these handlers, by the change to another hero and by
 * the check at the end of each update, so that no light stays on.
 */
import { isShownTo } from '#battle/comps/BoxComp'
import type { Contact } from '#battle/comps/Contacts'
import { isGone } from '#battle/comps/Contacts'
import { BoxNode, DoorNode, ItemNode, RoleNode, SceneElementNode, SkillItemEffectNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CompNode } from '#battle/ecs/CompNode'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BoxAniSkin } from '#battle/skins/BoxAniSkin'
import { ItemAniSkin } from '#battle/skins/ItemAniSkin'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { MathUtil } from '#common/MathUtil'
import { CommConfig } from '#tables/readers/CommConfig'

type Touches = (role: RoleEntity, other: CoreEntity) => boolean

/** Doors can be used within this distance from their outline. */
const DOOR_REACH = 60

/** For each event, the entities that a role may touch, and the test for it. */
const EVENTS: readonly { event: number; nodeClass: new () => CompNode; touches: Touches }[] = [
  { event: CombatDefine.EVENT_USER_BOX_POINT, nodeClass: BoxNode, touches: reachesBox },
  { event: CombatDefine.EVENT_USER_DOOR_POINT, nodeClass: DoorNode, touches: reachesDoor },
  { event: CombatDefine.EVENT_USER_ITEM_POINT, nodeClass: ItemNode, touches: reachesItem },
  { event: CombatDefine.EVENT_USER_USER_POINT, nodeClass: RoleNode, touches: (role, other) => isWithin(role, other, CommConfig.inst.rescueDistance) },
  { event: CombatDefine.EVENT_USER_EFFECT_POINT, nodeClass: SkillItemEffectNode, touches: isInShape },
  { event: CombatDefine.EVENT_USER_DANGER_WARNING, nodeClass: RoleNode, touches: sensesGhost },
  { event: CombatDefine.EVENT_USER_SCENE_ITEM, nodeClass: SceneElementNode, touches: isInShape },
  { event: CombatDefine.EVENT_USER_RESCUE_PROMPT, nodeClass: RoleNode, touches: (role, other) => isWithin(role, other, CommConfig.inst.rescuePromptDistance) },
]

/** Entities of these events are highlighted within the player's reach. Of the doors, only the one that the button offers is: the button does so itself. */
const HIGHLIGHT_EVENTS = [CombatDefine.EVENT_USER_BOX_POINT, CombatDefine.EVENT_USER_ITEM_POINT]

/** Finds the entities that roles touch, for all events with listeners. */
export class CollisionSystem extends NodeSystem<RoleNode> {
  protected readonly nodeClass = RoleNode
  /**
   * The hash code is stored beside the role, because entities are pooled: the same object can come
   * back as another entity, and comparing the objects wouldn't show that.
   */
  private controlled: { role: CoreEntity; hashCode: string } | undefined
  private readonly highlighted = new Set<Contact>()

  override update(sliceMs: number, engineTimeMs: number, tickLogicMs: number): void {
    // This comes before the tests, so that the contacts found in this run already reach the
    // handlers of the new hero.
    if (CombatApi.controlEntity?.hashCode !== this.controlled?.hashCode) this.watch(CombatApi.controlEntity)
    super.update(sliceMs, engineTimeMs, tickLogicMs)
    // A role whose collision is off isn't tested and reports nothing, so its highlights have to be
    // ended here.
    if (this.highlighted.size > 0 && !CombatApi.controlEntity?.collisionComp?.enable) this.unhighlight([...this.highlighted])
  }

  protected updateNode({ entity: role }: RoleNode): void {
    const { collisionComp: collision } = role
    // The switch is read again before each event, so that the remaining events are skipped if
    // collision is turned off during the loop.
    for (let i = 0; i < EVENTS.length && collision.enable; i++) {
      const { event, nodeClass, touches } = EVENTS[i]
      const contacts = collision.contacts[event]
      if (!contacts?.hasListeners) continue
      for (let node = this.getNodeList(nodeClass).head; node; node = node.next) {
        const other = node.entity
        if (other !== role && other.collisionComp?.enable && touches(role, other)) contacts.touch(other)
      }
      contacts.report()
    }
  }

  private watch(role: CoreEntity | null): void {
    const old = this.controlled?.role.collisionComp
    // The highlights of the former hero end here, because his listeners are removed below and
    // can't do it any more.
    this.unhighlight([...this.highlighted])
    this.controlled = role ? { role, hashCode: role.hashCode } : undefined
    for (const event of HIGHLIGHT_EVENTS) {
      for (const [kind, handler] of [
        [CombatDefine.TYPE_COLLIDE, this.highlight],
        [CombatDefine.TYPE_LEAVE, this.unhighlight],
      ] as const) {
        old?.removeCollideEventListener(kind, event, handler, this)
        role?.collisionComp?.addCollideEventListener(kind, event, handler, this)
      }
    }
  }

  private highlight(contacts: Contact[]): void {
    for (const contact of contacts) {
      if (contact.entity.type === EntityType.CofferBox) continue
      this.highlighted.add(contact)
      showReach(contact.entity, true)
    }
  }

  private unhighlight(contacts: Contact[]): void {
    // delete() returns false for contacts that were never highlighted, such as coffers, and those
    // are left alone. Contacts that are gone leave the set, but their entity isn't touched.
    for (const contact of contacts) if (this.highlighted.delete(contact) && !isGone(contact)) showReach(contact.entity, false)
  }
}

function showReach({ displayComp: display }: CoreEntity, isInReach: boolean): void {
  if (!display) return
  const skin = display.content
  display.isLight = isInReach
  if (!(skin instanceof BoxAniSkin || skin instanceof ItemAniSkin)) return
  if (isInReach) skin.appear()
  else skin.disAppear()
}

/**
 * getDistance() gives the square of the distance, so the reach must be squared as well: for a
 * reach of 100, it has to be 10000.
 */
function isWithin(role: RoleEntity, other: CoreEntity, squaredReach: number): boolean {
  return CombatMath.getDistance(role.positionComp, other.positionComp) <= squaredReach
}

function reachesBox(role: RoleEntity, box: CoreEntity): boolean {
  return isWithin(role, box, CommConfig.inst.pickDistance) && isShownTo(box.boxComp!.showUserIDs, role.ownerBattleUserId)
}

function reachesItem(role: RoleEntity, item: CoreEntity): boolean {
  return isWithin(role, item, CommConfig.inst.pickDistance) && isShownTo(item.itemComp!.showUserIDs, role.ownerBattleUserId)
}

/** Whether the role is near the door's outline, or in the passage of an open door. */
function reachesDoor({ positionComp: { sceneX: x, sceneY: y } }: RoleEntity, { doorComp, key }: CoreEntity): boolean {
  const { list, opened } = doorComp!
  // Each value becomes the distance by which the role is outside that side of the box around all
  // points, or negative if it is inside. With x from 100 to 200 and the role at 60, left is 40 and
  // right is -140. A door without points leaves Infinity, so nobody is near it.
  let left = Number.POSITIVE_INFINITY
  let right = left
  let above = left
  let below = left
  for (let i = 0; i < list.length; i++) {
    left = Math.min(left, list[i].x - x)
    right = Math.min(right, x - list[i].x)
    above = Math.min(above, list[i].y - y)
    below = Math.min(below, y - list[i].y)
  }
  // The larger value of each axis counts, and 0 between the sides. Being 40 away in x and 30 in y
  // gives 2500, which is within 3600.
  if (Math.max(left, right, 0) ** 2 + Math.max(above, below, 0) ** 2 <= DOOR_REACH ** 2) return true
  // 0 stands for no passage. Closed doors get it without a lookup.
  const passage = opened ? CombatApi.sceneProxy.getDoorId(x, y) : 0
  return passage !== 0 && key === EcsDefine.DOOR + passage
}

function sensesGhost(role: RoleEntity, other: CoreEntity): boolean {
  // The radius belongs to the sensing role, not to the ghost. A role without this collision senses
  // nothing.
  const sense = role.collisionComp.getCollision(CombatDefine.COLLISION_USER_DANGER_WARNING)
  return !!sense && other.subType === EntitySubType.Ghost && isWithin(role, other, sense.squaredRadius)
}

function isInShape({ positionComp: at }: RoleEntity, { positionComp, collisionComp, displayComp }: CoreEntity): boolean {
  const { circles, rect } = collisionComp!
  const x = at.sceneX - positionComp!.sceneX
  const y = at.sceneY - positionComp!.sceneY
  // One circle is enough, and circles are tested without regard to the angle of the display.
  for (let i = 0; i < circles.length; i++) if ((x - circles[i].dx) ** 2 + (y - circles[i].dy) ** 2 <= circles[i].squaredRadius) return true
  if (!rect) return false
  // The role's place relative to the rectangle, turned back by its angle.
  const turn = MathUtil.deg2Rad(displayComp?.angle ?? 0)
  const along = x * Math.cos(turn) - y * Math.sin(turn)
  const across = x * Math.sin(turn) + y * Math.cos(turn)
  return along >= rect.dx && along <= rect.dx + rect.width && across >= rect.dy && across <= rect.dy + rect.height
}
