/*
 * Plays out the ghost's strike: it looks for a victim in a fan in front of the hero, then emits
 * the hit, the damage and the statuses as messages. The new hp is worked out from the victim's
 * component and only emitted here, so the next strike counts on that message having been applied.
 * The stage supplies the clock and the hero, and its state holds the timer for a soul that is
 * still due.
 */
import type { BattleGuideClientSkillInfo } from '#battle/comps/GuideClientBattleComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import type { CastRequest } from '#battle/define/requests'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { Stage } from '#battle/extras/guide/server/Stage'
import { PolyDefault } from '#battle/geometry/PolyDefault'
import { StatusProp } from '#common/define/Enums'
import { GuideClientBattleRoute } from '#common/define/GuideClientBattleRoute'
import { MathUtil } from '#common/MathUtil'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

const DAMAGE = 300
const MAX_HP = 600
const MAX_SOULS = 2
const COOL_DOWN_AFTER_HIT = 2000
const ARC_STEPS = 8
/** Statuses after a hit: one for the attacker, who has to recover, and one for a victim who still stands. */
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

/** The ghost's attack, his judging of the downed, and his souls. */
export class Blows {
  constructor(private readonly stage: Stage) {}

  /**
   * A miss adds no targetHeroUids to the result and leaves the end of the backswing as it was.
   */
  attack(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const stage = this.stage
    const result = stage.ownBody(GuideClientBattleRoute.BATTLE_SKILL_HIT_TRAGET_RESULT, skill.id)
    const target = this.checkAttackHit(skill, cast.castData)
    if (target) {
      cast.skillBackSingEndTime = stage.world.now + skill.backswingTime
      this.hit(skill.id, target)
      this.hurt(target)
    }
    stage.emit('BATTLE_SKILL_HIT_TRAGET', result, target && { targetHeroUids: [target.key] })
  }

  eliminate(target: CoreEntity | undefined): void {
    const { world } = this.stage
    if (target) world.emit('BATTLE_USER_GAME_OVER', { userID: target.ownerBattleUserId, attackUserID: world.hero.ownerBattleUserId })
  }

  updateSoul(): void {
    const { world, state } = this.stage
    // 0 means that no soul is due. At the end time itself the wait still goes on. The timer is
    // cleared before the soul is given, so one timer yields at most one soul.
    if (state.addSoulEndTime === 0 || world.now <= state.addSoulEndTime) return
    state.addSoulEndTime = 0
    this.gainSoul()
  }

  private gainSoul(): void {
    const { soulNum, soulMax } = this.stage.world.hero.attributeComp
    if (soulNum < soulMax) this.stage.setAttribs({ maxSoul: MAX_SOULS, soul: soulNum + 1 })
  }

  /** The first human who stands in the fan. */
  private checkAttackHit({ selectArg, distance }: SkillTypeData, { radian = 0 }: CastRequest): CoreEntity | undefined {
    if (!selectArg?.angles) return undefined
    const { world } = this.stage
    const fan = fanOf(world.hero.positionComp, distance / 2, selectArg, radian)
    // Takes the first match in the order of humans(), not the nearest, so a strike hurts one human
    // at most. A human without an attributeComp counts as having 1 hp and can be hit, but hurt
    // then does nothing.
    return world.humans().find(({ attributeComp, positionComp: at }) => (attributeComp?.hp ?? 1) > 0 && !!at && fan.isPointInside(at.sceneX, at.sceneY))
  }

  private hit(skillId: number, target: CoreEntity): void {
    const { world } = this.stage
    const blow = { userID: world.userId, heroUid: world.hero.key, skillId }
    this.gainSoul()
    this.give(world.hero, { ...AFTER_HIT, skillId })
    world.emit('BATTLE_SKILL_HIT_TRAGET', { ...blow, targetHeroUids: [target.key] })
    world.emit('BATTLE_UPDATE_SKILL', { heroUid: world.hero.key, skillId, cdEndTime: world.now + COOL_DOWN_AFTER_HIT, status: 0 })
    world.emit('BATTLE_ATTACK', { ...blow, targetUid: target.key, damage: DAMAGE, damageType: 1 })
  }

  private hurt(target: CoreEntity): void {
    const attributes = target.attributeComp
    if (!attributes) return
    const hp = Math.max(0, attributes.hp - DAMAGE)
    // From 600 hp, one hit leaves 300 and a second leaves 0. Reaching 0 eliminates the victim only
    // if he has no rescues left.
    if (hp === 0 && attributes.remainRescueCount === 0) this.eliminate(target)
    this.stage.world.emit('BATTLE_ATTRIBS_UPDATE', { heroUid: target.key, maxHp: MAX_HP, hp })
    if (hp > 0) this.give(target, { ...STARTLED, triggerHeroUid: target.key })
  }

  private give(
    { key, ownerBattleUserId: userID }: CoreEntity,
    { statusId, ...params }: { statusId: number; keepTime: number; [field: string]: unknown },
  ): void {
    const { world } = this.stage
    const times = { isClientRemove: true, applyTime: world.now, endTime: world.now + params.keepTime }
    // The statusId travels outside params. A status with keepTime 3000 that is given at 10000 ends
    // at 13000.
    world.emit('BATTLE_ADD_STATUS', { userID, heroUid: key, targetUid: key, statusId, params: { ...times, ...params } })
  }
}

/** `angles` are degrees from straight ahead; `coefficient` widens or narrows it. */
function fanOf(from: PositionComp, radius: number, shape: { angles: number[]; count?: number; coefficient?: number }, radian: number): PolyDefault {
  const [first, last] = shape.angles
  // A count of 0 falls back to the default too, as does a coefficient of 0 below.
  const steps = shape.count || ARC_STEPS
  const span = first < 0 ? Math.abs(first) + Math.abs(last) : last - first
  const tip = { x: from.sceneX, y: from.sceneY }
  // With angles -45 and 45 and 8 steps, the span is 90 and the 9 points lie 11.25 degrees apart,
  // the fifth one straight ahead. The coefficient scales y before the turn by radian, so it
  // stretches the fan across the direction of the cast. The tip is added as a tenth point.
  const arc = Array.from({ length: steps + 1 }, (_, i) => {
    const angle = -MathUtil.deg2Rad(first + (span * i) / steps)
    const point = { x: from.x + Math.cos(angle) * radius, y: from.y + Math.sin(angle) * radius * (shape.coefficient || 1) }
    return MathUtil.rotatePointByRad(point, tip, radian)
  })
  return PolyDefault.vertexsToPolygon([tip, ...arc])
}
