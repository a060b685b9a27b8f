import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { isBusy } from '#session/rules/popups'

/**
 * Remembers the player's room. The result tells whether he has entered another room or a match since, if only by asking for it, or has come back to his own:
 * then an answer that comes late must not take him out of it. A seat that he only keeps, which a reconnect brings anew, doesn't count.
 */
export function watchJoining(): () => boolean {
  const before = MVCMgr.roomProxy?.roomId
  const wasPaused = !!MVCMgr.roomProxy?.pauseRoom
  // Spectators of a custom room watch while its match runs.
  const wasBusy = isBusy()
  const wasInBattle = GlobalValue.isInBattle
  return () => {
    const { roomId, pauseRoom, isAwaited } = MVCMgr.roomProxy ?? {}
    const hasBegun = (!wasBusy && isBusy()) || (!wasInBattle && GlobalValue.isInBattle)
    return !GlobalValue.watchRecord && (hasBegun || isAwaited || (!!roomId && !pauseRoom && (roomId !== before || wasPaused)))
  }
}
