import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero, hudBus, isViewedUser, logAction } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { EvaluatePush, UserOverPush } from '#battle/define/pushes'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { LightMgr } from '#battle/light/LightMgr'
import { addPrompt, notify, roleSkinOf } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { passedTime } from '#common/BattleTime'
import { LogId, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { TypeDefine } from '#common/define/TypeDefine'
import { isMe } from '#common/users'
import { SoundMgr } from '#services/sound/SoundMgr'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'

/** `viewType` of scores that are shown over the hero. */
const SHOWN_OVER_HERO = 1

/** Eliminations, the voice announcements of falls and eliminations, and scores. */
export class Ending extends Topic {
  readonly $BATTLE_USER_GAME_OVER = this.doBattleUserGameOver
  readonly $BATTLE_EVALUATE = this.doEvaluate

  /** The sounds of the last announcements, which the next announcement stops. */
  private manDownSoundList: readonly number[] = []
  private knockOutSoundList: readonly number[] = []

  /** A second push for the same player has no effect. */
  doBattleUserGameOver({ userID, attackUserID, overDamag }: UserOverPush): void {
    const role = this.model.getRoleInfo(userID)
    if (!role) return
    this.link.boxes.removeOpenBoxUserID(userID)
    if (isMe(userID)) logAction(LogId.Log_1006)
    const hero = this.hero(role.heroUid)
    if (!hero || hero.attributeComp.isOver) return
    const attributes = hero.attributeComp
    const skin = attributes.roleSkinTypeData

    this.promptNextVictim(role)
    this.removeAllFollowEffectByDie(hero)
    this.creator.removeEntityByName(attributes.shadowKey)
    hero.viewVisibleComp.ignoreLostView = true
    attributes.hp = 0
    attributes.beRescueCount = CombatDefine.MAX_RESUE_COUNT
    attributes.isOver = true
    attributes.overTime = passedTime()

    this.announceElimination(hero)
    attributes.dieEffectKey = this.effectOn(hero, this.model.instanceTypeData?.dieEffectId)?.key ?? ''
    if (attackUserID !== undefined) {
      CombatApi.hud(EcsDefine.HUD_MISC_UI)?.WhoOutWho(attackUserID, userID, overDamag)
      attributes.killUserID = String(attackUserID)
    }
    if (skin.sound_die) playSound(skin.sound_die, { source: hero, ignoreDistance: true })
    this.model.setUserOver(userID)
    this.link.rescues.removeWidget(hero)
    notify(CombatDefine.EVT_ALIVE_UPDATE)
    this.removeFromPlay(hero)
  }

  /** Whether all humans who aren't eliminated are down. */
  isAllDie(): boolean {
    if (!this.model.getMyRoleInfo()) return false
    return this.model.getAliveRolesByCamp(RoleType.HUMAN).every(({ heroUid }) => (this.entity(heroUid)?.attributeComp?.hp ?? 1) <= 0)
  }

  /** Announces that a human is down: by default with his seat, his element and the word "down". */
  announceDown(hero: RoleEntity): void {
    const instance = this.model.instanceTypeData
    if (!instance?.playInFloorSound || !hero.soundComp.playInFloor) return
    if (instance.playDownSoundId > 0) {
      const isCaught = this.model.battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING && hero.attributeComp.beRescueCount === CombatDefine.MAX_RESUE_COUNT
      const sound = isCaught ? instance.playOutSoundId : instance.playDownSoundId
      if (sound > 0) SoundMgr.instance.playEffect(sound)
    } else if (!this.isAllDie()) {
      SoundMgr.instance.stopMulEffect(this.knockOutSoundList)
      this.manDownSoundList = playAnnouncement(hero, SoundEnum.ManDown)
    }
  }

  doEvaluate(body: EvaluatePush): void {
    if (!body.score) return
    if (EvaluateConfig.inst.getTypeData(body.evaluateId)?.viewType === SHOWN_OVER_HERO) roleSkinOf(this.heroOfUser(body.userID))?.showScoreChange(body.score)
    if (isViewedUser(body.userID)) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.OnGetEvaluate(body)
  }

  /**
   * The ghost eliminates humans in the order of their elements. After each elimination in its turn, the next element is named. The player's own record may
   * say already that he is out.
   */
  private promptNextVictim({ userID, fiveElemId }: BattleRoleInfo): void {
    const others = this.model.getAliveRolesByRoleType(RoleType.HUMAN).filter((role) => role.userID !== userID && role.fiveElemId > 0)
    const next = Math.min(...others.map((role) => role.fiveElemId))
    if (!fiveElemId || others.length === 0 || next < fiveElemId) return
    addPrompt(CombatDefine.PROMPT_TYPE_OUT, userID, { five1: CombatDefine.FIVE_NAME[fiveElemId], five2: CombatDefine.FIVE_NAME[next] })
  }

  /** Removes what belongs to the player or follows his hero. Effects stay if their rows say so. */
  removeAllFollowEffectByDie(hero: RoleEntity): void {
    const keys = this.creator.getEntityList().flatMap((entity) => {
      const isOwned = entity.ownerBattleUserId === hero.ownerBattleUserId
      const goes = isOwned ? (entity.effectComp?.roleDieRemove ?? true) : entity.followComp?.followKey === hero.key
      return goes && entity !== hero ? entity.key : []
    })
    for (const key of keys.reverse()) this.creator.removeEntityByGroup(key)
  }

  private announceElimination(hero: RoleEntity): void {
    const instance = this.model.instanceTypeData
    if (!instance || !hero.soundComp.playOutSound) return
    if (instance.playOutSoundId > 0) SoundMgr.instance.playEffect(instance.playOutSoundId)
    else if (!this.isAllDie()) {
      SoundMgr.instance.stopMulEffect([...this.manDownSoundList, ...this.knockOutSoundList])
      this.knockOutSoundList = playAnnouncement(hero, SoundEnum.Knockout)
    }
  }

  private removeFromPlay(hero: RoleEntity): void {
    if (hero.apertureComp) hero.removeComponent(hero.apertureComp)
    hero.collisionComp.enable = false
    this.link.statuses.endAll(hero)
    if (checkIsMyControlHero(hero.key)) {
      notify(CombatDefine.MY_GAME_OVER)
      hudBus().dispatchEvent(CombatDefine.EVT_CLOSE_GONG_STATION)
    }
    if (isViewedUser(hero.ownerBattleUserId)) {
      LightMgr.inst.offLight()
      hero.roleMoveComp.isRunning = false
      hero.roleMoveComp.stopMove()
    }
    this.creator.changePlayerLayer()
  }
}

/** Plays the sounds for the hero's seat, his element and the word one after another, and returns their ids. */
function playAnnouncement({ attributeComp }: RoleEntity, word: SoundEnum): number[] {
  const sounds = [TypeDefine.getSoundIdByPos(attributeComp.index), TypeDefine.getSoundIdByEle(attributeComp.FiveElements), word]
  SoundMgr.instance.playMulEffect([...sounds])
  return sounds
}
