import type { Answer, Answers, Body, GuestAnswer } from '#server/answers'
import { isForGuests } from '#server/answers'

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
  return isForGuests(table) ? { answer: answer as unknown as GuestAnswer, guests: true } : { answer, guests: false }
}
