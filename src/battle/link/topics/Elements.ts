import type { SceneElementComp } from '#battle/comps/SceneElementComp'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { SCENEELEMENT_FLAME_STATUS, SCENEELEMENT_SWITCH_STATUS, SceneElementDropType } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { GongStationType } from '#battle/define/GongStationType'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { ElementDrop, ElementHandlePush, ElementUpdatePush, GongDialoguePush, GongStationPush } from '#battle/define/pushes'
import type { ElementEntry, Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith, RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { addPrompt, barBetween, face, moveThing, notify, placeOf, REFUSED } from '#battle/link/common'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { battleTimeOf, battleTimeOfFrame } from '#common/BattleTime'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { BattleBarrageType, BattleChatChannel, GongStationLight, PrayEventId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { Toasts } from '#framework/ui/Toasts'
import type { Reply } from '#net/reply'
import { isAccepted, LOST, showRefusal } from '#net/reply'
import { SoundMgr } from '#services/sound/SoundMgr'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

type Element = EntityWith<'sceneElementComp'>

/** The `code` of a reply when the altar is cooling down. `errMsg` then holds the remaining ms. */
const COOLING_DOWN = 2
/** Shown over a player who talks at an altar. */
const ENCOUNTER_EFFECT = 76
const GHOST_BOY_LEAVES_EFFECT = 3006
const LOADING_CHECK_MS = 100
/** How often an animation is played: as often as it says itself, or without end. */
const OWN_COUNT = -1
const ENDLESS = 0
/** Types of the action bar. */
const SWITCH_ON_BAR = 6
const SWITCH_OFF_BAR = 7
const COFFIN_BAR = 13

const BUSY_TEXTS: Record<number, string | undefined> = {
  [EntitySubType.ElectricGenerator]: '发电机正在被使用中...',
  [EntitySubType.GongStation]: '贡台正在被使用中...',
  [EntitySubType.God]: '女神像正在祈福中...',
  [EntitySubType.EscapeDoor]: '',
}

/** Chat lines of a player who opens a coffin, by the flame of its candle. */
const COFFIN_LINES: Record<number, string | undefined> = {
  [SCENEELEMENT_FLAME_STATUS.none]: '不点蜡烛就开棺，生死有命、富贵在天',
  [SCENEELEMENT_FLAME_STATUS.green]: '蜡烛泛绿光，开棺迎接大粽子',
  [SCENEELEMENT_FLAME_STATUS.yellow]: '蜡烛泛黄光，我要开棺了',
}

/** Elements whose animation runs while their status is 1. */
const SWITCHED: readonly number[] = [EntitySubType.BoxRelation, EntitySubType.Lamp, EntitySubType.ElectricGenerator]

/** An altar's animation and light. */
type AltarLook = readonly [animation: string, light: GongStationLight]
const NO_LIGHT: AltarLook = ['red_stand', GongStationLight.none]
const GREEN_LIGHT: AltarLook = ['green_idle', GongStationLight.green]
const RED_LIGHT: AltarLook = ['red_idle', GongStationLight.red]

const ALTAR_NOTES: Record<number, string | undefined> = {
  [PrayEventId.addBuff]: CombatDefine.EVT_GONG_STATION_ADD_BUFF,
  [PrayEventId.decBuff]: CombatDefine.EVT_GONG_STATION_DEC_BUFF,
  [PrayEventId.ghostMan]: CombatDefine.EVT_GONG_STATION_OLD_MAN,
  [PrayEventId.ghostBoy]: CombatDefine.EVT_GONG_STATION_GHOST_BOY,
}

/** The scene elements of a map that players can use: generators, lamps, candles, coffins, altars, the escape door. */
export class Elements extends Topic {
  // --- requests

  sceneHandle({ key, subType }: CoreEntity): void {
    this.link.RequestSyncFrame(BattleServerRoute.sceneHandle, { uid: key }, ({ code }) => {
      const text = BUSY_TEXTS[subType] ?? '正在被使用中...'
      if (code === REFUSED && text) Toasts.show(text)
    })
  }

  /** `lost`: called if the connection breaks before the answer. */
  openGongStation({ key }: CoreEntity, lost?: () => void): void {
    this.link.RequestSyncFrame(BattleServerRoute.openGongStation, { uid: key }, (reply) => {
      if (reply.code === LOST) lost?.()
      const altar = this.element(key)
      const panel = altar && panelFor(altar, reply)
      if (panel) notify(CombatDefine.EVT_OPEN_GONG_STATION, panel)
    })
  }

  /** The result comes as an event of the altar. */
  pray({ key }: CoreEntity, itemUid: Id, refused: () => void): void {
    this.link.RequestSyncFrame(BattleServerRoute.pray, { uid: key, itemUid }, (reply) => {
      // Somebody else was faster, and the text is the time that the altar needs.
      if (reply.code === COOLING_DOWN) Toasts.show('刚才有人点过蜡烛')
      else showRefusal(reply)
      if (reply.code) refused()
    })
  }

  dialogue({ key }: CoreEntity, option?: number, lost?: () => void): void {
    this.link.RequestSyncFrame(BattleServerRoute.dialogue, { uid: key, option }, (reply) => {
      if (reply.code === LOST) lost?.()
      if (reply.code === REFUSED) {
        showRefusal(reply)
        hudBus().dispatchEvent(CombatDefine.EVT_CLOSE_GONG_STATION)
      } else if (!reply.code && this.entity(key)?.subType === EntitySubType.GhostBoy) notify(CombatDefine.EVT_FIND_GHOST_BOY, reply.dialogueCnt)
    })
  }

  cancelDialogue({ key }: CoreEntity): void {
    this.link.RequestSyncFrame(BattleServerRoute.cancelDialogue, { uid: key })
  }

  // --- elements come, change and go

  $BATTLE_BRO_CREATE_SCENE_ELEMENT(body: ElementEntry): void {
    const element = this.creator.createSceneElement(body.id, body)
    if (element?.subType !== EntitySubType.LingHe) return
    const five1 = CombatDefine.FIVE_NAME[element.sceneElementComp?.typeData.fiveElemId ?? 0]
    addPrompt(CombatDefine.PROMPT_TYPE_LINGHE_APPEAR, CombatApi.viewOwnerUserId, { five1 })
  }

  $BATTLE_BRO_REMOVE_SCENE_ELEMENT({ uid }: Body<'BATTLE_BRO_REMOVE_SCENE_ELEMENT'>): void {
    this.creator.removeEntity(this.element(uid))
  }

  $BATTLE_BRO_SCENE_ELEMENT_UPDATE(body: ElementUpdatePush): void {
    const { uid, dropData, pos, status, playActivate, prayEndTime } = body
    const element = this.element(uid)
    if (!element) return
    const state = element.sceneElementComp
    if (pos && element.subType === EntitySubType.GhostBoy) this.showGhostBoyLeaving(element)
    if (pos) {
      state.sentPos = placeOf(pos)
      moveThing(element, state.sentPos)
    }
    this.update(element, body)
    if (dropData) state.dropData = dropData
    if (status !== undefined) announceStatus(element, dropData)
    if (playActivate === 1 && element.subType === EntitySubType.EscapeDoor) {
      state.playActivate = 1
      CombatApi.hud(EcsDefine.HUD_MISC_UI)?.callEscapeDoor()
    }
    if (prayEndTime) state.endTime = battleTimeOf(prayEndTime)
  }

  /** Applies the values of a push or a snapshot, without announcing anything to the player. */
  update(element: Element, { flyFlag, igniteEndTime, status, createFrameId }: Partial<ElementEntry>): void {
    const state = element.sceneElementComp
    if (flyFlag !== undefined) state.batFly = Boolean(flyFlag)
    if (igniteEndTime !== undefined) state.igniteEndTime = battleTimeOf(igniteEndTime)
    if (status !== undefined) {
      state.status = status
      showSwitch(element, status === SCENEELEMENT_SWITCH_STATUS.OPEN)
    }
    if (createFrameId !== undefined) state.createTime = battleTimeOfFrame(createFrameId)
  }

  $BATTLE_BRO_SCENE_ELEMENT_TRIGGER({ uid, triggerDoorUid }: Body<'BATTLE_BRO_SCENE_ELEMENT_TRIGGER'>): void {
    const state = this.element(uid)?.sceneElementComp
    if (state) state.inDoorKey = triggerDoorUid
  }

  /** The element's animation is repeated as long as the piece of music lasts. */
  $BATTLE_BRO_PLAY_MUSIC({ uid, music }: Body<'BATTLE_BRO_PLAY_MUSIC'>): void {
    const element = this.element(uid)
    const skin = element?.displayComp?.content
    if (!element || !(skin instanceof AniDbSkin) || !skin.armature) return
    const held = new Held(element)
    const onLoaded = this.link.scope.guard(({ duration }: { duration: number }) => {
      if (!held.entity) return
      const seconds = skin.play('play', 1)?.totalTime || 1
      skin.play('play', Math.max(1, Math.round(duration / seconds)))
    })
    playSound(music, { source: element, onLoaded })
  }

  // --- handling

  $BATTLE_BRO_SCENE_ELEMENT_START_HANDLE({ uid, userID, handleStartTime, handleEndTime }: Body<'BATTLE_BRO_SCENE_ELEMENT_START_HANDLE'>): void {
    const element = this.element(uid)
    const hero = this.heroOfUser(userID)
    if (!element || !hero) return
    const state = element.sceneElementComp
    const actions = hero.roleActionComp
    face(hero, null, element)
    if (actions.humanTypeData) actions.setAction(actions.humanTypeData.openBoxAni)
    state.handleStartTime = battleTimeOf(handleStartTime)
    state.handleEndTime = battleTimeOf(handleEndTime)
    state.handleUserID = String(userID)
    state.handleOver = 0
    this.playstartAudio(state, element)
    if (element.subType === EntitySubType.GuanCai) this.doGuanCaiStartHandle(hero, state, element)
    else this.showBar(hero.ownerBattleUserId, element)
  }

  $BATTLE_BRO_SCENE_ELEMENT_FINISH_HANDLE({ uid, userID }: ElementHandlePush): void {
    const element = this.element(uid)
    const hero = this.heroOfUser(userID)
    if (!element || !hero) return
    const state = element.sceneElementComp
    state.handleOver = 1
    // Others can use the element now. The escape door keeps the user, because its script shows who has escaped.
    if (element.subType !== EntitySubType.EscapeDoor) state.handleUserID = null
    if (hero.roleActionComp.humanTypeData) hero.roleActionComp.setAction(0)
    this.endHandling(hero, element)
    const overSound = state.typeData.overSound
    if (overSound && element.subType === EntitySubType.ElectricGenerator) SoundMgr.instance.playEffect(overSound)
  }

  $BATTLE_BRO_SCENE_ELEMENT_INTERRUPT_HANDLE({ uid, userID }: ElementHandlePush): void {
    const element = this.element(uid)
    const hero = this.heroOfUser(userID)
    if (!element || !hero) return
    const actions = hero.roleActionComp
    element.sceneElementComp.handleUserID = null
    if (actions.humanTypeData && actions.actionTypeData?.id === actions.humanTypeData.openBoxAni) actions.setAction(0)
    this.endHandling(hero, element)
  }

  /** Only generators have this sound here. Other elements have scripts that play theirs. */
  playstartAudio(state: SceneElementComp, element: CoreEntity): void {
    const sound = state.typeData.startSound
    if (!sound || element.subType !== EntitySubType.ElectricGenerator) return
    state.audioDispose()
    state.startAudio = playSound(sound, { source: element, reuse: false })
  }

  private endHandling(hero: RoleEntity, element: Element): void {
    this.link.setProgressBarUIData({ ...barOf(hero.ownerBattleUserId, element), isRemove: BarRemoval.ENTRY })
    if (element.subType === EntitySubType.ElectricGenerator) element.sceneElementComp.audioDispose()
  }

  /** Removes the bar if the handling is over. */
  showBar(userId: Id, element: Element): void {
    const type = barTypeOf(element)
    const { handleStartTime, handleEndTime } = element.sceneElementComp
    const bar = barBetween(handleStartTime, handleEndTime)
    if (type) this.link.setProgressBarUIData({ ...barOf(userId, element), ...(bar ? { ...bar, type } : { isRemove: BarRemoval.ENTRY }) })
  }

  /** Shows the action bar, and his own camp what the player says. */
  doGuanCaiStartHandle(hero: RoleEntity, coffin: SceneElementComp, element: Element): void {
    this.showBar(hero.ownerBattleUserId, element)
    if (hero.camp !== CombatApi.viewEntity?.camp) return
    const candle = this.creator.getEntitysBysubType(EntitySubType.LaZu).find(({ id }) => id === coffin.typeData.candleId)
    const desc = candle?.sceneElementComp && COFFIN_LINES[candle.sceneElementComp.status]
    if (desc) this.link.talk.showLine({ userID: hero.ownerBattleUserId, channel: BattleChatChannel.Camp, barrageType: BattleBarrageType.BARRAGE, desc })
  }

  // --- the altar; everybody sees its light, but only the player who has used it gets a panel

  $BATTLE_BRO_GONG_STATION_EVENT({ userID, uid, eventId, eventData = {} }: GongStationPush): void {
    if (GlobalValue.isAudience) return
    const isEncounter = eventId !== PrayEventId.addBuff && eventId !== PrayEventId.decBuff
    if (isEncounter) this.markEncounter(userID)
    const altar = this.element(uid)
    const note = ALTAR_NOTES[eventId]
    if (!altar || !note) return
    this.lightAltar(altar, eventId)
    if (!isMe(userID)) return
    const { statusList, itemIds, eventDialogueBeginTime = 0, eventDialogueEndTime = 0 } = eventData
    notify(note, isEncounter ? { remainTime: eventDialogueEndTime - eventDialogueBeginTime, gongStationEntity: altar, itemIds } : { data: statusList })
  }

  $BATTLE_BRO_GONG_STATION_EVENT_DIALOGUE(body: GongDialoguePush): void {
    if (GlobalValue.isAudience || body.eventId !== PrayEventId.ghostMan || !isMe(body.userID)) return
    notify(CombatDefine.EVT_GONG_STATION_OLD_MAN_ANSWER, { data: body })
  }

  $BATTLE_BRO_GONG_STATION_EVENT_RESULT({ userID, uid, eventId }: GongStationPush): void {
    const role = this.model.getRoleInfo(userID)
    if (GlobalValue.isAudience || !role) return
    this.creator.removeEntityByName(EcsDefine.openGongStation + role.heroUid)
    const altar = this.element(uid)
    if (!altar || eventId !== PrayEventId.ghostBoy) return
    this.showGhostBoyLeaving(altar)
    Toasts.show(`${role.index}号玩家答应和小鬼一起玩`)
  }

  /** Without an event the altar is dark. */
  lightAltar({ displayComp, sceneElementComp }: Element, event?: PrayEventId): void {
    const [animation, light] = event ? (event === PrayEventId.addBuff ? GREEN_LIGHT : RED_LIGHT) : NO_LIGHT
    displayComp?.content.play(animation, event ? ENDLESS : 1)
    sceneElementComp.light = light
  }

  markEncounter(userId: Id): void {
    const hero = this.heroOfUser(userId)
    if (!hero) return
    const offsetY = hero.attributeComp.roleSkinTypeData.height - 40
    this.creator.createEffect(ENCOUNTER_EFFECT, { source: hero, offsetX: 20, offsetY, key: EcsDefine.openGongStation + hero.key })
  }

  /** Shows an effect that ends with its animation, whatever lifetime its row gives it. */
  private showGhostBoyLeaving({ positionComp: at, visibleComp }: Element): void {
    const effect = at && this.creator.createEffect(GHOST_BOY_LEAVES_EFFECT, { posX: at.sceneX, posY: at.sceneY })
    const skin = effect?.displayComp.content
    if (!effect || !skin) return
    const { key } = effect
    effect.effectComp?.playDueSound(visibleComp?.visible)
    if (effect.effectComp) effect.removeComponent(effect.effectComp)
    skin.play('out', 1)
    this.removeAfterPlay(key, skin)
  }

  /** By a timer, because a skin that is out of sight never reports the end of its animation. While it is loading, it doesn't know its length. */
  private removeAfterPlay(key: string, skin: SceneSprite): void {
    const isLoading = skin instanceof AniDbSkin && !skin.isValidate()
    if (!isLoading) this.link.scope.once(() => this.creator.removeEntityByName(key), skin.getTotalTime())
    else if (this.entity(key)) this.link.scope.once(() => this.removeAfterPlay(key, skin), LOADING_CHECK_MS)
  }

  private element(uid: Id): Element | undefined {
    return this.entityWith(uid, 'sceneElementComp')
  }
}

/** What the altar's panel shows after a reply; nothing if the request has failed. */
function panelFor(altar: Element, reply: Reply): { type: GongStationType; data: object } | undefined {
  if (reply.code === REFUSED) return { type: GongStationType.UnableSacrifice, data: { reason: '你身上没有道具，无法摆放' } }
  if (reply.code === COOLING_DOWN)
    return { type: GongStationType.UnableSacrifice, data: { reason: '刚才有人点过蜡烛', time: Number(reply.errMsg), entity: altar } }
  if (!isAccepted(reply)) return undefined
  CombatApi.link.elements.lightAltar(altar)
  altar.sceneElementComp.endTime = 0
  return { type: GongStationType.SacrificeEvent, data: altar }
}

function showSwitch({ subType, displayComp, pointViewComp }: Element, isOn: boolean): void {
  if (SWITCHED.includes(subType)) displayComp?.content.play(isOn ? 'play' : 'idle', OWN_COUNT)
  if (subType === EntitySubType.Lamp && pointViewComp) pointViewComp.enable = isOn
}

function announceStatus({ subType, sceneElementComp }: Element, dropData: ElementDrop | undefined): void {
  const isOn = sceneElementComp.status === SCENEELEMENT_SWITCH_STATUS.OPEN
  if (subType === EntitySubType.ElectricGenerator) Toasts.show(isOn ? '成功开启发电机，某一处黑暗已被驱散' : '成功关闭发电机，黑暗再次来临')
  if (dropData && subType === EntitySubType.GuanCai) announceDrop(dropData)
}

function announceDrop({ dropType, userID, dropItemIdList }: ElementDrop): void {
  const hub = CombatApi.hud(EcsDefine.HUD_MISC_UI)
  if (dropType === SceneElementDropType.monster) hub?.showJianShiCome()
  else if (dropType === SceneElementDropType.item) hub?.showGuanCaiItemUI(userID, dropItemIdList)
}

/** Of the action bar. */
function barTypeOf({ subType, sceneElementComp: state }: Element): number | undefined {
  if (subType === EntitySubType.ElectricGenerator) return state.status === SCENEELEMENT_SWITCH_STATUS.OPEN ? SWITCH_OFF_BAR : SWITCH_ON_BAR
  return subType === EntitySubType.GuanCai ? COFFIN_BAR : state.typeData.handleType
}

function barOf(userId: Id, element: Element): { userId: Id; key: string } {
  return { userId, key: CombatDefine.BAR_TYPE_SCENE_ELEMENT + element.key }
}
