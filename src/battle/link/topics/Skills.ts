import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { CastPush, PrepareCastPush, SkillPush } from '#battle/define/pushes'
import type { CastRequest } from '#battle/define/requests'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { checkStatusBreak, checkSwingBreakOtherSkill, isBrokenBy } from '#battle/link/castRules'
import { addPrompt, addScript, BY_SERVER, battleBus, battleNow, battleTimeOfFrame, face, isViewedUser, logInBattle, notify, REFUSED } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { battleTimeOf } from '#common/BattleTime'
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

/** A player who has had at most so many games with a role is told what its skills do. */
const FEW_GAMES = 2

/**
 * The phases of a skill. The player's own cast is shown at once and rolled back if the server refuses it; the server's
 * echoes then skip what has been shown.
 */
export class Skills extends Topic {
  readonly $BATTLE_UPDATE_SKILL = this.doBattleUpdateSkill
  /** The player's casts that the server hasn't answered. A refusal brings back the skill that was current before, unless that has ended. */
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
      this.send(request, (reply) => logInBattle(LogId.Log_1040, reply.code ? '失败' : '成功'))
      return
    }
    const current = skills.curSkillInfo
    if (!checkSwingBreakOtherSkill(current, skillId) || checkStatusBreak(current, skillId)) return

    const isForbidden = skill.isForbided.value
    const isTakenOver = !isForbidden && this.meetsClickCondition(hero, skillId)
    if (current) this.endCurSkill(hero, current)
    this.castBreakItem(hero)
    if (!isTakenOver) {
      CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.resetOperationMode()
      if (row.skillType === TypeDefine.SKILL_TYPE_ACTIVE || hasStages(row)) logInBattle(LogId.Log_1007, skillId)
    }
    this.send(request, isForbidden || isTakenOver ? leaveToServer(hero) : this.castLocally(hero, skill, row, request))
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

  // The server breaks a wind-up by the same rules, so these send nothing.

  moveBreak(): void {
    this.breakSinging(INTERRUPT_TYPE.MOVE)
  }

  operateBreaksinging(): void {
    this.breakSinging(INTERRUPT_TYPE.HANDLE)
  }

  useItemBreak(): void {
    this.breakSinging(INTERRUPT_TYPE.USE_ITEM)
  }

  /** Returns the function for the reply. A refusal undoes the choice of the skill and its wind-up, but not what start scripts have shown. */
  private castLocally(hero: RoleEntity, skill: BattleSkillInfo, row: SkillTypeData, { skillId, clientData }: CastRequest): ReplyFn {
    const { skillComp: skills, hashCode } = hero
    const cast = { skill, before: skills.curSkillInfo }
    this.unanswered.add(cast)
    const record = { skillId, clientData, userID: hero.ownerBattleUserId, heroUid: hero.key }
    skills.curSkillInfo = skill
    if (row.singingTime) this.doBattlePrepareCast({ ...record, singingEndTime: battleNow() + row.singingTime }, true)
    else this.doBattleCast({ ...record, startTime: battleNow() }, false)

    const waiting = this.link.awaitAnswer()
    return ({ code }) => {
      this.link.scope.cancel(waiting)
      this.unanswered.delete(cast)
      if (code !== REFUSED || !isStill(hero, hashCode)) return
      // A later cast may be the current one by now.
      if (skills.curSkillInfo === skill) skills.curSkillInfo = cast.before
      for (const later of this.unanswered) if (later.before === skill) later.before = cast.before
      if (row.singingTime) this.doCancelPrepareCast(record)
    }
  }

  private send(request: CastRequest, answered: ReplyFn): void {
    this.link.RequestSyncFrame(BattleServerRoute.cast, request, answered)
    this.link.addGuideClientBattleData(BattleServerRoute.cast, request)
    this.doSkillDisconnect(request.skillId)
  }

  /** While another skill is in a later stage, a tap may set off its follow-up skill, whose statuses the hero gets at once. */
  private meetsClickCondition(hero: RoleEntity, skillId: number): boolean {
    const current = hero.skillComp.curSkillInfo
    if (current && (current.isInPreAction || current.status === 0)) return false
    const row = hero.skillComp.checkUseByskillCondition(skillId, 'ET_CLICK_SKILL')?.info.skillTypeData
    if (row) doOverArgFun(row, hero)
    return Boolean(row)
  }

  private endCurSkill(hero: RoleEntity, current: BattleSkillInfo): void {
    if (current.isInPreAction) this.breakSinging(INTERRUPT_TYPE.INITIATIVE, INTERRUPT_TYPE.CAST_SKILL)
    else if (current.status === 0) doOverArgFun(current.skillTypeData, hero)
  }

  private breakSinging(...kinds: INTERRUPT_TYPE[]): void {
    const hero = CombatApi.controlEntity
    const current = hero?.skillComp?.curSkillInfo
    if (current && kinds.some((kind) => isBrokenBy(current, kind))) this.doCancelPrepareCast({ skillId: current.skillId, heroUid: hero.key })
  }

  private castBreakItem({ attributeComp: { clientUseItem: use } }: RoleEntity): void {
    const row = use && ItemConfig.inst.getTypeData(use.itemId)
    if (row && row.useTime > 0 && row.isCastSkillBreak) this.link.items.doCancelPrepareUseItem(use)
  }

  private checkTwoSkillPromptUI(hero: RoleEntity, skillId: number): void {
    const roleId = hero.attributeComp.roleTypeData.id
    if (this.model.mode !== GameModeID.match5v1 || hero.roleType !== RoleType.HUMAN) return
    const owned = MVCMgr.roleProxy.getRoleInfo(roleId)
    if (owned && owned.gameCnt <= FEW_GAMES) battleBus().dispatchEvent(BattleEvent.HUMAN_SKILL_PROMPT_UI, { skillId, roleId })
  }

  /** For testers: cuts the connection right after one chosen cast. */
  private doSkillDisconnect(skillId: number): void {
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

  /** `fromServer`: the body holds the skill's new state. */
  doBattleCast(body: CastPush, fromServer: boolean): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    face(hero, body.clientData?.radian)
    this.removeEffects(hero, body)
    setSingingEnd(hero, body.skillId, 0)
    if (fromServer) hero.skillComp.updateSkill(body)
    addScript(rowOf(body)?.startClientScripts, hero, body)
    this.removeBar(hero, CombatDefine.BAR_TYPE_PRE_SINGING)
  }

  doCancelPrepareCast(body: SkillPush, withScripts = true): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    setSingingEnd(hero, body.skillId, 0)
    if (withScripts) addScript(rowOf(body)?.preCancleClientScripts, hero, body)
    this.removeBar(hero, CombatDefine.BAR_TYPE_PRE_SINGING)
    this.removeEffects(hero, body)
  }

  doBattleUpdateSkill(body: CastPush): void {
    this.hero(body.heroUid)?.skillComp.updateSkill(body)
  }

  // --- pushes

  /** Handled before its frame, because the attack button has to follow a change of stage at once. */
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
    const isOwnEcho = row && singingEndTime > battleNow() && isMe(hero.ownerBattleUserId) && this.isSteered(hero)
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
    const isOwnEcho = !row.singingTime && hero === CombatApi.controlEntity && this.isSteered(hero)
    if (isPlayers && !isOwnEcho) {
      this.doBattleCast(body, true)
      return
    }
    // Nobody casts a passive skill, so no client has shown it already.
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
    // The player's own client has cancelled already what a later cast has replaced, or what isn't winding up any more.
    this.doCancelPrepareCast(body, !(isOwn && (isReplaced || skill?.singingEndTime === 0)))
  }

  $BATTLE_START_SKILL_BACKSWING(body: SkillPush): void {
    addScript(rowOf(body)?.startClientBackSwingScripts, this.hero(body.heroUid), body)
  }

  $BATTLE_FINISH_SKILL_BACKSWING({ heroUid }: SkillPush): void {
    const hero = this.hero(heroUid)
    if (hero) this.removeBar(hero, CombatDefine.BAR_TYPE_BACK_SINGING)
  }

  /** The skill is broken off after it has taken effect: it ends early, and what it shows goes. */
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

  /** A person at this client plays the hero, not the computer and not somebody who is watched. */
  private isSteered(hero: RoleEntity): boolean {
    return !GlobalValue.isAudience && this.model.getRoleInfo(hero.ownerBattleUserId)?.isAiTakeOver === false
  }

  private removeEffects(hero: RoleEntity, { skillId }: SkillPush): void {
    this.creator.removeEntityByGroup(EcsDefine.Skill + hero.key + skillId)
  }

  private removeBar(hero: RoleEntity, key: string): void {
    this.link.setProgressBarUIData({ userId: hero.ownerBattleUserId, isRemove: BarRemoval.ENTRY, key })
  }
}

/** For a cast that the client doesn't show before the server's answer. */
function leaveToServer(hero: RoleEntity): ReplyFn {
  const { hashCode } = hero
  return (reply) => {
    if (!reply.code && isStill(hero, hashCode)) hero.skillComp.curSkillInfo = null
  }
}

/** Entities are pooled: when the reply comes, this one may be used for another role. */
function isStill(hero: RoleEntity, hashCode: string): boolean {
  return hero.isAlive && hero.hashCode === hashCode
}

function doOverArgFun({ actionOverArgs }: SkillTypeData, hero: RoleEntity): void {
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
