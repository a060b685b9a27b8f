/** The gym's notifications. They are sent through the facade; the mediator passes them on to the module's bus, where the views listen. */
import type { BattlePushes } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import { MVCMgr } from '#framework/MVCMgr'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingEvent } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import type { Vec2 } from '#platform/util/geometry'

/** The bodies of those that have one. */
export interface GymNotes {
  /**
   * The body is built in `commentary.ts`: `sendTrainingEvent` fills `timeStr` from the battle time
   * passed, while the opening line leaves `evtStr` empty and puts its text in `timeStr`.
   */
  TRAINING_EVENT: TrainingEvent
  /** The hero who is being rescued. */
  TRAINING_RESCUE_START: Id
  TRAINING_RESCUE_END: Id
  FIVE_ELEMENT_EXPLO: Hero
  HUMAN_FALL: Hero
  HUMAN_OUT: Hero
  /**
   * `hero` is a reference to the live object, so a listener that keeps it sees later changes; the
   * two numbers stay as they were when sent.
   */
  HUMAN_HP_UPDATE: { hero: Hero; oldHp: number; newHp: number }
  HERO_SCORE_UPDATE: { hero: Hero; deltaScore: number }
  /**
   * `color` is the coffer's element, 1 to 5, not its `boxId`.
   */
  OPEN_COFFER_START: { color: number; heroUid?: Id }
  /** The coffer's colour. */
  OPEN_COFFER_CANCEL: number
  OPEN_COFFER_FINISH: number
  COFFER_BLOCK: number
  HERO_USE_SKILL: Id
  ADD_STATUS_EFFECT: { heroUid: Id; resName: string }
  REMOVE_STATUS_EFFECT: { heroUid: Id; resName: string }
  ADD_EFFECT: { effectUid: Id; pos?: Vec2; resName: string }
  UPDATE_EFFECT: { effectUid: Id; pos?: Vec2 }
  REMOVE_EFFECT: { effectUid: Id }
  /**
   * Has no `effectUid`, so `UPDATE_EFFECT` and `REMOVE_EFFECT` can't address it afterwards.
   */
  ADD_ONE_SHOT_EFFECT: { targetUid?: Id; resName: string }
  /**
   * Sent after the sounds have been stopped, and not for a settlement with a `settlementUserID`.
   */
  TRAINING_PLAY_END: BattlePushes['BATTLE_SETTLEMENT']
  /** The seat of the tapped card. */
  SHOW_TAG_FIVE_ELEMENT: number
  /** The option's index. */
  MULTI_TRAINING_REFRESH: number
}

/**
 * Each value must equal its key, because `sendGymNote` sends the key and never reads the value.
 */
export const TrainingEventDefine = {
  TRAINING_RECORD_LOADED: 'TRAINING_RECORD_LOADED',
  TRAINING_RECORD_PLAY_ENABLE: 'TRAINING_RECORD_PLAY_ENABLE',
  MAP_LOADED: 'MAP_LOADED',
  FAST_FORWARD_END: 'FAST_FORWARD_END',
  TRAINING_EVENT: 'TRAINING_EVENT',
  TRAINING_RESCUE_START: 'TRAINING_RESCUE_START',
  TRAINING_RESCUE_END: 'TRAINING_RESCUE_END',
  FIVE_ELEMENT_EXPLO: 'FIVE_ELEMENT_EXPLO',
  HUMAN_FALL: 'HUMAN_FALL',
  HUMAN_HP_UPDATE: 'HUMAN_HP_UPDATE',
  HUMAN_OUT: 'HUMAN_OUT',
  HERO_SCORE_UPDATE: 'HERO_SCORE_UPDATE',
  TRAINING_UPDATE_COFFER_BOX: 'TRAINING_UPDATE_COFFER_BOX',
  OPEN_COFFER_START: 'OPEN_COFFER_START',
  OPEN_COFFER_CANCEL: 'OPEN_COFFER_CANCEL',
  OPEN_COFFER_FINISH: 'OPEN_COFFER_FINISH',
  COFFER_BLOCK: 'COFFER_BLOCK',
  HERO_USE_SKILL: 'HERO_USE_SKILL',
  ADD_STATUS_EFFECT: 'ADD_STATUS_EFFECT',
  REMOVE_STATUS_EFFECT: 'REMOVE_STATUS_EFFECT',
  ADD_EFFECT: 'ADD_EFFECT',
  REMOVE_EFFECT: 'REMOVE_EFFECT',
  UPDATE_EFFECT: 'UPDATE_EFFECT',
  ADD_ONE_SHOT_EFFECT: 'ADD_ONE_SHOT_EFFECT',
  TRAINING_PLAY_END: 'TRAINING_PLAY_END',
  SHOW_TRAINING_END: 'SHOW_TRAINING_END',
  TRAINING_FINISH: 'TRAINING_FINISH',
  PLAY_ADD_GOLD_SOUND: 'PLAY_ADD_GOLD_SOUND',
  STOP_ADD_GOLD_SOUND: 'STOP_ADD_GOLD_SOUND',
  OPEN_TRAINING_ASSET_PANEL: 'OPEN_TRAINING_ASSET_PANEL',
  CLOSE_TRAINING_ASSET_PANEL: 'CLOSE_TRAINING_ASSET_PANEL',
  SHOW_TAG_FIVE_ELEMENT: 'SHOW_TAG_FIVE_ELEMENT',
  MULTI_TRAINING_REFRESH: 'MULTI_TRAINING_REFRESH',
} as const

/**
 * A name listed only in `GymNotes` can't be sent; it needs its entry above too.
 */
export type GymNote = keyof typeof TrainingEventDefine

/**
 * The conditional tuple makes the body compulsory for names in `GymNotes` and forbids it for the
 * others: `OPEN_COFFER_CANCEL` needs a number, `MAP_LOADED` takes nothing.
 */
export function sendGymNote<Name extends GymNote>(name: Name, ...[body]: Name extends keyof GymNotes ? [GymNotes[Name]] : []): void {
  // For a name without a body, `body` is undefined here.
  MVCMgr.facade.sendNotification<string>(name, body)
}
