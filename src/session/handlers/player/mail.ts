/** Requests about the player's mail. Changes come as pushes. */
import { MVCMgr } from '#framework/MVCMgr'
import { isAccepted } from '#net/reply'
import { askPlayer } from '#session/handlers/player/ask'
import type { Callback } from '#session/handlers/replies'
import { withMessage, withoutMessage, withRefusal } from '#session/handlers/replies'

/**
 * Ids are passed on unconverted, as a number or a string.
 */
type Rid = string | number

export function openEmailUi(): void {
  askPlayer('openEmailUi', null, withRefusal())
}

export function closeEmailUi(): void {
  askPlayer('closeEmailUi', null, withRefusal())
}

/**
 * Takes no callback: the mails go straight to `mailProxy`.
 */
export function getAllEmail(): void {
  askPlayer('getAllEmail', null, (reply) => {
    // An accepted reply without a list counts as no mails; a refused one leaves the proxy
    // untouched.
    if (isAccepted(reply)) MVCMgr.mailProxy.onGetAll(reply.data?.allEmail ?? [])
  })
}

export function readEmail(rid: Rid, callback?: Callback): void {
  askPlayer('readEmail', { rid }, withMessage(callback))
}

/** Takes the mail's reward. */
export function signEmail(rid: Rid, callback?: Callback): void {
  // Reading and deleting use `withMessage` instead.
  askPlayer('signEmail', { rid }, withoutMessage(callback))
}

export function deleteEmail(rid: Rid, callback?: Callback): void {
  askPlayer('deleteEmail', { rid }, withMessage(callback))
}

/** Deletes all mails without an untaken reward. */
export function deleteBatchEmail(callback?: Callback): void {
  // Sends no ids, so the server chooses which mails go.
  askPlayer('deleteBatchEmail', null, withMessage(callback))
}
