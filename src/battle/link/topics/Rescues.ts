/*
 * Applies the pushes about a rescue to the entities, the scene widgets and the HUD. A start marks
 * both humans, shows effect and progress bar over the downed one and sets the rescuer's action; a
 * cancel or finish undoes the rescuer's part through `release`, and a revival restores the downed
 * one. What the steps share lies in the attribute components of the two roles, not in this class.
 * Either role may be unknown here, so each handler does the part that the roles it finds allow.
 */
import { isHumanGuide } from '#battle/context/battleKind'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import { checkIsMyControlHero, isViewedUser, logAction } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { MoveState } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { RescuePush, RescueStartPush } from '#battle/define/pushes'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { addPrompt, face, notify, roleSkinOf } from '#battle/link/common'
import { rescueFiveInfo } from '#battle/link/elementKnowledge'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { anyOf } from '#common/ArrayUtil'
import { battleTimeOf, passedTime } from '#common/BattleTime'
import { LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'

/** Shown over a role whose rescue begins. */
const RESCUE_BEGINS_EFFECT = 33

/** The rescue of a human who is down. It starts, and is then either cancelled or followed by a revival and a finish. */
export class Rescues extends Topic {
  /**
   * These fields hold the unbound methods, so they must be called on the instance for `this` to
   * work.
   */
  readonly $BATTLE_BRO_RESCUE_START = this.rescueStart
  readonly $BATTLE_BRO_RESCUE_FINISH = this.rescueFinish

  /** `resume`: the rescue began before a reconnect. */
  rescueStart(body: RescueStartPush, resume = false): void {
    const downed = this.hero(body.targetHeroUid)
    if (!downed) return
    const rescuer = this.hero(body.heroUid)
    const attributes = downed.attributeComp
    const finishTime = battleTimeOf(body.finishTime)
    // A missing start time means that the rescue begins now, so the bar starts empty.
    const startTime = body.startTime ? battleTimeOf(body.startTime) : passedTime()
    if (this.watchesOthers(downed.key)) notify(CombatDefine.EVT_CHANGE_WATCH_ALIVE, this.model.getMyRoleInfo())
    attributes.isRescueing = true
    // Kept through a cancelled attempt, so a second start reuses the effect instead of laying
    // another over it. If none could be created, the next start tries again.
    attributes.rescueEntityVisibleComp ??= this.effectOn(downed, CombatDefine.EFFECT_BEIJIU)?.visibleComp
    // Start 2000 and finish 12000 give a total of 10000. If the rescuer is unknown, the widget
    // still appears, but without a running bar.
    this.showWidget(downed, rescuer ? { progress: 0, bar: 1, startTime, totalTime: finishTime - startTime } : { progress: 0, totalTime: 0 })
    if (!rescuer) return

    // A stop in the same frame is applied later. The rescuer is put on its place now, so that he faces the downed human from there.
    const move = this.link.sync.getStateCache(rescuer.key)
    // Only a cached stop is brought forward. A cached walk is left to the normal frame update.
    if (move?.stopFlag) {
      this.link.sync.flashPosLocal(rescuer.key, move.targetPos)
      rescuer.roleMoveComp.moveState = MoveState.Stop
    }
    face(rescuer, body.radian, downed)
    const skin = rescuer.attributeComp.roleSkinTypeData
    // Skipped on a resume, because the rescue began earlier. A skin 150 high puts the effect 110
    // above the downed human.
    if (!resume) this.creator.createEffect(RESCUE_BEGINS_EFFECT, { source: downed, offsetX: 20, offsetY: skin.height - 40 })
    // This is the user's id, not the hero's key. `release` sets it back to an empty string.
    rescuer.attributeComp.rescueUserId = downed.ownerBattleUserId
    const steps = rescuer.roleActionComp.humanTypeData?.rescueData
    // Without rescue data the rescuer stays marked but performs no action.
    if (!steps) return
    const effects = skin.rescureActionEffectData
    const actionIds = [steps.startActionId, steps.loopActionId, steps.endActionId] as const
    const effectIds = [effects.startEffectId, effects.loopEffectId, effects.endEffectId] as const
    // Both tuples run start, loop, end, and their positions must correspond. `finishTime` is
    // already battle time here.
    rescuer.roleActionComp.setOtherActionInfo({ finishTime, endLength: effects.endActionTime, actionIds, effectIds }, resume)
  }

  /** The effect on the downed human is only hidden, for the next attempt. */
  $BATTLE_BRO_RESCUE_CANCEL({ heroUid, targetHeroUid }: RescuePush): void {
    const downed = this.hero(targetHeroUid)
    // Comes before the check of the downed human, so the rescuer is freed even if the other role
    // is unknown.
    release(this.hero(heroUid))
    if (!downed) return
    // Only the flag is cleared. `endBeingRescued` would remove the effect as well, which the next
    // start wants to reuse.
    downed.attributeComp.isRescueing = false
    this.removeWidget(downed)
  }

  rescueFinish(body: RescuePush): void {
    const rescuer = this.hero(body.heroUid)
    const rescued = this.hero(body.targetHeroUid)
    release(rescuer)
    if (rescuer && rescued) {
      // After a revival this has been done once already; it is repeated for a finish that comes
      // without one.
      endBeingRescued(rescued)
      rescueFiveInfo(rescuer, rescued)
      this.effectOn(rescued, anyOf(CombatDefine.GANXIE_EFFECT))
      CombatApi.hud(EcsDefine.HUD_MISC_UI)?.WhoRescuedWho(rescuer.ownerBattleUserId, rescued.ownerBattleUserId)
    }
    // Needs only the rescued human, so the widget goes even if the rescuer is unknown. The
    // notification below is sent in either case.
    if (rescued) this.removeWidget(rescued)
    notify(MainNotes.GUIDE_RESCURE_SUCCESS, body)
  }

  $BATTLE_BRO_REVIVE({ heroUid, beRescueCount, hp }: Body<'BATTLE_BRO_REVIVE'>): void {
    // This and the next two steps come before the lookup, so they take effect even if the revived
    // hero is unknown here.
    if (isHumanGuide()) notify(MainNotes.GUIDE_GET_SERVER_INFO)
    if (CombatApi.viewEntity?.roleType === RoleType.GHOST) playSound(SoundEnum.XiaoDiTuJingGao1, { ignoreDistance: true })
    if (this.watchesOthers(heroUid)) notify(CombatDefine.EVT_ON_RELIVE)
    const hero = this.hero(heroUid)
    if (!hero) return
    const attributes = hero.attributeComp
    if (isViewedUser(hero.ownerBattleUserId)) logAction(LogId.Log_1033)
    else showWhetherDown(hero, false)
    hero.viewVisibleComp.ignoreLostView = false
    hero.positionComp.needFoot = true
    hero.roleActionComp.setAction(0)
    CombatApi.minimap?.showSaveComp(hero)
    endBeingRescued(hero)
    // `??` keeps the old value only if the push leaves the field out; a 0 in the push is stored.
    attributes.beRescueCount = beRescueCount ?? attributes.beRescueCount
    attributes.hp = hp ?? attributes.hp
    attributes.duWuClientTime = attributes.duWuTime = 0

    // Destructuring copies the values as they are now, so it has to stay below the assignments
    // from the push.
    const { index, FiveElements: element, remainRescueCount } = attributes
    // Element 0 means that there is no element to name, so the prompt is left out. The effects
    // below are still requested. With one rescue remaining, `num` is 2.
    if (element > 0)
      addPrompt(CombatDefine.PROMPT_TYPE_REVIVE, hero.ownerBattleUserId, { index, quality: CombatDefine.FIVE_NAME[element], num: remainRescueCount + 1 })
    for (const effectId of [CombatDefine.EFFECT_BEIJIU_SUCCESS, CombatDefine.EFFECT_REVIVE_ID, CombatDefine.FIVE_REVIVE_EFFECT_IDS[element]])
      this.effectOn(hero, effectId)
    this.creator.changePlayerLayer()
  }

  /** Only in the battleground: the time at which a player who is down will be eliminated. */
  $BATTLE_BRO_DIE_TIME({ heroUid, dieTime }: Body<'BATTLE_BRO_DIE_TIME'>): void {
    const hero = this.hero(heroUid)
    if (hero) hero.attributeComp.battlegroundDieTime = battleTimeOf(dieTime)
  }

  removeWidget(downed: RoleEntity): void {
    // The name is the hero's key plus a fixed suffix, the same that `showWidget` assigns, so there
    // is one widget for each downed human.
    this.creator.removeEntityByName(downed.key + EcsDefine.ROLE_ANI_UI_RESCUE)
  }

  private showWidget(downed: RoleEntity, data: object): void {
    // Removes the widget of an earlier attempt first; otherwise two would share one name.
    this.removeWidget(downed)
    const skin = roleSkinOf(downed)
    const widget = skin && createBattleUi<BaseBattleUI>('RescueUI')
    if (!widget) return
    const place = { layer: SceneDefine.SCENE_UI_LAYER, source: downed, offsetX: 10, offsetY: skin.roleHeight }
    // The key is set after the creation. Without it `removeWidget` couldn't find the widget.
    this.creator.createUIEntityInLayer(widget, data, place).key = downed.key + EcsDefine.ROLE_ANI_UI_RESCUE
  }

  /** Whether the player watches a teammate while this hero is down. */
  private watchesOthers(heroUid: string | number): boolean {
    return checkIsMyControlHero(heroUid) && this.model.showAudienceOnHurt
  }
}

/**
 * The action is reset only if a rescue action or the like is set, so a role without one keeps what
 * it is doing.
 */
function release(rescuer: RoleEntity | undefined): void {
  if (!rescuer) return
  rescuer.attributeComp.rescueUserId = ''
  if (rescuer.roleActionComp.otherActionInfo) rescuer.roleActionComp.setAction(0)
}

/**
 * Shared by revival and finish, which may both come for one rescue, so it has to bear being run
 * twice.
 */
function endBeingRescued({ attributeComp }: RoleEntity): void {
  attributeComp.removeRescueEntity()
  attributeComp.isRescueing = false
}
