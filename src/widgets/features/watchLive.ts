/** Watching a running battle. */
import { above } from '#common/above'
import type { AUDIENCE_ENTRY_TYPE, AUDIENCE_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { Toasts } from '#framework/ui/Toasts'
import type { TvRoomReply } from '#session/handlers/AudienceTvHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { watchJoining } from '#session/rules/joining'

export const NOT_READY = '观战正在准备中，请稍后'
const FILES_PER_MINUTE = 2

export interface Watched {
  userID: string
  matchServerID?: string
}

/** The tap whose room and address are being asked for. A later tap replaces it, so of several on a slow line the last one counts. */
let attempt: { readonly userID: string } | null = null

/** The first sub-file of the minute that spectators have reached. Both times in seconds. */
export function firstSubFile(seconds: number, watchTime: number | undefined): number {
  return watchTime ? FILES_PER_MINUTE * Math.max(0, Math.floor((seconds - watchTime) / 60)) + 1 : 1
}

/**
 * Enters the player's audience room and plays the battle's record, unless another one is loading already. `from` decides which screen follows. Only the room
 * knows since when spectators see the battle: the player's card may tell of the one before. Returns the room's answer; undefined: this battle is being asked
 * for already.
 */
export async function watchLive({ userID, matchServerID }: Watched, from: AUDIENCE_TYPE, entryType?: AUDIENCE_ENTRY_TYPE): Promise<TvRoomReply | undefined> {
  if (attempt?.userID === userID) return undefined
  const own = { userID }
  attempt = own
  const hasJoined = watchJoining()
  const seconds = () => ServerTime.instance.getTimeStampSeconds()
  let isLoading = false
  try {
    const room = await AudienceTvHandler.instance.enterRoom(userID, entryType)
    if (attempt !== own || room.code || hasJoined()) return room
    const { videoId, watchTime = 0 } = room.data ?? {}
    if (!videoId || seconds() < watchTime) {
      Toasts.show(NOT_READY)
      return room
    }
    await AudienceTvHandler.instance.getVideoUrl(videoId, userID, matchServerID, (url) => {
      isLoading = attempt === own
      if (isLoading) above.RecordPlayer?.inst.watchSubRecord(url, firstSubFile(seconds(), watchTime), from)
      // `getVideoUrl` has just noted whom the player watches.
      else GlobalValue.watchUserId = null
    })
    return room
  } finally {
    if (attempt === own) {
      attempt = null
      if (!isLoading) leaveAudienceRoom()
    }
  }
}

/** Stops whatever hasn't opened its battle yet. */
export function cancelWatching(): void {
  if (!GlobalValue.watchRecord) above.RecordPlayer?.inst.clear()
  if (!attempt) return
  attempt = null
  leaveAudienceRoom()
}

/** After an attempt that led into no battle. */
function leaveAudienceRoom(): void {
  const tv = AudienceTvHandler.instance
  const player = above.RecordPlayer?.inst
  const { watchUserId } = GlobalValue
  // The record of an earlier tap is still needed, and so is the room that was left for the one of this tap.
  if (player?.loadingRecord && !player.isWatchRecord && watchUserId) void tv.enterRoom(watchUserId)
  // For a commentator it would mean his own battle.
  else if (!GlobalValue.isInBattle) tv.exitAudience()
}
