import type { BattleGuideClientSkillInfo, BattleGuideNextSkillInfo } from '#battle/comps/GuideClientBattleComp'
import type { CastRequest } from '#battle/define/requests'
import type { Blows } from '#battle/extras/guide/server/Blows'
import { CastEffects } from '#battle/extras/guide/server/CastEffects'
import type { Handling } from '#battle/extras/guide/server/Handling'
import type { RowBody, Stage } from '#battle/extras/guide/server/Stage'
import { GuideClientBattleRoute as Row } from '#common/define/GuideClientBattleRoute'
import { TypeDefine } from '#common/define/TypeDefine'
import { listOf } from '#tables/listOf'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

const JUDGING_COOL_DOWN = 800
/** ms by which the window for a skill's next stage outlasts its row. */
const GRACE = 100
/** ms of real time from a prepared cast until its damage shows. */
const DAMAGE_DELAY = 500
/** Second stages whose use is reported to the first. */
const FOLLOW_UPS: readonly number[] = [308_502, 308_102]

/** The course of the player's casts: preparation, effect, end and back-swing, and the windows for next stages. */
export class Casts {
  private readonly effects: CastEffects

  constructor(
    private readonly stage: Stage,
    private readonly blows: Blows,
    private readonly handling: Handling,
  ) {
    this.effects = new CastEffects(stage, blows)
  }

  // --- requests

  cast(request: CastRequest): void {
    if (!this.attackBreakSkill(request)) this.userCast(request)
  }

  userCancelPreCast(skillId: number): void {
    const stage = this.stage
    if (stage.has('BATTLE_CANCEL_PREPARE_SKILL', skillId)) stage.world.emit('BATTLE_CANCEL_PREPARE_SKILL', stage.body('BATTLE_CANCEL_PREPARE_SKILL', skillId))
    stage.state.skillDic.delete(skillId)
  }

  /** true: the attack has set off a waiting stage instead. */
  private attackBreakSkill({ skillId }: CastRequest): boolean {
    const { world, state } = this.stage
    if (world.skill(skillId)?.skillType !== TypeDefine.SKILL_TYPE_ATTACK) return false
    const window = bySkillId(state.skillNextUseEndTimeDic).find((one) => one.break)
    if (!window) return false
    const preparing = bySkillId(state.skillDic).find((cast) => cast.skillSingEndTime > world.now)
    if (preparing) this.userCancelPreCast(preparing.skillId)
    else this.breakSkill(window)
    state.skillNextUseEndTimeDic.delete(window.skillId)
    return !preparing
  }

  private userCast(request: CastRequest): void {
    const stage = this.stage
    const { world, state } = stage
    const skill = world.skill(request.skillId)
    if (!skill) return
    this.judge(request)
    const lasting = stage.body(Row.BATTLE_CAST_ENDTIME, skill.id)
    const skillCastEndTime = lasting ? world.now + (lasting.time ?? 0) : 0
    const cast = { skillId: skill.id, castData: request, skillCastEndTime, skillSingEndTime: 0, skillBackSingEndTime: 0 }
    state.skillDic.set(skill.id, cast)
    if (FOLLOW_UPS.includes(skill.id)) this.reportFollowUp(skill.id)
    this.openWindow(skill)
    stage.emit('BATTLE_ATTRIBS_UPDATE', stage.body(Row.BATTLE_ATTRIBS_UPDATE_START, skill.id))

    const preparation = stage.ownBody('BATTLE_PREPARE_CAST', skill.id)
    if (preparation) this.prepare(skill, cast, preparation)
    else if (!lasting) {
      this.effects.doCast(skill, cast)
      this.effects.doCastAddStatus(skill, cast)
      this.doOverCast(cast)
    }
    this.handling.interrupt()
  }

  private judge({ skillId, clientData }: CastRequest): void {
    const stage = this.stage
    const { world } = stage
    const judging = stage.ownBody(Row.BATTLE_JUDG_CAST, skillId)
    if (!judging) return
    stage.emit('BATTLE_CAST', judging, { startTime: world.now, cdEndTime: world.now + JUDGING_COOL_DOWN, clientData })
    this.blows.eliminate(world.entity(clientData?.targetHeroUid))
  }

  /** With `mySelf` the player's client shows the preparation without being told. */
  private prepare(skill: SkillTypeData, cast: BattleGuideClientSkillInfo, preparation: RowBody): void {
    this.effects.addStatuses(Row.BATTLE_PREPARE_CAST_ADD_STATUS, skill, cast)
    cast.skillSingEndTime = this.stage.world.now + skill.singingTime
    if (preparation.mySelf !== 1) this.stage.emit('BATTLE_PREPARE_CAST', preparation, { singingEndTime: cast.skillSingEndTime })
  }

  // --- time

