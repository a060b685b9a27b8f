import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { ElementEntry } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith } from '#battle/ecs/CoreEntity'
import { placeAsCreated, stillLasts } from '#battle/link/common'
import { resumeAction } from '#battle/main/rebuild/heroes'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { reconcile } from '#battle/main/rebuild/reconcile'
import { battleTimeOf, passedTime } from '#common/BattleTime'
import { PrayEventId } from '#common/define/Enums'
import { isMe } from '#common/users'

type Element = EntityWith<'sceneElementComp'>

/** The notifications for those events of an altar that are conversations. */
const DIALOGUE_NOTES: Partial<Record<PrayEventId, string>> = {
  [PrayEventId.ghostMan]: CombatDefine.EVT_GONG_STATION_OLD_MAN,
  [PrayEventId.ghostBoy]: CombatDefine.EVT_GONG_STATION_GHOST_BOY,
}

/** Restores what is under way at an element, by sub type. */
const RESTORE: Record<number, ((element: Element, entry: ElementEntry) => void) | undefined> = {
  [EntitySubType.GongStation]: restoreAltar,
  [EntitySubType.ElectricGenerator]: doSceneEleSound,
}

export function doSceneElementData(elements: Entries<ElementEntry>): void {
  reconcile(elements, {
    types: [EntityType.ELEMENT],
    keyOf: (entry) => entry.uid ?? entry.id,
    create: (entry) => CombatApi.creator.createSceneElement(entry.id, entry),
    update(entity, entry) {
      if (!isElement(entity)) return
      const state = entity.sceneElementComp
      if (entry.pos && (entry.pos.x !== state.sentPos?.x || entry.pos.y !== state.sentPos.y)) {
        state.sentPos = entry.pos
        placeAsCreated(entity, entry.pos)
      }
      CombatApi.link.elements.update(entity, { ...entry, status: entry.status ?? 0, igniteEndTime: entry.igniteEndTime ?? 0 })
      state.handleUserID = entry.handleUserID ? String(entry.handleUserID) : null
      state.handleStartTime = entry.handleStartTime ?? 0
      state.handleEndTime = entry.handleEndTime ?? 0
      if (state.handleUserID && stillLasts(state.handleEndTime)) resumeAction(state.handleUserID, 'openBoxAni')
      RESTORE[entity.subType]?.(entity, entry)
      doSceneEleProgressBar(entity)
    },
  })
}

function isElement(entity: CoreEntity): entity is Element {
  return entity.sceneElementComp !== undefined
}

/** The sound of a generator that somebody is starting. */
function doSceneEleSound(generator: Element): void {
  const state = generator.sceneElementComp
  if (state.handleStartTime > 0 && state.handleEndTime > 0) CombatApi.link.elements.playstartAudio(state, generator)
  else state.audioDispose()
}

function doSceneEleProgressBar(element: Element): void {
  const userId = element.sceneElementComp.handleUserID
  if (userId && isViewedUser(userId)) CombatApi.link.elements.showBar(userId, element)
}

function restoreAltar(altar: Element, { prayEventId: event, dialogueInfo }: ElementEntry): void {
  CombatApi.link.elements.lightAltar(altar, event)
  const note = event && DIALOGUE_NOTES[event]
  if (!note || !dialogueInfo) return
  const userId = String(dialogueInfo.eventDialogueUserID)
  if (isMe(userId)) {
    const remainTime = battleTimeOf(dialogueInfo.eventDialogueEndTime) - passedTime()
    CombatApi.facade.sendNotification(note, { remainTime, gongStationEntity: altar })
  }
  CombatApi.link.elements.markEncounter(userId)
}
