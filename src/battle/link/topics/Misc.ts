import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { RuleHintPush } from '#battle/define/pushes'
import type { PingRecord } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import { notify, showInScene } from '#battle/link/common'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { Log } from '#common/Log'

const TUTORIALS: readonly number[] = [TypeDefine.BATTLE_TYPE_GUIDEHUMAN, TypeDefine.BATTLE_TYPE_GUIDEGHOST]

/** Hints for new players, creatures of the map, and news about the battle as a whole. */
export class Misc extends Topic {
  // These events are shown by other pushes of the same frame: a kill by its cast and game-over pushes, an opened safe box by its finish push.
  readonly $BATTLE_JUDGE = onlyLog
  readonly $BATTLE_OPEN_SAFE_BOX = onlyLog
  /** For the server's testers. */
  readonly $BATTLE_DRAW_ATTACK_LINE = onlyLog

  // --- hints for new players; tutorials have their own hints

  $BATTLE_SKILL_HINT(hint: Body<'BATTLE_SKILL_HINT'>): void {
    if (!TUTORIALS.includes(this.model.battleType)) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.showSkillHintUI(hint)
  }

  $BATTLE_NEW_PLAYER_RULE_HINT(hint: RuleHintPush): void {
    if (!TUTORIALS.includes(this.model.battleType)) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.showNewPlayerRuleHint(hint)
  }

  $BATTLE_NEW_PLAYER_SPEC_RULE({ id }: Body<'BATTLE_NEW_PLAYER_SPEC_RULE'>): void {
    CombatApi.hud(EcsDefine.HUD_MISC_UI)?.addNewPlayerSpecRuleData(Number(id))
  }

  $BATTLE_UPDATE_BATTLE_TASK({ userID, battleTasks }: Body<'BATTLE_UPDATE_BATTLE_TASK'>): void {
    this.model.getRoleInfo(userID)?.initTask(battleTasks)
  }

  $BATTLE_AI_CHASE({ userID }: Body<'BATTLE_AI_CHASE'>): void {
    this.setChased(userID, true)
  }

  $BATTLE_AI_CANCEL_CHASE({ userID }: Body<'BATTLE_AI_CANCEL_CHASE'>): void {
    this.setChased(userID, false)
  }

  private setChased(userId: Id, isChased: boolean): void {
    const hero = this.heroOfUser(userId)
    if (hero) hero.attributeComp.aiChase = isChased
  }

  // --- creatures of the map; their scripts read these values

  $BATTLE_AI_CROW({ args }: Body<'BATTLE_AI_CROW'>): void {
    const crow = this.hero(args?.uid)
    if (!args || crow?.subType !== EntitySubType.Other) return
    const state = crow.attributeComp
    state.crowStatus = args.crowStatus
    state.touchSingUserID = String(args.touchSingUserID ?? '')
    state.crowDistance = args.touchDistance
    state.destPos = args.destPos
    state.flyType = args.flyType
  }

  $BATTLE_AI_CRAZY_WOMAN({ args }: Body<'BATTLE_AI_CRAZY_WOMAN'>): void {
    const woman = this.hero(args?.uid)
    if (!args || !woman) return
    woman.attributeComp.womanSoundId = args.id
    showInScene(EcsDefine.HUD_ROLE_TALK_UI, 'roleTalk', woman, { talk: args.conn })
  }

  // --- the battle as a whole

  $BATTLE_BRO_USER_PING(record: PingRecord): void {
    CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.updateSignalUI(record)
  }

  $BATTLE_UPDATE_AUDIENCE_NUM({ audienceNum }: Body<'BATTLE_UPDATE_AUDIENCE_NUM'>): void {
    CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.setAudienceNum(audienceNum)
  }

  $BATTLE_RANK_TITLE(titles: Body<'BATTLE_RANK_TITLE'>): void {
    notify(CombatDefine.BATTLE_RANK_TITLE_UPDATE, titles)
  }

  $startBattleReset(restart: Body<'startBattleReset'>): void {
    notify(MainNotes.START_BATTLE_REST, restart)
  }
}

function onlyLog(body: object): void {
  Log.d('battle push', body)
}
