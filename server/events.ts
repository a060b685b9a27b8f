/** Events that tasks, achievements and activities count. `game.emit` passes them on. */
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The `taskType`s of the task tables, and further events that features react to. A "login" is each start of the game, a "loginDay" each day on which the player is there. */
export type GameEventType =
  | 'finishCombat'
  | 'shopBuy'
  | 'shopBFBuy'
  | 'sendGift'
  | 'levelUpEquip'
  | 'inviteFriend'
  | 'startTrainingCamp'
  | 'loginDay'
  | 'login'
  | 'recharge'
  | 'privateChat'

/** Something that a player has done. Its other fields are those that a task's `condition` may ask for, such as `roleType` or `mode`. */
export interface GameEvent extends Body {
  type: GameEventType
  /** Steps for tasks: gifts, for example, each count. Of a "recharge" it is the yuan. */
  count: number
}

/** What a handler file exports as `onEvent`. */
export type EventHandler = (player: Player, event: GameEvent, game: Game) => void

/** Fields that count what was done in a battle. A condition that names one wants these deeds in place of the battle. */
const DEEDS = ['recureCnt', 'openBoxCnt', 'knockDownCnt']

/** By how many steps the event advances a task. It must have the task's type, and for each other field of the condition that value, or one of that list. */
export function stepsOf(event: GameEvent, taskType: unknown, condition?: Body | null): number {
  if (event.type !== taskType) return 0
  const deed = DEEDS.find((one) => condition?.[one]) ?? 'count'
  const fits = Object.entries(condition ?? {}).every(([fact, wanted]) => fact === deed || [wanted].flat().includes(event[fact]))
  return fits ? (event[deed] ?? 0) : 0
}
