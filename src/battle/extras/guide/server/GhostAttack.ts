/*
 * Works out whom an attack of the ghost reaches and sends everything that follows from it.
 * `attack` looks for a target in a fan before the hero; a hit gives a soul, delays the attacker
 * and takes hit points, and a victim with no rescues left is eliminated. Hit points and souls are
 * read from the entities' components but changed only by pushes, so whoever receives the pushes
 * has to apply them. `eliminate` and `updateSoul` can also be called on their own.
 */
import type { BattleGuideClientSkillInfo } from '#battle/comps/GuideClientBattleComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import type { CastRequest } from '#battle/define/requests'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { PushRows } from '#battle/extras/guide/server/PushRows'
import { PolyDefault } from '#battle/geometry/PolyDefault'
import { StatusProp } from '#common/define/Enums'
import { GuideClientBattleRoute } from '#common/define/GuideClientBattleRoute'
import { MathUtil } from '#common/MathUtil'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

const DAMAGE = 300
const MAX_HP = 600
const MAX_SOULS = 2
const COOL_DOWN_AFTER_HIT_MS = 2000
const ARC_STEPS = 8
/** Statuses after a hit: for the attacker, who has to recover, and for a victim who isn't down. */
const AFTER_HIT = { statusId: 80_015, keepTime: 1000, statusProps: [] }
const STARTLED = {
  statusId: 201,
  keepTime: 3000,
  skillId: 90_001,
  statusProps: [
    [StatusProp.MoveSpeed, 38, null, null],
    [StatusProp.RunSpeed, 55, null, null],
  ],
}

/** The ghost's attacks, his eliminations of downed humans, and his souls. */
export class GhostAttack {
  constructor(private readonly rows: PushRows) {}

  attack(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const rows = this.rows
    const result = rows.ownBody(GuideClientBattleRoute.BATTLE_SKILL_HIT_TRAGET_RESULT, skill.id)
    const target = this.checkAttackHit(skill, cast.castData)
    if (target) {
      // Set on a hit alone. `Casts.doOverCast` keeps the cast while this time is set, so a miss
      // ends without a back-swing.
      cast.skillBackSingEndTime = rows.world.passedTime + skill.backswingTime
      this.hit(skill.id, target)
      this.hurt(target)
    }
    // Sent for a miss too, then with the row's own fields and no target added.
    rows.emit('BATTLE_SKILL_HIT_TRAGET', result, target && { targetHeroUids: [target.key] })
  }

  eliminate(target: CoreEntity | undefined): void {
    const { world } = this.rows
    if (target) world.emit('BATTLE_USER_GAME_OVER', { userID: target.ownerBattleUserId, attackUserID: world.hero.ownerBattleUserId })
  }

  updateSoul(): void {
    const { world, state } = this.rows
    // 0 means that no soul is due. The time is cleared before the soul is given, so one timer
    // gives at most one.
    if (state.addSoulEndTime === 0 || world.passedTime <= state.addSoulEndTime) return
    state.addSoulEndTime = 0
    this.gainSoul()
  }

  private gainSoul(): void {
    const { soulNum, soulMax } = this.rows.world.hero.attributeComp
    // At the maximum nothing is sent. With 1 soul of 2 the push says 2.
    if (soulNum < soulMax) this.rows.setAttribs({ maxSoul: MAX_SOULS, soul: soulNum + 1 })
  }

  /** The first standing human in the fan that the attack reaches. */
  private checkAttackHit({ selectArg, distance }: SkillTypeData, { radian = 0 }: CastRequest): CoreEntity | undefined {
    if (!selectArg?.angles) return undefined
    const { world } = this.rows
    const fan = fanOf(world.hero.positionComp, distance / 2, selectArg, radian)
    // The first in the order of the list, which need not be the nearest. A human without
    // attributes counts as standing, while one with 0 hit points is passed over and can't be hit
    // again.
    return world.humans().find(({ attributeComp, positionComp: at }) => (attributeComp?.hp ?? 1) > 0 && !!at && fan.isPointInside(at.sceneX, at.sceneY))
  }

  /**
   * Sends what the hit means for the attacker, and the damage to be shown. The victim's hit points
   * follow separately in `hurt`.
   */
  private hit(skillId: number, target: CoreEntity): void {
    const { world } = this.rows
    const attack = { userID: world.userId, heroUid: world.hero.key, skillId }
    this.gainSoul()
    this.giveStatus(world.hero, { ...AFTER_HIT, skillId })
    world.emit('BATTLE_SKILL_HIT_TRAGET', { ...attack, targetHeroUids: [target.key] })
    world.emit('BATTLE_UPDATE_SKILL', { heroUid: world.hero.key, skillId, cdEndTime: world.passedTime + COOL_DOWN_AFTER_HIT_MS, status: 0 })
    world.emit('BATTLE_ATTACK', { ...attack, targetUid: target.key, damage: DAMAGE, damageType: 1 })
  }

  /**
   * From 600 hit points two hits lead to 300 and then 0; 200 also ends at 0, never below. At 0 a
   * human with rescues left is merely down: the new value is sent, but neither an elimination nor
   * the startled status.
   */
  private hurt(target: CoreEntity): void {
    const attributes = target.attributeComp
    if (!attributes) return
    const hp = Math.max(0, attributes.hp - DAMAGE)
    if (hp === 0 && attributes.remainRescueCount === 0) this.eliminate(target)
    this.rows.world.emit('BATTLE_ATTRIBS_UPDATE', { heroUid: target.key, maxHp: MAX_HP, hp })
    if (hp > 0) this.giveStatus(target, { ...STARTLED, triggerHeroUid: target.key })
  }

  private giveStatus(
    { key, ownerBattleUserId: userID }: CoreEntity,
    { statusId, ...params }: { statusId: number; keepTime: number; [field: string]: unknown },
  ): void {
    const { world } = this.rows
    const times = { isClientRemove: true, applyTime: world.passedTime, endTime: world.passedTime + params.keepTime }
    // `params` is spread last, so a field given by the caller wins over the computed times. A
    // `keepTime` of 3000 at 10000 ends the status at 13000.
    world.emit('BATTLE_ADD_STATUS', { userID, heroUid: key, targetUid: key, statusId, params: { ...times, ...params } })
  }
}

/** `angles` are in degrees, relative to the direction of the attack. `coefficient` makes the fan wider or narrower. */
function fanOf(from: PositionComp, radius: number, shape: { angles: number[]; count?: number; coefficient?: number }, radian: number): PolyDefault {
  const [first, last] = shape.angles
  const steps = shape.count || ARC_STEPS
  // Angles of -30 and 30 span 60 degrees, 10 and 50 span 40.
  const span = first < 0 ? Math.abs(first) + Math.abs(last) : last - first
  const tip = { x: from.sceneX, y: from.sceneY }
  // Both ends of the arc are included: 8 steps give 9 points, and with the tip a polygon of 10
  // corners.
  const arc = Array.from({ length: steps + 1 }, (_, i) => {
    const angle = -MathUtil.deg2Rad(first + (span * i) / steps)
    const point = { x: from.x + Math.cos(angle) * radius, y: from.y + Math.sin(angle) * radius * (shape.coefficient || 1) }
    return MathUtil.rotatePointByRad(point, tip, radian)
  })
  return PolyDefault.vertexsToPolygon([tip, ...arc])
}
