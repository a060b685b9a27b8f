import { CombatApi } from '#battle/context/CombatApi'
import { SCENEELEMENT_LIGHT_STATUS, SCENEELEMENT_SWITCH_STATUS } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { ElementEntry } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith } from '#battle/ecs/CoreEntity'
import { workOn } from '#battle/main/rebuild/heroes'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { progressOf, reconcile, stillLasts } from '#battle/main/rebuild/reconcile'
import { BattleTime, battleTimeOf } from '#common/BattleTime'
import { GongStationLight, PrayEventId } from '#common/define/Enums'
import { isMe } from '#common/users'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

type Element = EntityWith<'sceneElementComp'>

// How often an animation plays.
const ENDLESS = 0
const AS_AUTHORED = -1
// Looks of the progress bar.
const CANDLE_BAR = 12
const COFFIN_BAR = 13
/** The effect over a player who talks at an altar. */
const TALK_MARK = 76

/** By the altar's event; these two are conversations. */
const DIALOGUE_NOTES: Partial<Record<PrayEventId, string>> = {
  [PrayEventId.ghostMan]: CombatDefine.EVT_GONG_STATION_OLD_MAN,
  [PrayEventId.ghostBoy]: CombatDefine.EVT_GONG_STATION_GHOST_BOY,
}

/** By sub type: shows the state that the component has just taken. */
const RESTORE: Record<number, ((element: Element, entry: ElementEntry) => void) | undefined> = {
  [EntitySubType.GongStation]: restoreAltar,
  [EntitySubType.BoxRelation]: (element) => showSwitch(element, SCENEELEMENT_SWITCH_STATUS.OPEN),
  [EntitySubType.Lamp](element) {
    const isLit = showSwitch(element, SCENEELEMENT_LIGHT_STATUS.LIGHT)
    if (element.pointViewComp) element.pointViewComp.enable = isLit
  },
  [EntitySubType.ElectricGenerator](element) {
    doSceneEleSound(element)
    showSwitch(element, SCENEELEMENT_SWITCH_STATUS.OPEN)
  },
  [EntitySubType.LaZu]: (element) => doSceneEleProgressBar(CANDLE_BAR, element),
  [EntitySubType.GuanCai]: (element) => doSceneEleProgressBar(COFFIN_BAR, element),
}

export function doSceneElementData(elements: Entries<ElementEntry>): void {
  reconcile(elements, {
    types: [EntityType.ELEMENT],
    keyOf: (entry) => entry.uid ?? entry.id,
    create: (entry) => CombatApi.creator.createSceneElement(entry.id, entry),
    update(entity, entry) {
      if (!isElement(entity)) return
      const state = entity.sceneElementComp
      state.status = entry.status ?? 0
      state.igniteEndTime = battleTimeOf(entry.igniteEndTime)
      state.handleUserID = entry.handleUserID ? String(entry.handleUserID) : null
      state.handleStartTime = entry.handleStartTime ?? 0
      state.handleEndTime = entry.handleEndTime ?? 0
      if (state.handleUserID && stillLasts(state.handleEndTime)) workOn(state.handleUserID, 'openBoxAni')
      RESTORE[entity.subType]?.(entity, entry)
    },
  })
}

function isElement(entity: CoreEntity): entity is Element {
  return entity.sceneElementComp !== undefined
}

function play({ displayComp }: Element, animation: string, times: number): void {
  if (displayComp?.content instanceof AniDbSkin) displayComp.content.play(animation, times)
}

function showSwitch(element: Element, onStatus: number): boolean {
  const isOn = element.sceneElementComp.status === onStatus
  play(element, isOn ? 'play' : 'idle', AS_AUTHORED)
  return isOn
}

/** A generator is heard while somebody starts it. */
function doSceneEleSound(generator: Element): void {
  const state = generator.sceneElementComp
  if (state.handleStartTime > 0 && state.handleEndTime > 0) CombatApi.link.elements.playstartAudio(state, generator)
  else state.audioDispose()
}

function doSceneEleProgressBar(type: number, element: Element): void {
  const { handleUserID: userId, handleStartTime: startTime, handleEndTime } = element.sceneElementComp
  if (!userId || userId !== CombatApi.viewEntity?.ownerBattleUserId) return
  const key = CombatDefine.BAR_TYPE_SCENE_ELEMENT + element.key
  const progress = progressOf(startTime, handleEndTime)
  if (progress < 100) CombatApi.link.setProgressBarUIData({ userId, key, type, startTime, progress, totalTime: handleEndTime - startTime })
  else CombatApi.link.setProgressBarUIData({ userId, key, isRemove: BarRemoval.ENTRY })
}

function restoreAltar(altar: Element, { prayEventId: event, dialogueInfo }: ElementEntry): void {
  const { misc } = altar.sceneElementComp
  if (!event) {
    misc.light = GongStationLight.none
    play(altar, 'red_stand', 1)
    return
  }
  if (dialogueInfo) restoreDialogue(altar, DIALOGUE_NOTES[event], dialogueInfo)
  const isBlessing = event === PrayEventId.addBuff
  misc.light = isBlessing ? GongStationLight.green : GongStationLight.red
  play(altar, isBlessing ? 'green_idle' : 'red_idle', ENDLESS)
}

function restoreDialogue(altar: Element, note: string | undefined, dialogue: NonNullable<ElementEntry['dialogueInfo']>): void {
  if (!note) return
  const userId = String(dialogue.eventDialogueUserID)
  if (isMe(userId)) {
    const remainTime = battleTimeOf(dialogue.eventDialogueEndTime) - BattleTime.inst.passedTime
    CombatApi.facade.sendNotification(note, { remainTime, gongStationEntity: altar })
  }
  const hero = CombatApi.creator.getHeroEntityByUserId(userId)
  if (!hero) return
  const height = hero.attributeComp?.roleSkinTypeData?.height ?? 0
  CombatApi.creator.createEffect(TALK_MARK, { source: hero, offsetX: 20, offsetY: 40 - height, key: EcsDefine.openGongStation + hero.key })
}
