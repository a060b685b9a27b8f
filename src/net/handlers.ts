import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'

/** Something that listens on the lobby socket or sends on it. */
export interface SocketUser {
  setClientPomelo(socket: PomeloScoket): void
}

const users: SocketUser[] = []

/** Called by the base classes of the request handlers, so that every handler that is loaded gets the socket. */
export function registerHandler(user: SocketUser): void {
  users.push(user)
}

/** Before the first handshake of the lobby socket, so that no push is missed. */
export function handOverSocket(socket: PomeloScoket): void {
  CMD.instance.setClientPomelo(socket)
  for (const user of users) user.setClientPomelo(socket)
}
