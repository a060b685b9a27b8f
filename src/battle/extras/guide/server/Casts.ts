/*
 * Runs the player's casts on battle time. A request either breaks into another skill's next stage
 * or becomes an entry in `state.skillDic` with up to three end times, where 0 means not set, and
 * `update` acts on each time when it is due. Beside it, `state.skillNextUseEndTimeDic` holds the
 * windows for next stages, which end through a use, an attack or the clock. Pushes are built from
 * table rows, so a skill without a certain row skips that step. The cast object is shared and
 * changed in place, so its times have to be read after the effect, not before.
 */
import type { BattleGuideClientSkillInfo, BattleGuideNextSkillInfo } from '#battle/comps/GuideClientBattleComp'
import type { CastRequest } from '#battle/define/requests'
import { CastEffects } from '#battle/extras/guide/server/CastEffects'
import type { GhostAttack } from '#battle/extras/guide/server/GhostAttack'
import type { PushRows, RowBody } from '#battle/extras/guide/server/PushRows'
import type { TimedActions } from '#battle/extras/guide/server/TimedActions'
import { GuideClientBattleRoute as Row } from '#common/define/GuideClientBattleRoute'
import { TypeDefine } from '#common/define/TypeDefine'
import { listOf } from '#tables/listOf'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

const JUDGING_COOL_DOWN_MS = 800
/** A skill's next stage can be used for this much longer than its row says. */
const NEXT_STAGE_GRACE_MS = 100
/** Real time from a prepared cast until its damage is shown. */
const DAMAGE_DELAY_MS = 500
/** Second stages. When one is used, the state of the first stage is updated. */
const SECOND_STAGES: readonly number[] = [308_502, 308_102]

/** The course of the player's casts: preparation, effect, end and back-swing, and the times in which next stages can be used. */
export class Casts {
  private readonly effects: CastEffects

  constructor(
    private readonly rows: PushRows,
    private readonly ghostAttack: GhostAttack,
    private readonly actions: TimedActions,
  ) {
    this.effects = new CastEffects(rows, ghostAttack)
  }

  // --- requests

  cast(request: CastRequest): void {
    if (!this.attackBreakSkill(request)) this.userCast(request)
  }

  userCancelPreCast(skillId: number): void {
    const rows = this.rows
    if (rows.has('BATTLE_CANCEL_PREPARE_SKILL', skillId)) rows.world.emit('BATTLE_CANCEL_PREPARE_SKILL', rows.body('BATTLE_CANCEL_PREPARE_SKILL', skillId))
    rows.state.skillDic.delete(skillId)
  }

  /** Returns whether the attack has triggered the next stage of another skill instead. */
  private attackBreakSkill({ skillId }: CastRequest): boolean {
    const { world, state } = this.rows
    if (world.skill(skillId)?.skillType !== TypeDefine.SKILL_TYPE_ATTACK) return false
    const window = bySkillId(state.skillNextUseEndTimeDic).find((one) => one.break)
    if (!window) return false
    const preparing = bySkillId(state.skillDic).find((cast) => cast.skillSingEndTime > world.passedTime)
    if (preparing) this.userCancelPreCast(preparing.skillId)
    else this.breakSkill(window)
    state.skillNextUseEndTimeDic.delete(window.skillId)
    return !preparing
  }

  /**
   * Also called by `breakSkill`, then with a skill id alone, so `clientData` can be missing. An
   * unknown skill returns before anything is sent or interrupted.
   */
  private userCast(request: CastRequest): void {
    const rows = this.rows
    const { world, state } = rows
    const skill = world.skill(request.skillId)
    if (!skill) return
    this.judge(request)
    const lasting = rows.body(Row.BATTLE_CAST_ENDTIME, skill.id)
    // 0 if the skill has no end row. With a row of 1500 ms at battle time 20000, the cast ends at
    // 21500.
    const skillCastEndTime = lasting ? world.passedTime + (lasting.time ?? 0) : 0
    const cast = { skillId: skill.id, castData: request, skillCastEndTime, skillSingEndTime: 0, skillBackSingEndTime: 0 }
    state.skillDic.set(skill.id, cast)
    if (SECOND_STAGES.includes(skill.id)) this.updateFirstStage(skill.id)
    this.openWindow(skill)
    rows.emit('BATTLE_ATTRIBS_UPDATE', rows.body(Row.BATTLE_ATTRIBS_UPDATE_START, skill.id))

    const preparation = rows.ownBody('BATTLE_PREPARE_CAST', skill.id)
    // There are three courses. A prepared cast waits for `updateSingSkill` to take effect. One
    // with neither preparation nor end row takes effect and ends right here. One with just an end
    // row gets no `doCast`; `updateCastSkill` ends it.
    if (preparation) this.prepare(skill, cast, preparation)
    else if (!lasting) {
      this.effects.doCast(skill, cast)
      this.effects.doCastAddStatus(skill, cast)
      this.doOverCast(cast)
    }
    this.actions.interrupt()
  }

