/*
 * Gathers what the ghost touches and reduces it to one entity that the top button offers. Contact
 * events fill two lists, and update(), called every frame, picks from them; statues need no
 * contact and are searched among all effect nodes of the battle. A press acts on the entity that
 * the last update chose, while the recycle button takes the first entry of its own list. setRole
 * empties both lists before it listens to the next role, so nothing touched by the former one can
 * be offered.
 */
import type { Contact } from '#battle/comps/Contacts'
import { SkillItemEffectNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { hasRule } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { CommOperationBtn } from '#battle/hud/controls/buttons/CommOperationBtn'
import { Candidates, ContactWatch, operateGenerator } from '#battle/hud/controls/pieces/Reach'
import { onPress, playClickMc } from '#battle/hud/controls/pieces/touchControls'
import { StatusDefine } from '#common/define/StatusDefine'
import { Debounce } from '#framework/ui/Debounce'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { SkillItemEffectTypeData } from '#tables/readers/SkillItemEffectConfig'

/** A statue this near and within this many degrees ahead can be chosen although the ghost doesn't see it. Its row may have other values. */
const [STAND_RADIUS, STAND_ANGLE] = [50, 120]
/**
 * Slightly less than half of pi (1.5708). As the upper limit of the half cone it keeps out a
 * statue exactly beside the ghost, even if the row asks for 180 degrees or more.
 */
const QUARTER_TURN = 1.57

/** What the ghost's top button offers: its teleport points, statues and traps, food and generators. */
export class GhostTopActions {
  private role: RoleEntity | null = null
  private readonly candidates = new Candidates()
  /**
   * Teleport points that may be taken back. They are in candidates too, since they can also be
   * used.
   */
  private readonly recyclable = new Candidates()
  private readonly contacts = new ContactWatch(this)
  /**
   * Shared by both buttons, so a tap accepted on one counts for the other as well.
   */
  private readonly debounce = new Debounce()

  constructor(
    readonly button: CommOperationBtn,
    private readonly recycleBtn: FuiComponent | null,
  ) {
    onPress(button, this, this.press)
    if (!recycleBtn) return
    recycleBtn.visible = false
    recycleBtn.node.on('touch-end', () => {
      // The list may be empty by now; dismantle() accepts undefined.
      if (this.debounce.accepts()) this.dismantle(this.recyclable.list[0])
    })
  }

  /**
   * The update in between runs on empty lists and takes the former entity off the button. With
   * null it is the last step, and no listener is added.
   */
  setRole(role: RoleEntity | null): void {
    this.contacts.clear()
    this.candidates.clear()
    this.recyclable.clear()
    this.role = role
    this.update()
    if (!role) return
    for (const event of [CombatDefine.EVENT_USER_EFFECT_POINT, CombatDefine.EVENT_USER_SCENE_ITEM]) this.contacts.add(role, event, this.onRemain, this.onLeave)
  }

  update(): void {
    const { role, candidates, recycleBtn } = this
    // Touching a teleport point isn't enough: the role must also have the status of standing in
    // its area. Without it the point is skipped below too, and a statue or another candidate gets
    // the button.
    const point = role && hasRule(role, StatusDefine.STATUS_TYPE_IN_CHUANGSONG_AREA) ? candidates.nearest(role, isTeleportPoint) : null
    this.button.entity = point ?? (role && (chooseStatue(role) ?? candidates.nearest(role, isNoTeleportPoint)))
    if (!recycleBtn) return
    const canRecycle = this.recyclable.list.length > 0
    // Must be asked before visible is set, so that the animation plays when the button appears and
    // not on every frame.
    if (canRecycle && !recycleBtn.visible) recycleBtn.getTransition('t0').play()
    recycleBtn.visible = canRecycle
  }

  private onRemain(contacts: Contact[]): void {
    for (let i = 0; i < contacts.length; i++) {
      const { entity } = contacts[i]
      // Something touched earlier can stop being on offer, for example when the role itself goes
      // down. It is removed here, without waiting for the contact to end.
      if (!this.role || this.role.attributeComp.hurtInfloor || !isOffered(this.role, entity)) {
        this.candidates.remove(entity)
        continue
      }
      this.candidates.add(entity)
      if (isTeleportPoint(entity) && entity.skillItemEffectComp?.skillEffectTypeData.canRecycle) this.recyclable.add(entity)
    }
  }

  private onLeave(contacts: Contact[]): void {
    this.candidates.removeAll(contacts)
    this.recyclable.removeAll(contacts)
  }

  /** Teleport points and statues are used by the skill button that lies above and takes the touch. */
  private press(): void {
    const { entity, isLocked } = this.button
    // The debounce is asked last, so a press on a locked or empty button doesn't reach it.
    if (!entity || isLocked || !this.debounce.accepts()) return
    playClickMc(this.button)
    if (entity.subType === EntitySubType.ElectricGenerator) operateGenerator(entity)
    else if (entity.subType === EntitySubType.Food || entity.subType === EntitySubType.Trap) this.dismantle(entity)
  }

  /**
   * Serves both buttons, so the status that forbids open actions blocks taking back teleport
   * points as well as food and traps.
   */
  private dismantle(effect: CoreEntity | undefined): void {
    if (effect && !hasRule(this.role, StatusDefine.STATUS_TYPE_NO_OPEN_ACTION)) CombatApi.link.requests.dismantleEffect(effect.key)
  }
}

const isTeleportPoint = (entity: CoreEntity) => entity.subType === EntitySubType.Chuansongdian
const isNoTeleportPoint = (entity: CoreEntity) => !isTeleportPoint(entity)

/**
 * Food and generators are offered whoever owns them, traps and teleport points only to their
 * owner.
 */
function isOffered(role: RoleEntity, { subType, ownerBattleUserId }: CoreEntity): boolean {
  if (subType === EntitySubType.Food || subType === EntitySubType.ElectricGenerator) return true
  return (subType === EntitySubType.Trap || subType === EntitySubType.Chuansongdian) && ownerBattleUserId === role.ownerBattleUserId
}

/** Of the player's own statues that the ghost sees or stands at, this chooses and marks the one that is nearest to the line in which he looks. */
function chooseStatue({ ownerBattleUserId, positionComp: from, displayComp: { facing } }: RoleEntity): CoreEntity | undefined {
  let chosen: CoreEntity | undefined
  let least = Number.POSITIVE_INFINITY
  for (let node = CombatApi.creator.getNodeList(SkillItemEffectNode).head; node; node = node.next) {
    const statue = node.entity
    const { skillItemEffectComp: state, positionComp: at, viewVisibleComp: view } = statue
    if (statue.subType !== EntitySubType.SandStatue || statue.ownerBattleUserId !== ownerBattleUserId || !state || !at) continue
    // Clears the mark on each of the player's statues as the loop passes; only the final choice is
    // marked again, so at most one stays selected.
    state.selected = false
    const dx = at.sceneX - from.sceneX
    const dy = at.sceneY - from.sceneY
    // Splits the offset into the distance from the line of sight and the distance along it. Facing
    // 0 with a statue at dx 30, dy 10 gives aside 10 and ahead 30; at dx -30 ahead becomes -30,
    // which means behind.
    const aside = Math.abs(dy * Math.cos(facing) - dx * Math.sin(facing))
    const ahead = dx * Math.cos(facing) + dy * Math.sin(facing)
    // A statue in the fan of view counts at whatever distance, an unseen one only if standsAt()
    // accepts it. On equal distance from the line the earlier one stays chosen.
    if (!view || aside >= least || !(view.isInFanView || standsAt(state.skillEffectTypeData, ahead, aside))) continue
    least = aside
    chosen = statue
  }
  if (chosen?.skillItemEffectComp) chosen.skillItemEffectComp.selected = true
  return chosen
}

/**
 * Since aside isn't negative, one comparison covers both sides. With radius 50 and 120 degrees the
 * half cone is about 1.05: ahead 30, aside 10 gives distance 31.6 and angle 0.32 and passes; ahead
 * 10, aside 30 is as near, but its angle of 1.25 is too wide.
 */
function standsAt({ misc }: SkillItemEffectTypeData, ahead: number, aside: number): boolean {
  const halfCone = Math.min(CombatMath.deg2Rad(Number(misc?.standAngle ?? STAND_ANGLE)) / 2, QUARTER_TURN)
  return Math.hypot(ahead, aside) <= Number(misc?.standRadius ?? STAND_RADIUS) && Math.atan2(aside, ahead) < halfCone
}
