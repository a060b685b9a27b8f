import type { BattleGuideClientSkillInfo } from '#battle/comps/GuideClientBattleComp'
import type { CastRequest } from '#battle/define/requests'
import type { Pos } from '#battle/define/snapshot'
import type { Blows } from '#battle/extras/guide/server/Blows'
import type { RowBody, Stage } from '#battle/extras/guide/server/Stage'
import { pointAlong } from '#battle/frames/displacement'
import { GuideClientBattleRoute as Row } from '#common/define/GuideClientBattleRoute'
import { TypeDefine } from '#common/define/TypeDefine'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

/** The status row whose path is worked out here. */
const CHARGE = 105_001

/** What a cast does when it takes effect, and the statuses around it. */
export class CastEffects {
  constructor(
    private readonly stage: Stage,
    private readonly blows: Blows,
  ) {}

  doCast(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const stage = this.stage
    const { hero, now } = stage.world
    const { id } = skill
    stage.emit('BATTLE_ATTRIBS_UPDATE', stage.ownBody(Row.BATTLE_ATTRIBS_UPDATE_SOUL, id), { soul: Math.max(0, hero.attributeComp.soulNum - 1) })
    stage.emit('BATTLE_FLASH_POS', stage.ownBody('BATTLE_FLASH_POS', id), { pos: cast.castData.pos })
    stage.emit('BATTLE_FLASH_POS', stage.ownBody(Row.BATTLE_FLASH_POS_RADIAN, id), { pos: ahead(hero.positionComp, skill, cast.castData) })
    hero.skillComp.curSkillInfo = null
    stage.emit('BATTLE_ATTRIBS_UPDATE', stage.ownBody(Row.BATTLE_ATTRIBS_UPDATE_CAST, id))
    this.announce(skill, cast)
    const backSwing = stage.ownBody('BATTLE_START_SKILL_BACKSWING', id)
    if (backSwing) cast.skillBackSingEndTime = now + skill.backswingTime
    stage.emit('BATTLE_START_SKILL_BACKSWING', backSwing)
  }

  doCastAddStatus(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const stage = this.stage
    this.addStatuses(Row.BATTLE_CAST_ADD_STATUS, skill, cast)
    stage.emit('BATTLE_ADD_STATUS', stage.statusBody(Row.BATTLE_ADD_STATUS_MY, skill.id), { targetUid: stage.world.hero.key })
    for (const targetUid of stage.world.humansInPlay()) stage.emit('BATTLE_ADD_STATUS', stage.statusBody(Row.BATTLE_ADD_STATUS_OTHER, skill.id), { targetUid })
  }

  /** Adds the statuses listed in that row of the skill. */
  addStatuses(name: string, skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    for (const status of this.stage.list(name, skill.id)) {
      const body = this.stage.statusBody('BATTLE_ADD_STATUS', status)
      if (body && status === CHARGE) this.aimCharge(body, skill, cast)
      this.stage.emit('BATTLE_ADD_STATUS', body)
    }
  }

  private announce(skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const stage = this.stage
    const { now } = stage.world
    const body = stage.ownBody('BATTLE_CAST', skill.id)
    if (!body) return
    if (body.updateSoul === 1) stage.state.addSoulEndTime = now + skill.CD
    if ('clientData' in body) body.clientData = cast.castData.clientData
    const until = 'nextUseEndTime' in body ? { nextUseEndTime: now + (skill.nextUseTimes?.[0] ?? 0) } : { cdEndTime: now + skill.CD }
    stage.emit('BATTLE_CAST', body, { startTime: now, ...until })
    if (body.attack === 1) this.blows.attack(skill, cast)
  }

  /** The cast lasts until the hero has arrived. */
  private aimCharge(body: RowBody, skill: SkillTypeData, cast: BattleGuideClientSkillInfo): void {
    const { hero, now } = this.stage.world
    const origin = { x: hero.positionComp.sceneX, y: hero.positionComp.sceneY }
    const terminus = hero.roleMoveComp.getRealTargetPos(origin, ahead(origin, skill, cast.castData))
    body.params = { ...body.params, origin, terminus }
    cast.skillCastEndTime = now + (body.speed ? (1000 * Math.hypot(terminus.x - origin.x, terminus.y - origin.y)) / body.speed : 0)
  }
}

/** The place in the direction of the cast, as far away as the skill reaches. */
function ahead(from: Pos, { distance }: SkillTypeData, { radian = 0 }: CastRequest): Pos {
  return pointAlong(from, radian, distance / TypeDefine.TABLE_UNITS)
}
