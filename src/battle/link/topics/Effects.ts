import type { BoxComp } from '#battle/comps/BoxComp'
import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import { angleOfRadian } from '#battle/context/CombatMath'
import { isViewedUser } from '#battle/context/player'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { CreateEffectPush, EffectCrashPush, HandleEffectPush, ItemPreShowPush, SealPush, SkillHitPush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith } from '#battle/ecs/CoreEntity'
import { addScript, barBetween, face, MISS, notify, placeOf, REFUSED } from '#battle/link/common'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { sealSourceOf } from '#battle/link/topics/Boxes'
import { battleTimeOf, passedTime } from '#common/BattleTime'
import { EFFECT_DISAPPEAR_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import type { Vec2 } from '#platform/util/geometry'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'

type PlacedEffect = EntityWith<'skillItemEffectComp'>

/** `serverPosType` of an effect whose removal is shown at the place that the server sends. */
const AT_SERVERS_PLACE = 1

const HANDLING_BARS: Record<number, number | undefined> = {
  [EntitySubType.Trap]: CombatDefine.PUT_PROGRESS_TYPE,
  [EntitySubType.Food]: 10,
}

/** What skills and items add to the battle: shots, traps, food, seals. */
export class Effects extends Topic {
  // --- creation, changes, removal

  $BATTLE_CREATE_EFFECT(body: CreateEffectPush): void {
    const row = SkillItemEffectConfig.inst.getTypeData(body.effectId)
    if (!row) return
    const { heroUid, effectUid, radian, clientData, bornPos, formParams } = body
    const source = this.entity(heroUid)
    const pos = body.pos && placeOf(body.pos)
    const angle = radian === undefined || row.noAngle ? undefined : angleOfRadian(radian)
    const record = { source, posX: pos?.x, posY: pos?.y, radian, angle, data: body, heroUid, clientData, bornPos, formParams, effectUid }
    const effect = this.creator.createSkillItemEffect(row.id, record, null, source)
    this.doSkillEffectProgressUI(effect)
    if (pos && effect?.subType === EntitySubType.Trap) guideTrap(pos)
  }

  /** Shows a bar to the effect's owner, which runs until the effect ends. */
  doSkillEffectProgressUI(effect: CoreEntity | undefined): void {
    const state = effect?.skillItemEffectComp
    const row = state?.skillEffectTypeData
    if (!effect || !state || !row?.progressType || !isViewedUser(effect.ownerBattleUserId)) return
    const bar = barBetween(state.createTime, state.endTime)
    if (!bar) return
    this.link.setProgressBarUIData({
      ...bar,
      userId: effect.ownerBattleUserId,
      key: CombatDefine.BAR_TYPE_TAKE_EFFECT + effect.key,
      soundId: row.getBarSoundId,
      type: row.progressType,
    })
  }

  $BATTLE_UPDATE_EFFECT({ effectUid, pos, params }: Body<'BATTLE_UPDATE_EFFECT'>): void {
    const effect = this.effect(effectUid)
    if (!effect) return
    if (pos) {
      const { x, y } = placeOf(pos)
      effect.positionComp?.moveTo(x, y)
    }
    if (params?.heroUids) effect.skillItemEffectComp.usedHeroUids = params.heroUids.map(String)
  }

  $BATTLE_REMOVE_EFFECT({ effectUid, params }: Body<'BATTLE_REMOVE_EFFECT'>): void {
    const effect = this.effect(effectUid)
    if (effect) {
      const { ownerBattleUserId: owner, skillItemEffectComp: state } = effect
      this.removeBar(owner, CombatDefine.BAR_TYPE_TAKE_EFFECT + effectUid)
      for (const userId of [owner, ...state.openUserIds]) this.removeBar(userId, CombatDefine.BAR_TYPE_DISMANTLE_EFFECT + effectUid)
      this.showRemoval(effect, params)
    } else if (this.entity(effectUid)) return
    this.creator.removeEntityByGroup(String(effectUid))
  }

  private showRemoval(source: PlacedEffect, params: Body<'BATTLE_REMOVE_EFFECT'>['params']): void {
    const row = source.skillItemEffectComp.skillEffectTypeData
    if (!row) return
    const effectId = (params?.disappearType === EFFECT_DISAPPEAR_TYPE.CONDITION_DISAPPEAR && row.breakEffectId) || row.removeEffectId
    if (row.serverPosType !== AT_SERVERS_PLACE) this.effectOn(source, effectId)
    else if (params?.removePos && effectId > 0) this.creator.createEffect(effectId, { source, posX: params.removePos.x, posY: params.removePos.y })
  }

  // --- hits

  $BATTLE_EFFECT_CRASH(body: EffectCrashPush): void {
    if (body.code !== REFUSED) addScript(SkillItemEffectConfig.inst.getTypeData(body.effectId)?.carshScriptList, this.entity(body.targetUid), body)
  }

  /** Only starts the result scripts of a miss. Those of a hit are started by its attack push. */
  $BATTLE_SKILL_HIT_TRAGET(body: SkillHitPush): void {
    const caster = body.code === REFUSED ? undefined : this.hero(body.heroUid)
    if (!caster) return
    if (body.targetHeroUids?.length) this.link.rounds.playZhuiZuSound(caster, body.targetHeroUids)
    else addScript(SkillConfig.inst.getTypeData(body.skillId)?.resultClientScripts, caster, { ...body, damageType: MISS })
    notify(ATGuideDefine.AT_GUIDE_SKILL_HIT, body)
  }

  // --- a player handles an effect: takes a trap apart, eats food

  $BATTLE_START_HANDLE_EFFECT({ userID, effectUid, dismantleTime, radian }: Body<'BATTLE_START_HANDLE_EFFECT'>): void {
    const hero = this.heroOfUser(userID)
    if (!hero) return
    const effect = this.effect(effectUid)
    const state = effect?.skillItemEffectComp
    const endTime = battleTimeOf(dismantleTime)
    if (state) {
      state.dismantleStartTime = passedTime()
      state.dismantleEndTime = endTime
      state.addOpenUserId(userID)
    }
    face(hero, radian)
    const action = hero.roleActionComp.humanTypeData?.dismantleEffectAni
    if (action) hero.roleActionComp.setAction(action)
    this.showHandling(hero.ownerBattleUserId, effectUid, passedTime(), endTime)
  }

  showHandling(userId: string, effectUid: Id, startTime: number, endTime: number): void {
    const effect = this.effect(effectUid)
    const bar = barBetween(startTime, endTime)
    if (!bar) return
    this.link.setProgressBarUIData({
      ...bar,
      userId,
      key: CombatDefine.BAR_TYPE_DISMANTLE_EFFECT + effectUid,
      type: HANDLING_BARS[effect?.subType ?? 0] ?? 0,
      soundId: effect?.skillItemEffectComp.skillEffectTypeData?.getBarSoundId ?? 0,
    })
  }

  $BATTLE_INTERRUPT_HANDLE_EFFECT(body: HandleEffectPush): void {
    const state = this.endHandling(body)?.skillItemEffectComp
    if (state) state.dismantleStartTime = state.dismantleEndTime = 0
  }

  /** The effect itself is removed by a later push. */
  $BATTLE_DISMANTLE_EFFECT(body: HandleEffectPush): void {
    const effect = this.endHandling(body)
    const effectId = effect?.skillItemEffectComp.skillEffectTypeData?.dismantleEffectId ?? 0
    if (!effect || effectId <= 0 || effect.ownerBattleUserId === String(body.userID)) return
    this.creator.createEffect(effectId, { source: effect, posX: effect.positionComp?.sceneX, posY: effect.positionComp?.sceneY })
  }

  private endHandling({ userID, effectUid }: HandleEffectPush): PlacedEffect | undefined {
    const actions = this.heroOfUser(userID)?.roleActionComp
    if (!actions) return undefined
    if (actions.actionTypeData && actions.actionTypeData.id === actions.humanTypeData?.dismantleEffectAni) actions.setAction(0)
    this.removeBar(userID, CombatDefine.BAR_TYPE_DISMANTLE_EFFECT + effectUid)
    const effect = this.effect(effectUid)
    effect?.skillItemEffectComp.removeOpenUserId(userID)
    return effect
  }

  // --- effects on boxes

  $BATTLE_EFFECT_BROKEN_ARRAY_BLOCK(body: SealPush): void {
    const source = this.entityWith(body.boxUid, 'boxComp')
    if (!source) return
    const box = source.boxComp
    box.blockEndTime = battleTimeOf(body.blockEndTime)
    box.blockSourceId = body.blockSourceId
    box.blockType = body.blockType
    this.addBlockEffect(box, { ...body, source })
    this.link.boxes.blockBoxprompt(box)
  }

  /** Shows a coffer's seal. `BoxSystem` removes it when the seal is over. */
  addBlockEffect(box: BoxComp, record: EffectRecord): void {
    const effectId = sealSourceOf(box)?.blockEffectId ?? 0
    if (effectId <= 0) return
    box.removeBlockEffect()
    box.blockEntityKey = this.creator.createEffect(effectId, record)?.key ?? ''
  }

  $BATTLE_BRO_ITEM_PRE_SHOW({ showInfo }: ItemPreShowPush): void {
    for (const entry of showInfo) {
      const box = this.entity(entry?.boxUid)?.boxComp
      if (!entry || !box) continue
      box.preEndTime = battleTimeOf(entry.endTime)
      box.preItems = entry.preItem
    }
  }

  private effect(effectUid: Id): PlacedEffect | undefined {
    return this.entityWith(effectUid, 'skillItemEffectComp')
  }

  private removeBar(userId: Id, key: string): void {
    this.link.setProgressBarUIData({ userId: String(userId), isRemove: BarRemoval.ENTRY, key })
  }
}

/** Notifies the ghost's tutorial when a trap has been put into the area that it asks for. */
export function guideTrap({ x, y }: Vec2): void {
  const viewer = CombatApi.viewEntity
  const area = viewer?.guideComp?.trapData
  if (!area || !isMe(viewer.ownerBattleUserId) || !GlobalValue.userInfo.isGhostGuide()) return
  if (x > area.x && x < area.x + area.w && y > area.y && y < area.y + area.h) notify(MainNotes.GUIDE_TRAP_PUT)
}