  update(): void {
    const stage = this.stage
    const { skillDic: casts, skillNextUseEndTimeDic: windows } = stage.state
    for (const cast of bySkillId(casts)) {
      if (stage.isDue(cast.skillCastEndTime)) this.updateCastSkill(cast)
      if (stage.isDue(cast.skillSingEndTime)) this.updateSingSkill(cast)
      if (stage.isDue(cast.skillBackSingEndTime)) this.updateBackSingSkill(cast)
    }
    for (const window of bySkillId(windows)) if (stage.isDue(window.time) && windows.has(window.skillId)) this.breakSkill(window)
  }

  private updateCastSkill(cast: BattleGuideClientSkillInfo): void {
    cast.skillCastEndTime = 0
    this.stage.emit('BATTLE_ATTRIBS_UPDATE', this.stage.body(Row.BATTLE_ATTRIBS_UPDATE_END, cast.skillId))
    this.doOverCast(cast)
  }

  private updateSingSkill(cast: BattleGuideClientSkillInfo): void {
    const stage = this.stage
    const skill = stage.world.skill(cast.skillId)
    cast.skillSingEndTime = 0
    if (!skill) return
    this.effects.doCast(skill, cast)
    stage.world.later(() => stage.emit('BATTLE_ATTRIBS_UPDATE', stage.body(Row.BATTLE_ATTRIBS_UPDATE_HP, skill.id)), DAMAGE_DELAY)
    stage.doEmitRoute('BATTLE_SKILL_HIT_TRAGET', skill.id)
    stage.doEmitRoute('BATTLE_ATTACK', skill.id)
    this.effects.doCastAddStatus(skill, cast)
    for (const other of stage.list(Row.BATTLE_UPDATE_SKILL_LIST, skill.id)) stage.doEmitRoute('BATTLE_UPDATE_SKILL', other)
    if (cast.skillCastEndTime <= 0) this.doOverCast(cast)
  }

  private updateBackSingSkill(cast: BattleGuideClientSkillInfo): void {
    cast.skillBackSingEndTime = 0
    this.stage.clearStatuses(Row.BATTLE_BACKSING_END_CLEAR_STATUS, cast.skillId)
    this.stage.state.skillDic.delete(cast.skillId)
  }

  private doOverCast({ skillId, skillBackSingEndTime }: BattleGuideClientSkillInfo): void {
    const stage = this.stage
    stage.clearStatuses(Row.BATTLE_CAST_CLEAR_STATUS, skillId)
    stage.emit('BATTLE_OVER_CAST', stage.ownBody('BATTLE_OVER_CAST', skillId))
    if (!skillBackSingEndTime) stage.state.skillDic.delete(skillId)
  }

  // --- windows

  private openWindow({ id: skillId, nextUseTimes, nextSkillIdList }: SkillTypeData): void {
    const stage = this.stage
    const [lasts] = listOf(nextUseTimes)
    if (lasts === undefined) return
    const [nextSkillId = 0] = listOf(nextSkillIdList)
    const window = { skillId, nextSkillId, time: stage.world.now + lasts + GRACE, break: stage.has(Row.BATTLE_CAST_ATTACK_BREAK, skillId) }
    stage.state.skillNextUseEndTimeDic.set(skillId, window)
  }

  /** A `cdEndTime` of -1 in the row stands for the skill's whole cool-down. */
  private reportFollowUp(skillId: number): void {
    const stage = this.stage
    const { world, state } = stage
    const window = bySkillId(state.skillNextUseEndTimeDic).find(({ nextSkillId }) => nextSkillId === skillId)
    const update = window && window.time > world.now && stage.ownBody(Row.BATTLE_UPDATE_SKILL_STATUS, window.skillId)
    if (!update) return
    const first = world.skill(update.skillId)
    if (update.cdEndTime !== -1) update.cdEndTime = window.time
    else if (first) update.cdEndTime = world.now + first.CD
    stage.emit('BATTLE_UPDATE_SKILL', update)
    state.skillNextUseEndTimeDic.delete(window.skillId)
  }

  private breakSkill(window: BattleGuideNextSkillInfo): void {
    const stage = this.stage
    stage.emit('BATTLE_UPDATE_SKILL', stage.ownBody(Row.BATTLE_UPDATE_SKILL_STATUS, window.skillId))
    if (window.break) this.userCast({ skillId: window.nextSkillId })
    stage.clearStatuses(Row.BATTLE_CAST_CLEAR_STATUS, window.skillId)
    stage.state.skillNextUseEndTimeDic.delete(window.skillId)
  }
}

const NONE: readonly never[] = []

/** In rising order. Most of the time there are none, and no list is made. */
function bySkillId<Entry extends { skillId: number }>(entries: ReadonlyMap<number, Entry>): readonly Entry[] {
  return entries.size === 0 ? NONE : [...entries.values()].sort((a, b) => a.skillId - b.skillId)
}