  /**
   * Skills without a judging row leave here. For the others the push carries its own short
   * cool-down, for example from 5000 to 5800, and the target named by the client is eliminated at
   * once, without a test of distance or hit points.
   */
  private judge({ skillId, clientData }: CastRequest): void {
    const rows = this.rows
    const { world } = rows
    const judging = rows.ownBody(Row.BATTLE_JUDG_CAST, skillId)
    if (!judging) return
    rows.emit('BATTLE_CAST', judging, { startTime: world.passedTime, cdEndTime: world.passedTime + JUDGING_COOL_DOWN_MS, clientData })
    this.ghostAttack.eliminate(world.entity(clientData?.targetHeroUid))
  }

  /** With `mySelf` in the row, the client has already shown the preparation by itself. */
  private prepare(skill: SkillTypeData, cast: BattleGuideClientSkillInfo, preparation: RowBody): void {
    this.effects.addStatuses(Row.BATTLE_PREPARE_CAST_ADD_STATUS, skill, cast)
    // Set whether or not the push is sent, because `updateSingSkill` depends on it for the effect.
    cast.skillSingEndTime = this.rows.world.passedTime + skill.singingTime
    if (preparation.mySelf !== 1) this.rows.emit('BATTLE_PREPARE_CAST', preparation, { singingEndTime: cast.skillSingEndTime })
  }

  // --- time

  update(): void {
    const rows = this.rows
    const { skillDic: casts, skillNextUseEndTimeDic: windows } = rows.state
    // The loop runs over a sorted copy, so the handlers may delete entries from the dictionary
    // meanwhile.
    for (const cast of bySkillId(casts)) {
      if (rows.isDue(cast.skillCastEndTime)) this.updateCastSkill(cast)
      if (rows.isDue(cast.skillSingEndTime)) this.updateSingSkill(cast)
      if (rows.isDue(cast.skillBackSingEndTime)) this.updateBackSingSkill(cast)
    }
    // A window that runs out goes through `breakSkill` too, so a skill marked `break` moves on to
    // its next stage even if the player never attacks. The `has` check passes over windows deleted
    // since the list was copied.
    for (const window of bySkillId(windows)) if (rows.isDue(window.time) && windows.has(window.skillId)) this.breakSkill(window)
  }

  private updateCastSkill(cast: BattleGuideClientSkillInfo): void {
    // Cleared first, since a time left in place would be due again in every later update.
    cast.skillCastEndTime = 0
    this.rows.emit('BATTLE_ATTRIBS_UPDATE', this.rows.body(Row.BATTLE_ATTRIBS_UPDATE_END, cast.skillId))
    this.doOverCast(cast)
  }

  private updateSingSkill(cast: BattleGuideClientSkillInfo): void {
    const rows = this.rows
    const skill = rows.world.skill(cast.skillId)
    cast.skillSingEndTime = 0
    if (!skill) return
    this.effects.doCast(skill, cast)
    // The row is read when the delay is over. The delay runs in real time, unlike the end times of
    // the cast.
    rows.world.later(() => rows.emit('BATTLE_ATTRIBS_UPDATE', rows.body(Row.BATTLE_ATTRIBS_UPDATE_HP, skill.id)), DAMAGE_DELAY_MS)
    rows.doEmitRoute('BATTLE_SKILL_HIT_TRAGET', skill.id)
    rows.doEmitRoute('BATTLE_ATTACK', skill.id)
    this.effects.doCastAddStatus(skill, cast)
    for (const other of rows.list(Row.BATTLE_UPDATE_SKILL_LIST, skill.id)) rows.doEmitRoute('BATTLE_UPDATE_SKILL', other)
    // If an end time is still running, `updateCastSkill` ends the cast later. The call stands
    // after the effect because `GhostAttack.attack` writes `skillBackSingEndTime` on a hit, and
    // `doOverCast` decides by it whether the entry stays.
    if (cast.skillCastEndTime <= 0) this.doOverCast(cast)
  }

