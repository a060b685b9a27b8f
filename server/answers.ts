import type { Reply } from '#net/reply'
import type { Game } from '#server/Game'
import type { Peer } from '#server/Peer'
import type { Player } from '#server/Player'

// biome-ignore lint/suspicious/noExplicitAny: bodies come from outside, each answer checks what it uses
export type Body = Record<string, any>

// biome-ignore lint/suspicious/noConfusingVoidType: an answer may simply end
type Answered = Reply | void | Promise<Reply | void>

/** Nothing returned counts as { code: 0 }. */
export type Answer = (player: Player, request: Body, game: Game) => Answered
/** Operation to answer; a file exports one table for each server type that has its handler. */
export type Answers = Record<string, Answer>

/** For connections on which nobody has signed in yet. */
export type GuestAnswer = (peer: Peer, request: Body, game: Game) => Answered

const guestTables = new WeakSet<object>()

export function forGuests<T extends Record<string, GuestAnswer>>(answers: T): T {
  guestTables.add(answers)
  return answers
}

export function refuse(errMsg: string, code = 1): Reply {
  return { code, errMsg }
}

interface HandlerFile {
  /** What a new player's record has of this feature. */
  userInfo?: () => Body
  [serverType: string]: unknown
}

const files = import.meta.glob<HandlerFile>(['./handlers/*.ts', '!./handlers/*.test.ts'], { eager: true })

/** By the name of the server-side handler. */
const handlers = new Map(Object.entries(files).map(([path, file]) => [path.slice('./handlers/'.length, -'.ts'.length), file]))

export function newUserFields(): Body {
  return Object.assign({}, ...[...handlers.values()].map((file) => file.userInfo?.()))
}

/** Who answers a route, if anybody does. Routes come from outside and reach nothing but the tables. */
export function findAnswer(route: string): { answer: Answer; guests: false } | { answer: GuestAnswer; guests: true } | undefined {
  const [serverType, handler, operation] = route.split('.')
  const file = handlers.get(handler)
  const table = file && Object.hasOwn(file, serverType) ? file[serverType] : undefined
  if (typeof table !== 'object' || table === null || !Object.hasOwn(table, operation)) return undefined
  const answer = (table as Answers)[operation]
  return guestTables.has(table) ? { answer: answer as unknown as GuestAnswer, guests: true } : { answer, guests: false }
}
