/** What players do, for whatever counts it: tasks, achievements, activities. `game.happened` tells them. */
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The `taskType`s of the task tables, and what else features wait for. */
export type DeedType =
  'finishCombat' | 'shopBuy' | 'shopBFBuy' | 'sendGift' | 'levelUpEquip' | 'inviteFriend' | 'startTrainingCamp' | 'login' | 'recharge' | 'privateChat'

/** Beside type and count, the facts that a task's `condition` may ask for: `roleType`, `mode`, `productID`. A "recharge" counts yuan. */
export interface Deed extends Body {
  type: DeedType
  count: number
}

/** What a handler file exports as `hears`. */
export type Hears = (player: Player, deed: Deed, game: Game) => void

/** A task advances when its type fits and each fact that its condition names is that value, or one of that list. */
export function advances(taskType: unknown, condition: Body | undefined, deed: Deed): boolean {
  return taskType === deed.type && Object.entries(condition ?? {}).every(([fact, wanted]) => [wanted].flat().includes(deed[fact]))
}
