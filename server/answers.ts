import type { Reply } from '#net/reply'
import type { Game } from '#server/Game'
import type { Peer } from '#server/Peer'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'

// biome-ignore lint/suspicious/noExplicitAny: records and pushes have many shapes
export type Body = Record<string, any>

// biome-ignore lint/suspicious/noConfusingVoidType: an answer may simply end
type Answered = Reply | void | Promise<Reply | void>

/** Nothing returned counts as { code: 0 }. */
export type Answer = (player: Player, request: Request, game: Game) => Answered
/** Operation to answer; a file exports one table for each server type that has its handler. */
export type Answers = Record<string, Answer>

/** For connections on which nobody has signed in yet. */
export type GuestAnswer = (peer: Peer, request: Request, game: Game) => Answered

const guestTables = new WeakSet<object>()

export function isForGuests(answers: object): boolean {
  return guestTables.has(answers)
}

export function forGuests<T extends Record<string, GuestAnswer>>(answers: T): T {
  guestTables.add(answers)
  return answers
}

export function refuse(errMsg: string, code = 1): Reply {
  return { code, errMsg }
}

/** The answer about somebody who has no record here. The bots of matches have none either, but people have just met them. */
export function refuseUnknown(userID: unknown): Reply {
  return refuse(String(userID).startsWith('AI') ? '对方是机器人' : '该玩家不存在')
}
