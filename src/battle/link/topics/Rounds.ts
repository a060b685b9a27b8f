import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser, logAction } from '#battle/context/player'
import { HeroType } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { BattlegroundRoundPush, EvaluateCountdownPush, HuntingPush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { addScript } from '#battle/link/common'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { battleTimeOf, battleTimeOfFrame, passedTime } from '#common/BattleTime'
import { Config } from '#common/Config'
import { LogId, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import type { TimerId } from '#platform/engine/time'
import { SoundMgr } from '#services/sound/SoundMgr'
import { NewPlayerSpecRuleConfig } from '#tables/readers/NewPlayerSpecRuleConfig'

const FOG_WARNING_SOUND = 1123
/** `whoAddScript` of a rule whose scripts are added to the ghost. */
const FOR_GHOST = 1

/** Fields of a push that hold frame ids, and the fields of the model for their times. */
const BATTLEGROUND_TIMES = [
  ['roundEndFrameId', 'roundEndTime'],
  ['duWuStartFrameId', 'duWuStartTime'],
  ['duWuEndFrameId', 'duWuEndTime'],
  ['safeRoomAppearFrameId', 'safeRoomAppearTime'],
] as const
const HUNTING_TIMES = [
  ['roundStartFrameId', 'huntingRoundStartTime'],
  ['roundFinishFrameId', 'huntingRoundFinishTime'],
  ['fullViewStartFrameId', 'huntingFullViewStartTime'],
  ['fullViewFinishFrameId', 'huntingFullViewFinishTime'],
  ['fullViewNextFrameId', 'huntingFullViewNextTime'],
] as const

/** The timetables of the battleground and hunting modes; heroes who appear, disappear, are revealed or chased. */
export class Rounds extends Topic {
  readonly $BATTLE_HUNTING_FULL_VIEW = this.updateHuntingTimes
  readonly $BATTLE_HUNTING_UPDATE_ROUND = this.updateHuntingTimes
  readonly $BATTLE_NEW_PLAYER_SPEC_VOICE_RULE = this.doNewPlaySpecVoiceRule

  /** Heroes whom the server reveals, by key: the user who sees the hero, and the timer that ends it. */
  private readonly shownHeroes = new Map<string, { viewer: string; timer: TimerId }>()

  // --- rounds

  $BATTLE_ROUND(body: BattlegroundRoundPush): void {
    const map = CombatApi.sceneProxy
    map.roundNum = body.roundNum ?? map.roundNum
    updateTimes(BATTLEGROUND_TIMES, body, map)
    map.safeRooms = []
  }

  $BATTLE_SAFE_ROOM({ safeRooms }: Body<'BATTLE_SAFE_ROOM'>): void {
    const map = CombatApi.sceneProxy
    const hub = CombatApi.hud(EcsDefine.HUD_MISC_UI)
    const seconds = Math.ceil((map.duWuStartTime - passedTime()) / 1000)
    map.safeRooms = [...safeRooms]
    if (!hub || seconds <= 0) return
    SoundMgr.instance.playEffect(FOG_WARNING_SOUND)
    hub.duWuPrompt(`毒雾${seconds}秒后弥散，请尽快前往蓝色战术区`)
  }

  $BATTLE_HUNTING_ROUND(body: HuntingPush): void {
    this.updateHuntingTimes(body)
    CombatApi.hud(EcsDefine.HUD_MISC_UI)?.hideHuntingThreekill()
  }

  $BATTLE_EVALUATE_COUNTDOWN(body: EvaluateCountdownPush): void {
    CombatApi.hud(EcsDefine.HUD_EVALUATE_COUNT_UI)?.addData(body)
  }

  $BATTLE_EVALUATE_CLEAR_COUNTDOWN(body: Body<'BATTLE_EVALUATE_CLEAR_COUNTDOWN'>): void {
    CombatApi.hud(EcsDefine.HUD_EVALUATE_COUNT_UI)?.removeData(body)
  }

  private updateHuntingTimes(body: HuntingPush): void {
    this.model.huntingRoundNum = body.roundNum ?? this.model.huntingRoundNum
    updateTimes(HUNTING_TIMES, body, this.model)
  }

  // --- heroes

  $BATTLE_CREATE_HERO(body: Body<'BATTLE_CREATE_HERO'>): void {
    const hero = this.creator.createRole(body, true)
    if (hero && body.summonSkillId) {
      // The effect in the owner's colour would distinguish the hero from its double.
      const element = this.model.getRoleInfo(body.userID)?.fiveElemId ?? 0
      this.creator.removeEntityByGroup(EcsDefine.baoluColour + body.userID + CombatDefine.FIVE_COLOR_EFFECT_ID_TIME[element])
    }
    this.model.addHeroInfo(body)
  }

  $BATTLE_REMOVE_HERO({ heroUid }: Body<'BATTLE_REMOVE_HERO'>): void {
    const key = String(heroUid)
    const hero = this.hero(key)
    this.hideAgain(key)
    this.link.sync.clearMoveState(key)
    this.model.removeMoveEntity(key)
    CombatApi.minimap?.removeHeroMapPoint(key)
    if (hero) {
      const { attributeComp: attributes, positionComp: at } = hero
      const effectId = attributes.roleSkinTypeData.disAppearEffectId || attributes.roleTypeData.disAppearEffectId
      if (effectId) this.creator.createEffect(effectId, { posX: at.sceneX, posY: at.sceneY })
      this.creator.removeEntity(hero)
    }
    this.model.removeHeorInfo(key)
  }

  /** Without an `endTime`, the hero is visible until the server hides him again. */
  $BATTLE_BRO_MINIMAP_SHOW_HERO({ showUid, endTime }: Body<'BATTLE_BRO_MINIMAP_SHOW_HERO'>): void {
    const hero = this.hero(showUid)
    if (!hero) return
    const { key } = hero
    const viewer = CombatApi.viewOwnerUserId
    this.hideAgain(key)
    hero.visibleComp.addShowInScene(viewer, CombatDefine.SCENE_SHOW_BY_SERVER)
    const end = battleTimeOf(endTime)
    // Battle time stands still in a pause, and runs faster in a replay.
    const hideInTime = () => {
      if (passedTime() >= end) this.hideAgain(key)
    }
    const timer = endTime ? this.link.scope.every(hideInTime, Config.syncFrameTime) : 0
    this.shownHeroes.set(key, { viewer, timer })
  }

  $BATTLE_BRO_MINIMAP_UNSHOW_HERO({ showUid }: Body<'BATTLE_BRO_MINIMAP_UNSHOW_HERO'>): void {
    this.hideAgain(String(showUid))
  }

  /** After a lost connection. The end of a show without an `endTime` may have been missed, and snapshots don't name it. */
  endOpenShows(): void {
    for (const [key, { timer }] of this.shownHeroes) if (!timer) this.hideAgain(key)
  }

  private hideAgain(key: string): void {
    const shown = this.shownHeroes.get(key)
    if (!shown) return
    this.shownHeroes.delete(key)
    this.link.scope.cancel(shown.timer)
    this.entity(key)?.visibleComp?.delShowInScene(shown.viewer, CombatDefine.SCENE_SHOW_BY_SERVER)
  }

  /** Plays the chase music after a hit between the viewed player and an opponent, unless the victim is down. */
  playZhuiZuSound(caster: RoleEntity, targetKeys: readonly Id[]): void {
    const viewer = CombatApi.viewEntity
    if (!viewer?.isRole() || caster.attributeComp.heroType === HeroType.Neutral) return
    if (isViewedUser(caster.ownerBattleUserId)) {
      const victim = targetKeys.map((key) => this.hero(key)).find((hero) => hero?.subType === EntitySubType.Hum && !hero.attributeComp.hurtInfloor)
      if (victim) this.startChase(viewer, victim)
    } else if (targetKeys.map(String).includes(viewer.key)) {
      logAction(LogId.Log_1146)
      if (!viewer.attributeComp.hurtInfloor) this.startChase(viewer, caster)
    }
  }

  private startChase({ soundComp: sounds }: RoleEntity, other: RoleEntity): void {
    for (const role of this.model.getMoveEnityData().values()) role.soundComp?.zhuiAudioItem?.stopAllEffect()
    if (sounds.zhuiAudioItem) sounds.zhuiAudioItem.play()
    else sounds.zhuiAudioItem = SoundMgr.instance.playEffect(SoundEnum.Zhui_Zhu)
    sounds.zhuiAttactEntity = other
    sounds.zhuiStartTime = this.creator.engineTime
  }

  /** Adds the rule's scripts, which play its voice lines. */
  doNewPlaySpecVoiceRule(body: { id: number }): void {
    const rule = GlobalValue.watchUserId ? null : NewPlayerSpecRuleConfig.inst.getTypeData(body.id)
    if (!rule) return
    const speaker = rule.whoAddScript === FOR_GHOST ? this.model.getRolesByType(RoleType.GHOST)[0] : this.model.getMyRoleInfo()
    addScript(rule.clientScripts, this.entity(speaker?.heroUid), body)
  }
}

/** Times that are missing in the push keep their values. */
function updateTimes<From extends string, To extends string>(
  fields: readonly (readonly [From, To])[],
  body: Partial<Record<NoInfer<From>, number>>,
  model: Record<NoInfer<To>, number>,
): void {
  for (const [from, to] of fields) {
    const frameId = body[from]
    if (typeof frameId === 'number') model[to] = battleTimeOfFrame(frameId)
  }
}
