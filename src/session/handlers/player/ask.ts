/*
 * Puts the current area before the operation's name and hands body, callback and `isDone` on
 * unchanged.
 */
import { Log } from '#common/Log'
import { CMD } from '#net/CMD'
import type { Reply, ReplyFn } from '#net/reply'

/** Sends an operation of the server's "playerHandler". */
export function askPlayer<R extends Reply = Reply>(operation: string, body?: object | null, callback?: ReplyFn<R>, isDone?: () => boolean): void {
  // Only logs. The request is still handed to `CMD` below.
  if (!CMD.instance.clientPomelo) Log.e('PlayerHandler', 'ClientPomelo未连接', operation)
  CMD.instance.sendClientRequest(`${CMD.instance.area}playerHandler.${operation}`, body, callback, isDone)
}
