import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { BoxComp } from '#battle/comps/BoxComp'
import { COFFER_STAGES } from '#battle/comps/BoxComp'
import type { RoleActionComp } from '#battle/comps/RoleActionComp'
import { isHumanGuide } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers, isViewedUser, logAction } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { getXuanGuanCustomizeSoundId } from '#battle/context/variants'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { OpenBoxPush, OpenBoxSpeedPush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith, RoleEntity } from '#battle/ecs/CoreEntity'
import { addPrompt, face, myUserId, notify, placeOf, REFUSED, removePrompt, showInScene } from '#battle/link/common'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { passedTime } from '#common/BattleTime'
import { CustomizeType, FuiBMF, LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { StatusDefine } from '#common/define/StatusDefine'
import type { IBattleSettlement } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import { Log } from '#common/Log'
import { isMe } from '#common/users'
import { Toasts } from '#framework/ui/Toasts'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

type BoxEntity = EntityWith<'boxComp'>

/** Who has opened this many stages is announced. */
const ANNOUNCED_OPENINGS = 3
/** How long a coffer's animation for its last stage takes. */
const LAST_STAGE_MS = 1000
const ARROW_GROUP = 'openCofferEffect'

const OPENING_LOOPS: Record<number, 'playOpenDaoju' | 'playOpenYaoshi' | 'playOpenXuanGuan' | undefined> = {
  [EntityType.ItemBox]: 'playOpenDaoju',
  [EntityType.KeyBox]: 'playOpenYaoshi',
  [EntityType.CofferBox]: 'playOpenXuanGuan',
}

const BOX_WORDS: Record<number, string> = {
  [EntityType.CofferBox]: '玄关',
  [EntityType.KeyBox]: '钥匙箱',
  [EntityType.SuperKeyBox]: '钥匙箱',
  [EntityType.ItemBox]: '道具箱',
}

const SLOWED_SEARCH = [StatusDefine.STATUS_OPEN_ITEM_BOX_BAR_DE_BUFF, StatusDefine.STATUS_OPEN_KEY_BOX_BAR_DE_BUFF]

/** Boxes and coffers. The server decides about openings; each client shows them from its viewer's point of view. */
export class Boxes extends Topic {
  readonly $BATTLE_BRO_OPEN_BOX = this.doBroOpenBox
  readonly $BATTLE_OPEN_BOX_SPEED = this.OpenBoxSpeed
  readonly $BATTLE_BRO_OPEN_BOX_FINISH = this.doOpenBoxFinish
  readonly $BATTLE_BRO_CANCEL_OPEN_BOX = this.doeBroCancelOpenBox

  // --- an opening begins

  doBroOpenBox(body: OpenBoxPush): void {
    const opener = String(body.userID)
    const box = this.box(body.boxId)
    box?.boxComp.removeOpenBoxEffectBySkin()
    box?.boxComp.addOpenUserID(opener)
    const hero = this.heroOfUser(opener)
    if (hero) {
      if (body.isUseItemOpen !== undefined) this.beginRemoteOpening(body, hero, box)
      this.showOpener(hero, box, body.radian)
      if (isCoffer(box)) this.revealOpenedCoffer(opener, box)
    }
    CombatApi.hud(EcsDefine.HUD_NOTICE_UI)?.addCofferNotice(body)
  }

  /** From now on the client advances the progress by itself. `resume`: the opening began before a reconnect. */
  OpenBoxSpeed(body: OpenBoxSpeedPush, resume = false): void {
    const hero = this.hero(body.heroUid)
    const box = this.box(body.boxId)
    if (!hero || !box) return
    const state = box.boxComp
    state.progress = body.progress
    state.speed = body.speed
    state.addOpenUserID(hero.ownerBattleUserId)
    if (hero !== CombatApi.viewEntity) return

    notify(MainNotes.GET_BATTLE_OPEN_BOX_SPEED, body)
    hero.attributeComp.openBoxUid = box.key
    const loop = OPENING_LOOPS[box.type]
    if (loop) hero.soundComp[loop]()
    this.setOpenBoxAction(resume, state, hero.attributeComp, hero.roleActionComp)
    if (isCoffer(box)) this.showCofferBar(hero.ownerBattleUserId, box, body.itemUid)
    else this.showSearchBar(box, state.progress, state.totalTime)
  }

  /** While the speed is unknown, the action at a coffer is repeated until the opening is finished or cancelled. */
  setOpenBoxAction(resume: boolean, box: BoxComp, attributes?: AttributeComp, actions?: RoleActionComp): void {
    const row = actions?.humanTypeData
    if (!row || !attributes) return
    if (box.type !== EntityType.CofferBox) {
      actions.setAction(row.openBoxAni)
      return
    }
    const steps = row.openCofferData
    const effects = attributes.roleSkinTypeData.openCofferActionEffectData
    if (!steps) return
    const finishTime = box.speed > 0 ? ((100 - box.progress) / box.speed) * 1000 + passedTime() : Number.POSITIVE_INFINITY
    const actionIds = [steps.startActionId, steps.loopActionId, steps.endActionId] as const
    const effectIds = [effects.startEffectId, effects.loopEffectId, effects.endEffectId] as const
    actions.setOtherActionInfo({ finishTime, endLength: effects.endActionTime, actionIds, effectIds }, resume)
  }

  /** Shows the progress ring over a box. Coffers have a bar instead. */
  showSearchBar(box: CoreEntity, progress: number, totalTime: number, opener = CombatApi.controlEntity): void {
    const statuses = opener?.statusComp
    const status = SLOWED_SEARCH.some((rule) => statuses?.hasClientRuleType(rule)) ? 1 : 0
    showInScene(EcsDefine.HUD_BOX_OPEN_BAR, 'searchBarUI', box, { openBoxId: box.key, progress, type: box.type, totalTime, status })
  }

  /** Shows an opening that was already under way when the viewer began to watch this player. */
  showOpeningOf(opener: string): void {
    const box = this.box(this.creator.getEntityList().find(({ boxComp }) => boxComp?.checkInOpenList(opener))?.key ?? '')
    if (!box) return
    const { progress, totalTime, isUseItemOpen } = box.boxComp
    if (isCoffer(box)) this.setCofferBar(opener, box, isUseItemOpen)
    else this.showSearchBar(box, progress, totalTime, this.heroOfUser(opener))
  }

  /** Shows the ghost how many humans are opening the coffer of their own element. */
  checkOpenBoxPrompt(): void {
    const viewer = CombatApi.viewEntity
    if (viewer?.roleType !== RoleType.GHOST) return
    const num = allCoffers().flatMap(({ boxComp }) => boxComp.openUserIdList.filter((opener) => this.isOwnElement(opener, boxComp))).length
    if (num === 0) removePrompt(CombatDefine.PROMPT_TYPE_SB_OPEN_SAME_COLOR_BOX)
    else addPrompt(CombatDefine.PROMPT_TYPE_SB_OPEN_SAME_COLOR_BOX, viewer.ownerBattleUserId, { num })
  }

  private beginRemoteOpening(body: OpenBoxPush, hero: RoleEntity, box: BoxEntity | undefined): void {
    CombatApi.sceneProxy.createOpenRemoteBoxTipArea(hero)
    addPrompt(CombatDefine.PROMPT_TYPE_SB_USE_SUPER_KEY, body.userID)
    if (box) box.boxComp.isUseItemOpen = true
    const key = this.bagItem(body.userID, body.itemUid)
    if (key) key.useEndTime = (key.typeData?.useTime ?? 0) + passedTime()
  }

  private showOpener(hero: RoleEntity, box: BoxEntity | undefined, radian: number | undefined): void {
    const { attributeComp: attributes, roleActionComp: actions } = hero
    attributes.removeOpenBoxEffectBySkin()
    if (box && attributes.roleSkinTypeData.effectSuffix) {
      if (!isCoffer(box)) box.boxComp.openEffectKeyBySkin = this.effectOnBox(box, CombatDefine.OPEN_BOX_SKIN_ON_BOX, hero.ownerBattleUserId)?.key ?? ''
      const onRole = isCoffer(box) ? CombatDefine.OPEN_COFFER_SKIN_ON_ROLE : CombatDefine.OPEN_BOX_SKIN_ON_ROLE
      attributes.openBoxEffectKeyBySkin = this.effectOn(hero, onRole)?.key ?? ''
    }
    if (box) this.setOpenBoxAction(false, box.boxComp, attributes, actions)
    else if (actions.humanTypeData) actions.setAction(actions.humanTypeData.openBoxAni)
    face(hero, radian, box)
    hero.displayComp.flagAngleBool(CombatDefine.FORBID_ANGLE_BY_OPENBOX)
  }

  /** Shows the ghost an arrow to the coffer. If the opener has the coffer's element, the ghost only learns the number of such openers. */
  private revealOpenedCoffer(opener: string, coffer: BoxEntity): void {
    this.model.setCofferInView(opener, coffer.key, true)
    if (CombatApi.controlEntity?.roleType !== RoleType.GHOST) return
    if (this.isOwnElement(opener, coffer.boxComp)) {
      this.checkOpenBoxPrompt()
      return
    }
    this.pointTo(coffer)
  }

  /** Shows an arrow to the coffer for as long as somebody opens it. */
  pointTo(coffer: CoreEntity): void {
    const arrow = this.creator.createEffect(CombatDefine.EFFECT_OPENING_COFFER_ARROW, { source: CombatApi.controlEntity, boxEntity: coffer })
    if (arrow) arrow.key = ARROW_GROUP + EcsDefine.SUB_SPLITE + arrow.key
  }

  removeArrows(): void {
    this.creator.removeEntityByGroup(ARROW_GROUP)
  }

  private showCofferBar(userId: string, coffer: BoxEntity, itemUid: Id | undefined): void {
    this.setCofferBar(userId, coffer, this.bagItem(userId, itemUid)?.curTypeData?.isSuperKey ?? false)
    this.model.setCofferInView(userId, coffer.key, true)
    if (coffer.boxComp.speed === 0) CombatApi.hud(EcsDefine.HUD_NOTICE_UI)?.addCofferNotice({ userID: userId, boxId: coffer.key })
  }

  private setCofferBar(userId: string, { key, boxComp }: BoxEntity, ignoreStatus: boolean): void {
    this.link.setCofeBoxBarUIData({
      userId,
      key: CombatDefine.BAR_TYPE_OPEN_COFFER + key,
      progress: boxComp.progress,
      type: CombatDefine.OPEN_COFFER_PROGRESS_TYPE,
      totalTime: boxComp.totalTime,
      ignoreStatus,
      cofeBox: boxComp.color,
    })
  }

  // --- an opening ends

  doOpenBoxFinish(body: OpenBoxPush): void {
    const opener = String(body.userID)
    const box = this.box(body.boxId)
    const isMyLesson = isHumanGuide() && isMe(opener)
    if (box?.boxComp.openEffectKeyBySkin && !isCoffer(box)) this.effectOnBox(box, CombatDefine.OPEN_BOX_SKIN_ON_BOX_FINISH, opener)
    const hero = this.endOpening(body, box)
    const wasFull = box !== undefined && box.boxComp.openCount++ >= COFFER_STAGES
    if (isCoffer(box)) {
      if (isMyLesson) notify(MainNotes.GUIDE_GET_SERVER_INFO)
      this.countStage(opener, box, wasFull)
    }
    if (isMyLesson) notify(MainNotes.GUIDE_STEP_FINISH)

    const role = this.model.getRoleInfo(opener)
    if (role) role.openItemBoxCnt++
    if (!hero) return
    hero.roleActionComp.setAction(0)
    if (!hero.attributeComp.roleSkinTypeData.effectSuffix) return
    this.effectOn(hero, isCoffer(box) ? CombatDefine.OPEN_COFFER_SKIN_ON_ROLE_FINISH : CombatDefine.OPEN_BOX_SKIN_ON_ROLE_FINISH)
  }

  doeBroCancelOpenBox(body: OpenBoxPush): void {
    const box = this.box(body.boxId)
    const actions = this.endOpening(body, box)?.roleActionComp
    // When a hit has ended the opening, its own action is playing and must stay.
    if (actions?.humanTypeData && (actions.otherActionInfo || actions.actionTypeData?.id === actions.humanTypeData.openBoxAni)) actions.setAction(0)
    const isOwnDoing = body.interruptType !== undefined && TypeDefine.SELF_INTERRUPT_TYPES.includes(body.interruptType)
    if (box && isOwnDoing && isMe(body.userID)) logAction(LogId.Log_1028, BOX_WORDS[box.type])
  }

  /** Ends all openings of a player who is down or eliminated. */
  removeOpenBoxUserID(userId: Id): void {
    for (const { boxComp } of this.creator.getEntityList()) boxComp?.removeOpenUserID(userId)
    const hero = this.heroOfUser(userId)
    if (hero) hero.attributeComp.openBoxUid = ''
  }

  /** Removes the ring over the box, if it is shown there. */
  clearBoxOpenBar(boxId: Id): void {
    const shown = this.entity(EcsDefine.HUD_BOX_OPEN_BAR)?.uiComp?.data as { openBoxId?: Id } | null | undefined
    if (String(shown?.openBoxId) === String(boxId)) this.link.getSetUICompDataByKey(EcsDefine.HUD_BOX_OPEN_BAR)
  }

  /** The common part of a finish and a cancellation. Returns the opener's hero. */
  private endOpening(body: OpenBoxPush, box: BoxEntity | undefined): RoleEntity | undefined {
    const userId = String(body.userID)
    if (body.isUseItemOpen !== undefined) {
      removePrompt(CombatDefine.PROMPT_TYPE_SB_USE_SUPER_KEY)
      CombatApi.sceneProxy.openRemoteBoxTipAreaData = undefined
      const key = this.bagItem(userId, body.itemUid)
      if (key) key.useEndTime = 0
    }
    if (box) {
      const state = box.boxComp
      state.removeOpenBoxEffectBySkin()
      state.removeOpenUserID(userId)
      state.isUseItemOpen = false
      state.progress = state.speed = 0
    }
    if (isCoffer(box)) {
      this.link.setCofeBoxBarUIData({ userId, isRemove: BarRemoval.ENTRY, key: CombatDefine.BAR_TYPE_OPEN_COFFER + box.key })
      this.checkOpenBoxPrompt()
    } else this.clearBoxOpenBar(body.boxId)

    const hero = this.heroOfUser(userId)
    if (!hero) return undefined
    hero.soundComp.stopOpenBox()
    hero.attributeComp.openBoxUid = ''
    hero.attributeComp.removeOpenBoxEffectBySkin()
    hero.displayComp.unflagAngleBool(CombatDefine.FORBID_ANGLE_BY_OPENBOX)
    return hero
  }

  private countStage(opener: string, coffer: BoxEntity, wasFull: boolean): void {
    const state = coffer.boxComp
    const hub = CombatApi.hud(EcsDefine.HUD_MISC_UI)
    const role = this.model.getRoleInfo(opener)
    const isViewed = isViewedUser(opener)
    this.doOpenCofferCustomize(coffer, opener)
    notify(CombatDefine.OPEN_COFFER_FINISH)
    if (role && ++role.openSafeBoxCnt === ANNOUNCED_OPENINGS) {
      if (isViewed) hub?.OpenThree()
      addPrompt(CombatDefine.PROMPT_TYPE_OPEN_COFFER, opener, { num: role.index })
    }
    if (isMe(opener)) logAction(LogId.Log_1027, this.isOwnElement(opener, state) ? '同' : '非同')
    hub?.WhoOpenUI(opener, state)
    this.model.chat.addOpenHallwayRecord(opener, state)

    const isFull = state.openCount >= COFFER_STAGES
    if (isFull) {
      this.effectOn(coffer, CombatDefine.EFFECT_FINALLY_OPEN_COFFER_END_IDS[state.color])
      // By a timer, because the animation of a coffer out of sight stands still.
      if (!wasFull) this.link.scope.once(() => notify(CombatDefine.COFFER_ALL_OPEN_ANI_COMPLETE, { entity: coffer }), LAST_STAGE_MS)
    }
    if (isFull || isViewed) {
      const sound = getXuanGuanCustomizeSoundId(CombatApi.viewOwnerUserId, isFull ? SoundEnum.KaiXuanGuan_3Ci : SoundEnum.KaiXuanGuan_1Ci)
      playSound(sound, { ignoreDistance: true })
    }
    const lesson = isViewed && isHumanGuide() ? CombatApi.viewEntity?.guideComp : undefined
    if (lesson) lesson.cofferStartTime ||= this.link.serverTime.getServerDateValue()
  }

  /** If the opener has customized the look of coffers, shows the finishing effect of boxes in that look. */
  doOpenCofferCustomize(coffer: BoxEntity, opener: string): void {
    const hasLook = Number(this.model.getRoleInfo(opener)?.useCustomize?.[CustomizeType.hallwayFx]) > 0
    if (hasLook) this.effectOnBox(coffer, CombatDefine.OPEN_BOX_SKIN_ON_BOX_FINISH, opener)
  }

  // --- boxes come, go and are sealed

  $BATTLE_BRO_BOX_APPEAR({ boxList }: Body<'BATTLE_BRO_BOX_APPEAR'>): void {
    for (const entry of boxList) {
      if (!entry) continue
      this.creator.createrBox(entry)
      const item = entry.itemId ? ItemConfig.inst.getTypeData(entry.itemId) : null
      if (!item?.isSuperKey || this.model.instanceTypeData?.superKeyPormot === false) continue
      const element = CombatDefine.FIVE_NAME[Number(item.keyColor)]
      addPrompt(CombatDefine.PROMPT_TYPE_SUPER_KEY_GENERATED, myUserId(), { five1: element, five2: element })
    }
  }

  $BATTLE_BRO_BOX_DISAPPEAR({ boxId }: Body<'BATTLE_BRO_BOX_DISAPPEAR'>): void {
    if (boxId === undefined) return
    this.clearBoxOpenBar(boxId)
    this.creator.removeEntity(this.box(boxId))
  }

  $BATTLE_BRO_UPDATE_BOX({ code, boxUid, pos, showUserIDs }: Body<'BATTLE_BRO_UPDATE_BOX'>): void {
    const box = this.box(boxUid)
    if (code === REFUSED || !box) return
    if (pos) {
      box.boxComp.changePox = placeOf(pos)
      this.model.setCofferInView(CombatApi.viewOwnerUserId, box.key, false)
    }
    if (showUserIDs) box.boxComp.showUserIDs = showUserIDs.map(String)
  }

  /** A player has found a coffer. From now on it is always visible to that player. */
  $BATTLE_BOX_COLOR({ userID, boxId }: Body<'BATTLE_BOX_COLOR'>): void {
    const coffer = this.box(boxId)
    if (!isCoffer(coffer) || !coffer.viewVisibleComp) return
    const viewer = CombatApi.viewEntity
    if (viewer && isViewedUser(userID)) {
      coffer.viewVisibleComp.enable = false
      coffer.viewVisibleComp.viewerList.add(viewer.hashCode)
    }
    this.model.setCofferInView(userID, coffer.key, true)
  }

  /** Announces that a coffer has been sealed. `withToast`: a viewer who was opening it also gets a toast. */
  blockBoxprompt(box: BoxComp, withToast = true): void {
    const totalTime = box.blockEndTime - passedTime()
    const five1 = CombatDefine.FIVE_NAME[box.color]
    const source = sealSourceOf(box)?.name ?? ''
    if (withToast && box.checkInOpenList(CombatApi.viewOwnerUserId)) {
      Toasts.show(`${five1}玄关已被${source}封闭，${Math.floor(totalTime / 1000)}秒后才能开启`, FuiBMF.HighlightFiveFnt)
    }
    addPrompt(CombatDefine.PROMPT_TYPE_ARRAY_BLOCK, myUserId(), { five1, name: `${source}：`, totalTime })
  }

  /** The coffer that became full last. The camera shows it when the humans have won. */
  getNearCoffeEntity({ completeSafes }: IBattleSettlement): CoreEntity | undefined {
    const named = this.entity(completeSafes?.at?.(-1))
    Log.d('获取最后开启的玄关', named ? '根据后端数据' : '根据前端数据')
    if (named) return named
    const coffers = allCoffers()
    const latest = Math.max(0, ...coffers.map(({ boxComp }) => boxComp.allOpenTime))
    return coffers.find(({ boxComp }) => boxComp.allOpenTime === latest) ?? coffers.find(({ boxComp }) => boxComp.color === 1)
  }

  private box(boxId: Id): BoxEntity | undefined {
    return this.entityWith(boxId, 'boxComp')
  }

  private isOwnElement(userId: Id, coffer: BoxComp): boolean {
    return this.model.getRoleInfo(userId)?.fiveElemId === coffer.color
  }

  private effectOnBox(box: BoxEntity, effectId: number, opener: string): CoreEntity | undefined {
    return this.creator.createEffect(effectId, { source: box, customizeUserId: opener })
  }
}

/** The row of the item or the skill that has sealed a coffer. */
export function sealSourceOf({ blockType, blockSourceId }: BoxComp): { name: string; blockEffectId: number } | null {
  if (blockType === CombatDefine.BLOCK_TYPE_ITEM) return ItemConfig.inst.getTypeData(blockSourceId)
  return blockType === CombatDefine.BLOCK_TYPE_SKILL ? SkillConfig.inst.getTypeData(blockSourceId) : null
}

function isCoffer(box: BoxEntity | undefined): box is BoxEntity & { type: EntityType.CofferBox } {
  return box?.type === EntityType.CofferBox
}
