/*
 * Turns a cast of the ghost's skill into the messages that follow from it. The rows, looked up by
 * message name and skill id, decide what a skill does: their fields switch on the attack, the soul
 * timer and the kind of cool-down. Besides emitting, the code writes the end times of the cast and
 * its backswing into the cast record, and the time of the next soul into the shared state.
 */
import type { BattleGuideClientSkillInfo } from '#battle/comps/GuideClientBattleComp'
import type { CastRequest } from '#battle/define/requests'
import type { GhostAttack } from '#battle/extras/guide/server/GhostAttack'
import type { PushRows, RowBody } from '#battle/extras/guide/server/PushRows'
import { pointAlong } from '#battle/frames/displacement'
import { GuideClientBattleRoute as Row } from '#common/define/GuideClientBattleRoute'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Vec2 } from '#platform/util/geometry'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

/** The status of a charge, whose end point is calculated here. */
const CHARGE_STATUS = 105_001

/** The effects of a cast, and the statuses before and after it. */
export class CastEffects {
  constructor(
    private readonly rows: PushRows,
    private readonly ghostAttack: GhostAttack,
  ) {}

  doCast(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const rows = this.rows
    const { hero, passedTime } = rows.world
    const { id } = skill
    // One soul is spent, but never below 0: 2 becomes 1, and 0 stays 0.
    rows.emit('BATTLE_ATTRIBS_UPDATE', rows.ownBody(Row.BATTLE_ATTRIBS_UPDATE_SOUL, id), { soul: Math.max(0, hero.attributeComp.soulNum - 1) })
    rows.emit('BATTLE_FLASH_POS', rows.ownBody('BATTLE_FLASH_POS', id), { pos: cast.castData.pos })
    rows.emit('BATTLE_FLASH_POS', rows.ownBody(Row.BATTLE_FLASH_POS_RADIAN, id), { pos: ahead(hero.positionComp, skill, cast.castData) })
    hero.skillComp.curSkillInfo = null
    rows.emit('BATTLE_ATTRIBS_UPDATE', rows.ownBody(Row.BATTLE_ATTRIBS_UPDATE_CAST, id))
    this.announce(skill, cast)
    const backSwing = rows.ownBody('BATTLE_START_SKILL_BACKSWING', id)
    // Without a backswing row, the end time stays as announce left it, which may have been set by
    // a hit.
    if (backSwing) cast.skillBackSingEndTime = passedTime + skill.backswingTime
    rows.emit('BATTLE_START_SKILL_BACKSWING', backSwing)
  }

  doCastAddStatus(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const rows = this.rows
    this.addStatuses(Row.BATTLE_CAST_ADD_STATUS, skill, cast)
    rows.emit('BATTLE_ADD_STATUS', rows.statusBody(Row.BATTLE_ADD_STATUS_MY, skill.id), { targetUid: rows.world.hero.key })
    for (const targetUid of rows.world.humansInPlay()) rows.emit('BATTLE_ADD_STATUS', rows.statusBody(Row.BATTLE_ADD_STATUS_OTHER, skill.id), { targetUid })
  }

  /** Adds the statuses that the row lists. */
  addStatuses(name: string, skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    for (const status of this.rows.list(name, skill.id)) {
      const body = this.rows.statusBody('BATTLE_ADD_STATUS', status)
      // The end point depends on where the hero stands and aims, so it has to be filled in before
      // the body is emitted.
      if (body && status === CHARGE_STATUS) this.aimCharge(body, skill, cast)
      this.rows.emit('BATTLE_ADD_STATUS', body)
    }
  }

  private announce(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const rows = this.rows
    const { passedTime } = rows.world
    const body = rows.ownBody('BATTLE_CAST', skill.id)
    if (!body) return
    if (body.updateSoul === 1) rows.state.addSoulEndTime = passedTime + skill.CD
    if ('clientData' in body) body.clientData = cast.castData.clientData
    // What counts is whether the row has the field, not its value. At 10000 with a CD of 8000,
    // cdEndTime is 18000. Without nextUseTimes, the next use is possible from passedTime on.
    const until = 'nextUseEndTime' in body ? { nextUseEndTime: passedTime + (skill.nextUseTimes?.[0] ?? 0) } : { cdEndTime: passedTime + skill.CD }
    rows.emit('BATTLE_CAST', body, { startTime: passedTime, ...until })
    // The attack comes after BATTLE_CAST, so the cool-down that a hit sends follows the one
    // announced here.
    if (body.attack === 1) this.ghostAttack.attack(skill, cast)
  }

  /** Sets the charge's end point, and lets the cast last until the hero has arrived there. */
  private aimCharge(body: RowBody, skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const { hero, passedTime } = this.rows.world
    const origin = { x: hero.positionComp.sceneX, y: hero.positionComp.sceneY }
    const terminus = hero.roleMoveComp.getRealTargetPos(origin, ahead(origin, skill, cast.castData))
    body.params = { ...body.params, origin, terminus }
    // Measured to the terminus that the move component returns, not to the point aimed at. 300
    // units at speed 600 take 500 ms. Without a speed the cast ends at once, which also avoids a
    // division by zero.
    cast.skillCastEndTime = passedTime + (body.speed ? (1000 * Math.hypot(terminus.x - origin.x, terminus.y - origin.y)) / body.speed : 0)
  }
}

/** The place in the direction of the cast, as far away as the skill reaches. */
function ahead(from: Vec2, { distance }: SkillTypeData, { radian = 0 }: CastRequest): Vec2 {
  // A cast without a radian points in direction 0. The table's distance is converted to scene
  // units first.
  return pointAlong(from, radian, distance / TypeDefine.TABLE_UNITS)
}