  /**
   * Removes the entry that `doOverCast` kept for the back-swing.
   */
  private updateBackSingSkill(cast: BattleGuideClientSkillInfo): void {
    cast.skillBackSingEndTime = 0
    this.rows.clearStatuses(Row.BATTLE_BACKSING_END_CLEAR_STATUS, cast.skillId)
    this.rows.state.skillDic.delete(cast.skillId)
  }

  private doOverCast({ skillId, skillBackSingEndTime }: BattleGuideClientSkillInfo): void {
    const rows = this.rows
    rows.clearStatuses(Row.BATTLE_CAST_CLEAR_STATUS, skillId)
    rows.emit('BATTLE_OVER_CAST', rows.ownBody('BATTLE_OVER_CAST', skillId))
    // With a back-swing still to come the entry has to stay, or `update` would not find its end
    // time.
    if (!skillBackSingEndTime) rows.state.skillDic.delete(skillId)
  }

  // --- the times in which next stages can be used

  private openWindow({ id: skillId, nextUseTimes, nextSkillIdList }: SkillTypeData): void {
    const rows = this.rows
    const [lasts] = listOf(nextUseTimes)
    if (lasts === undefined) return
    const [nextSkillId = 0] = listOf(nextSkillIdList)
    const window = { skillId, nextSkillId, time: rows.world.passedTime + lasts + NEXT_STAGE_GRACE_MS, break: rows.has(Row.BATTLE_CAST_ATTACK_BREAK, skillId) }
    rows.state.skillNextUseEndTimeDic.set(skillId, window)
  }

  /** In the row, a `cdEndTime` of -1 means the skill's whole cool-down. */
  private updateFirstStage(skillId: number): void {
    const rows = this.rows
    const { world, state } = rows
    const window = bySkillId(state.skillNextUseEndTimeDic).find(({ nextSkillId }) => nextSkillId === skillId)
    const update = window && window.time > world.passedTime && rows.ownBody(Row.BATTLE_UPDATE_SKILL_STATUS, window.skillId)
    if (!update) return
    const first = world.skill(update.skillId)
    // At 30000, with a window until 33100 and a `CD` of 12000, a row value of -1 gives 42000 and
    // any other value gives 33100.
    if (update.cdEndTime !== -1) update.cdEndTime = window.time
    else if (first) update.cdEndTime = world.passedTime + first.CD
    rows.emit('BATTLE_UPDATE_SKILL', update)
    state.skillNextUseEndTimeDic.delete(window.skillId)
  }

  private breakSkill(window: BattleGuideNextSkillInfo): void {
    const rows = this.rows
    rows.emit('BATTLE_UPDATE_SKILL', rows.ownBody(Row.BATTLE_UPDATE_SKILL_STATUS, window.skillId))
    // An attack and a window that runs out both lead here. The cast may open a window of its own,
    // stored under the next skill's id, so the deletion below removes just the old one.
    if (window.break) this.userCast({ skillId: window.nextSkillId })
    rows.clearStatuses(Row.BATTLE_CAST_CLEAR_STATUS, window.skillId)
    rows.state.skillNextUseEndTimeDic.delete(window.skillId)
  }
}

const NONE: readonly never[] = []

/** By rising skill id. Allocates no list if there are no entries, as in most updates. */
function bySkillId<Entry extends { skillId: number }>(entries: ReadonlyMap<number, Entry>): readonly Entry[] {
  // Sorting makes `find` in the callers pick the lowest skill id, whatever the order of the casts
  // was.
  return entries.size === 0 ? NONE : [...entries.values()].sort((a, b) => a.skillId - b.skillId)
}
