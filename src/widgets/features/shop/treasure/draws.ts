/** Draws wait in the popup queue, so that their prizes are shown only after the animation of the book. */
import { ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { askSure } from '#framework/ui/alerts'
import { isAccepted } from '#net/reply'
import { reportError } from '#platform/engine/current'
import { TreasureHandler } from '#session/handlers/TreasureHandler'
import type { DrawOffer } from '#widgets/features/shop/treasure/treasureRules'

/**
 * Plays an animation that holds the popup queue's entry `cookie`. It calls `cb` if it comes to its end, and frees
 * the entry however it ends.
 */
export type QueuedAnimation = (cookie: number, cb?: () => void) => void

/** `useType` of a draw. */
const [STARS, TICKETS] = [1, 2] as const

/** `usesTickets` means that there are enough of them. */
export function canDraw({ usesTickets, price }: DrawOffer): boolean {
  return usesTickets || MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.STAR) >= price
}

export function offerStars(getStars: () => void): void {
  askSure('您的星币不足，是否前往获取？', getStars)
}

let lastDraw: number | undefined

/** Whether the last draw is still in the popup queue. Until it has left the queue, another tap must not pay for another draw. */
export function isDrawing(): boolean {
  return lastDraw !== undefined && MVCMgr.delayProxy.hasCookie(lastDraw)
}

/** `drawn` gets the rows that were won. */
export function queueDraw({ kind, usesTickets }: DrawOffer, playBook: QueuedAnimation, drawn?: (prizeIDs: number[]) => void): void {
  const { delayProxy } = MVCMgr
  lastDraw = delayProxy.addDelayHandler(async (cookie) => {
    try {
      const reply = await TreasureHandler.instance.luckDraw(kind, usesTickets ? TICKETS : STARS)
      if (isAccepted(reply)) playBook(cookie, drawn && (() => drawn(reply.bonusIDList ?? [])))
      else delayProxy.delDelayNotice(cookie)
    } catch (error) {
      reportError(error)
      delayProxy.delDelayNotice(cookie)
    }
  })
}
