/** Events that tasks, achievements and activities count. `game.emit` passes them on. */
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The `taskType`s of the task tables, and further events that features react to. */
export type GameEventType =
  'finishCombat' | 'shopBuy' | 'shopBFBuy' | 'sendGift' | 'levelUpEquip' | 'inviteFriend' | 'startTrainingCamp' | 'login' | 'recharge' | 'privateChat'

/** Something that a player has done. Its other fields are those that a task's `condition` may ask for, such as `roleType` or `mode`. A "recharge" counts yuan. */
export interface GameEvent extends Body {
  type: GameEventType
  count: number
}

/** What a handler file exports as `onEvent`. */
export type EventHandler = (player: Player, event: GameEvent, game: Game) => void

/** Whether the event advances a task: it must have the task's type, and for each field of the condition that value, or one of that list. */
export function advances(taskType: unknown, condition: Body | undefined, event: GameEvent): boolean {
  return taskType === event.type && Object.entries(condition ?? {}).every(([fact, wanted]) => [wanted].flat().includes(event[fact]))
}
