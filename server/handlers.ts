import type { Answer, Answers, Body, GuestAnswer } from '#server/answers'
import { isForGuests } from '#server/answers'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import type { Player } from '#server/Player'

/** Beside one table of answers for each server type, a handler's file may export these. */
export interface HandlerFile {
  /** What a new player's record has of this feature. */
  userInfo?: (kind: GuestKind, seconds: number) => Body
  /** The feature's fields of `userInfo` that begin anew each day, and each week: at a login, or for a player who has stayed over midnight. */
  newDay?: (player: Player, game: Game) => Body
  newWeek?: (player: Player, game: Game) => Body
  onEvent?: EventHandler
  [serverType: string]: unknown
}

const files = import.meta.glob<HandlerFile>(['./handlers/*.ts', '!./handlers/*.test.ts'], { eager: true })

/** By the name of the server-side handler. */
const handlers = new Map(Object.entries(files).map(([path, file]) => [path.slice('./handlers/'.length, -'.ts'.length), file]))

export function handlerFiles(): Iterable<HandlerFile> {
  return handlers.values()
}

/** What all handlers' files give, in one record. */
export function fieldsOfHandlers(give: (file: HandlerFile) => Body | undefined): Body {
  return Object.assign({}, ...[...handlers.values()].map(give))
}

/** The function that answers a route, if there is one. Routes come from outside, so they can only reach the tables. */
export function findAnswer(route: string): { answer: Answer; guests: false } | { answer: GuestAnswer; guests: true } | undefined {
  const [serverType, handler, operation] = route.split('.')
  const file = handlers.get(handler)
  const table = file && Object.hasOwn(file, serverType) ? file[serverType] : undefined
  if (typeof table !== 'object' || table === null || !Object.hasOwn(table, operation)) return undefined
  const answer = (table as Answers)[operation]
  return isForGuests(table) ? { answer: answer as unknown as GuestAnswer, guests: true } : { answer, guests: false }
}
