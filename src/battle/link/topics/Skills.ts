import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus, isViewedUser, logAction } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { CastPush, PrepareCastPush, SkillPush } from '#battle/define/pushes'
import type { CastRequest } from '#battle/define/requests'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { checkStatusBreak, checkSwingBreakOtherSkill, isBrokenBy } from '#battle/link/castRules'
import { addPrompt, addScript, BY_SERVER, face, notify, REFUSED } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { battleTimeOf, battleTimeOfFrame, passedTime } from '#common/BattleTime'
import { DebugValue } from '#common/DebugValue'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { GameModeID, INTERRUPT_TYPE, LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import type { ReplyFn } from '#net/reply'
import { listOf } from '#tables/listOf'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { SkillTypeData } from '#tables/readers/SkillConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** A player who has played at most this many games with a role gets explanations of its skills. */
const MAX_GAMES_OF_NOVICE = 2

/**
 * The phases of a skill. The player's own cast is shown at once and taken back if the server refuses it. What has been shown already is skipped when
 * the server's push arrives.
 */
export class Skills extends Topic {
  readonly $BATTLE_UPDATE_SKILL = this.doBattleUpdateSkill
  /** The player's casts that the server hasn't answered. `before` is the skill that becomes the current one again after a refusal. */
  private readonly unanswered = new Set<{ skill: BattleSkillInfo; before: BattleSkillInfo | null | undefined }>()

  // --- the player casts

  cast(request: CastRequest): void {
    const hero = CombatApi.controlEntity
    if (!hero?.isRole() || !isMe(hero.ownerBattleUserId)) return
    this.model.removeControlEndTime()
    const { skillId } = request
    const skills = hero.skillComp
    const skill = skills.getSkillInfo(skillId)
    const row = skill?.skillTypeData
    if (!row) return
    if (row.skillType === TypeDefine.SKILL_TYPE_KILL) {
      skills.curSkillInfo = null
      this.send(request, (reply) => logAction(LogId.Log_1040, reply.code ? '失败' : '成功'))
      return
    }
    const current = skills.curSkillInfo
    if (!checkSwingBreakOtherSkill(current, skillId) || checkStatusBreak(current, skillId)) return

    const isForbidden = skill.isForbided.value
    const isFollowUp = !isForbidden && this.triggersFollowUp(hero, skillId)
    if (current) this.endCurSkill(hero, current)
    this.castBreakItem(hero)
    if (!isFollowUp) {
      CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.resetOperationMode()
      if (row.skillType === TypeDefine.SKILL_TYPE_ACTIVE || hasStages(row)) logAction(LogId.Log_1007, skillId)
    }
    this.send(request, isForbidden || isFollowUp ? onCastAnswered(hero) : this.castLocally(hero, skill, row, request))
    this.checkTwoSkillPromptUI(hero, skillId)
  }

  cancelPreCast(skillId: number, extra?: object | null): void {
    const hero = CombatApi.controlEntity
    if (!hero || !this.link.m_pBattleScoket) return
    const cancelled = { skillId, heroUid: hero.key }
    this.link.RequestSyncFrame(BattleServerRoute.cancelPreCast, { ...extra, skillId })
    this.doCancelPrepareCast(cancelled)
    this.link.addGuideClientBattleData(BattleServerRoute.cancelPreCast, cancelled)
  }

  // These interrupt a wind-up. They send nothing, because the server does the same by itself.

  moveBreak(): void {
    this.breakSinging(INTERRUPT_TYPE.MOVE)
  }

  operateBreaksinging(): void {
    this.breakSinging(INTERRUPT_TYPE.HANDLE)
  }

  useItemBreak(): void {
    this.breakSinging(INTERRUPT_TYPE.USE_ITEM)
  }

  /** Shows the cast, and returns the callback for the server's reply. A refusal ends the wind-up, but doesn't undo what start scripts have shown. */
  private castLocally(hero: RoleEntity, skill: BattleSkillInfo, row: SkillTypeData, { skillId, clientData }: CastRequest): ReplyFn {
    const { skillComp: skills } = hero
    const caster = new Held(hero)
    const cast = { skill, before: skills.curSkillInfo }
    this.unanswered.add(cast)
    const record = { skillId, clientData, userID: hero.ownerBattleUserId, heroUid: hero.key }
    skills.curSkillInfo = skill
    if (row.singingTime) this.doBattlePrepareCast({ ...record, singingEndTime: passedTime() + row.singingTime }, true)
    else this.doBattleCast({ ...record, startTime: passedTime() }, false)

    const waiting = this.link.startAnswerTimer()
    return ({ code }) => {
      this.link.scope.cancel(waiting)
      this.unanswered.delete(cast)
      if (code !== REFUSED) return
      // A hunt's next round has given the player another hero, but the bar is the player's.
      if (!caster.entity) return this.removeBar(record.userID, CombatDefine.BAR_TYPE_PRE_SINGING)
      // A later cast may be the current one by now.
      if (skills.curSkillInfo === skill) skills.curSkillInfo = cast.before
      for (const later of this.unanswered) if (later.before === skill) later.before = cast.before
      if (row.singingTime) this.doCancelPrepareCast(record)
    }
  }

  private send(request: CastRequest, onReply: ReplyFn): void {
    this.link.RequestSyncFrame(BattleServerRoute.cast, request, onReply)
    this.link.addGuideClientBattleData(BattleServerRoute.cast, request)
    this.doSkillDisconnect(request.skillId)
  }

  /** While another skill is in a later stage, a tap may trigger a follow-up skill instead. Then the hero gets that skill's statuses at once. */
  private triggersFollowUp(hero: RoleEntity, skillId: number): boolean {
    const current = hero.skillComp.curSkillInfo
    if (current && (current.isInPreAction || current.status === 0)) return false
    const row = hero.skillComp.checkUseByskillCondition(skillId, 'ET_CLICK_SKILL')?.info.skillTypeData
    if (row) doOverArgFun(row, hero)
    return Boolean(row)
  }

  endCurSkill(hero: RoleEntity, current: BattleSkillInfo): void {
    if (current.isInPreAction) this.breakSinging(INTERRUPT_TYPE.INITIATIVE, INTERRUPT_TYPE.CAST_SKILL)
    else if (current.status === 0) doOverArgFun(current.skillTypeData, hero)
  }

  private breakSinging(...kinds: INTERRUPT_TYPE[]): void {
    const hero = CombatApi.controlEntity
    const current = hero?.skillComp?.curSkillInfo
    if (current && kinds.some((kind) => isBrokenBy(current, kind))) this.doCancelPrepareCast({ skillId: current.skillId, heroUid: hero.key })
  }

  castBreakItem({ attributeComp: { clientUseItem: use } }: RoleEntity): void {
    const row = use && ItemConfig.inst.getTypeData(use.itemId)
    if (row && row.useTime > 0 && row.isCastSkillBreak) this.link.items.doCancelPrepareUseItem(use)
  }

  checkTwoSkillPromptUI(hero: RoleEntity, skillId: number): void {
    const roleId = hero.attributeComp.roleTypeData.id
    if (this.model.mode !== GameModeID.match5v1 || hero.roleType !== RoleType.HUMAN) return
    const owned = MVCMgr.roleProxy.getRoleInfo(roleId)
    if (owned && owned.gameCnt <= MAX_GAMES_OF_NOVICE) hudBus().dispatchEvent(BattleEvent.HUMAN_SKILL_PROMPT_UI, { skillId, roleId })
  }

  /** For testers: cuts the connection right after the cast of a chosen skill. */
  doSkillDisconnect(skillId: number): void {
    if (DebugValue.skillId !== skillId) return
    DebugValue.skillId = 0
    this.link.m_pBattleScoket?.disconnect()
  }

  // --- phases, for local casts and pushes alike

  /** `singingEndTime` is battle time here. */
  doBattlePrepareCast(body: PrepareCastPush, withScripts: boolean): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    face(hero, body.clientData?.radian)
    setSingingEnd(hero, body.skillId, body.singingEndTime ?? 0)
    if (withScripts) addScript(rowOf(body)?.preStartClientScripts, hero, body)
  }

  /** `fromServer`: the body contains the skill's new state. */
  doBattleCast(body: CastPush, fromServer: boolean): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    face(hero, body.clientData?.radian)
    this.removeEffects(hero, body)
    setSingingEnd(hero, body.skillId, 0)
    if (fromServer) hero.skillComp.updateSkill(body)
    addScript(rowOf(body)?.startClientScripts, hero, body)
    this.removeBar(hero.ownerBattleUserId, CombatDefine.BAR_TYPE_PRE_SINGING)
  }

  doCancelPrepareCast(body: SkillPush, withScripts = true): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    setSingingEnd(hero, body.skillId, 0)
    if (withScripts) addScript(rowOf(body)?.preCancleClientScripts, hero, body)
    this.removeBar(hero.ownerBattleUserId, CombatDefine.BAR_TYPE_PRE_SINGING)
    this.removeEffects(hero, body)
  }

  doBattleUpdateSkill(body: CastPush): void {
    this.hero(body.heroUid)?.skillComp.updateSkill(body)
  }

  // --- pushes

  /** Called at the receipt of the push, before its frame is played, because the attack button has to show a new stage at once. */
  updateReceived(body: CastPush): void {
    if (body.status !== undefined && SkillConfig.inst.getTypeData(body.skillId, false)?.skillType === TypeDefine.SKILL_TYPE_ATTACK)
      this.doBattleUpdateSkill(body)
  }

  $BATTLE_PREPARE_CAST(body: PrepareCastPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    const singingEndTime = body.singingEndFrame ? battleTimeOfFrame(body.singingEndFrame) : battleTimeOf(body.singingEndTime ?? 0)
    const skill = hero.skillComp.getSkillInfo(body.skillId)
    const row = skill?.skillTypeData
    const isOwnEcho = row && singingEndTime > passedTime() && isMe(hero.ownerBattleUserId) && this.isPlayedHere(hero)
    const isShown = isOwnEcho && (hasStages(row) ? hero.skillComp.curSkillInfo === skill : row.skillType !== TypeDefine.SKILL_TYPE_DEACTIVE)
    this.doBattlePrepareCast({ ...body, singingEndTime }, !isShown)
  }

  $BATTLE_CAST(body: CastPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    const row = rowOf(body)
    const userId = hero.ownerBattleUserId
    notify(MainNotes.GUIDE_ATTACK_COMPLETE, body)
    if (row?.showBattlePrompt && isViewedUser(userId)) addPrompt(CombatDefine.PROMPT_TYPE_BE_SKILL, userId, { skillId: body.skillId })
    if (!row || row.skillType === TypeDefine.SKILL_TYPE_KILL) {
      this.doBattleCast(body, true)
      return
    }
    const isPlayers = this.model.getRoleInfo(userId) !== undefined
    const isOwnEcho = !row.singingTime && hero === CombatApi.controlEntity && this.isPlayedHere(hero)
    if (isPlayers && !isOwnEcho) {
      this.doBattleCast(body, true)
      return
    }
    // Passive skills aren't cast by players, so no client has shown this one yet.
    if (row.skillType === TypeDefine.SKILL_TYPE_DEACTIVE) addScript(row.startClientScripts, hero, body)
    if (isPlayers) hero.skillComp.updateSkill(body)
  }

  $BATTLE_CANCEL_PREPARE_SKILL(body: SkillPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    const skills = hero.skillComp
    const skill = skills.getSkillInfo(body.skillId)
    const isOwn = hero === CombatApi.controlEntity
    const isReplaced = Boolean(skills.curSkillInfo) && skills.curSkillInfo !== skill
    if (isOwn) this.endCurrent(hero, body.skillId)
    // The player's own client has already cancelled a wind-up that was replaced by a later cast or is over.
    this.doCancelPrepareCast(body, !(isOwn && (isReplaced || skill?.singingEndTime === 0)))
  }

  $BATTLE_START_SKILL_BACKSWING(body: SkillPush): void {
    addScript(rowOf(body)?.startClientBackSwingScripts, this.hero(body.heroUid), body)
  }

  $BATTLE_FINISH_SKILL_BACKSWING({ heroUid }: SkillPush): void {
    const hero = this.hero(heroUid)
    if (hero) this.removeBar(hero.ownerBattleUserId, CombatDefine.BAR_TYPE_BACK_SINGING)
  }

  /** The skill is interrupted after its wind-up. */
  $BATTLE_CANCEL_CASTING_SKILL(body: SkillPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    this.removeEffects(hero, body)
    this.endCurrent(hero, body.skillId)
  }

  $BATTLE_OVER_CAST(body: SkillPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    this.endCurrent(hero, body.skillId)
    addScript(rowOf(body)?.endClientScripts, hero, body)
  }

  private endCurrent({ skillComp }: RoleEntity, skillId: number): void {
    const skill = skillComp.getSkillInfo(skillId)
    if (skillComp.curSkillInfo === skill) skillComp.curSkillInfo = null
    for (const cast of this.unanswered) if (cast.before === skill) cast.before = null
  }

  /** Whether the hero is played by the local player, and not by the computer or by somebody who is watched. */
  private isPlayedHere(hero: RoleEntity): boolean {
    return !GlobalValue.isAudience && this.model.getRoleInfo(hero.ownerBattleUserId)?.isAiTakeOver === false
  }

  private removeEffects(hero: RoleEntity, { skillId }: SkillPush): void {
    this.creator.removeEntityByGroup(EcsDefine.Skill + hero.key + skillId)
  }

  private removeBar(userId: string, key: string): void {
    this.link.setProgressBarUIData({ userId, isRemove: BarRemoval.ENTRY, key })
  }
}

/** The callback for a cast that isn't shown before the server's answer. */
function onCastAnswered(hero: RoleEntity): ReplyFn {
  const caster = new Held(hero)
  return ({ code }) => {
    if (!code && caster.entity) caster.entity.skillComp.curSkillInfo = null
  }
}

export function doOverArgFun({ actionOverArgs }: SkillTypeData, hero: RoleEntity): void {
  for (const statusId of listOf(actionOverArgs?.statuses)) hero.statusComp.addStatus(statusId, undefined, '', BY_SERVER)
}

function setSingingEnd({ skillComp }: RoleEntity, skillId: number, endTime: number): void {
  const skill = skillComp.getSkillInfo(skillId)
  if (skill) skill.singingEndTime = endTime
}

function rowOf({ skillId }: SkillPush): SkillTypeData | null {
  return SkillConfig.inst.getTypeData(skillId)
}

function hasStages(row: SkillTypeData): boolean {
  return row.skillSubType === TypeDefine.SKILL_SUB_TYPE_MORE
}
