/** Watching a running battle. */
import { above } from '#common/above'
import type { AUDIENCE_ENTRY_TYPE, AUDIENCE_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { Toasts } from '#framework/ui/Toasts'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { watchJoining } from '#session/rules/joining'
import { LatestRequest } from '#widgets/features/LatestRequest'

export const NOT_READY = '观战正在准备中，请稍后'
const FILES_PER_MINUTE = 2

const latestToWatch = new LatestRequest()
/** Whose battle was tapped last, while its room and address are being asked for. */
let askedFor: string | null = null

export interface Watched {
  userID: string
  matchServerID?: string
}

/** The first sub-file of the minute that spectators have reached. Both times in seconds. */
export function firstSubFile(seconds: number, watchTime: number | undefined): number {
  return watchTime ? FILES_PER_MINUTE * Math.max(0, Math.floor((seconds - watchTime) / 60)) + 1 : 1
}

/**
 * Of several battles that the player taps on a slow line, he is shown the last one, unless the record of an earlier one is loading already. The result
 * tells whether this is still the last one. undefined: it is being asked for already.
 */
export function beginToWatch(userID: string): (() => boolean) | undefined {
  if (askedFor === userID) return undefined
  askedFor = userID
  return latestToWatch.begin()
}

/** For a tap that leads into no battle. */
export function leaveAudienceRoom(): void {
  const tv = AudienceTvHandler.instance
  const player = above.RecordPlayer?.inst
  const { watchUserId } = GlobalValue
  askedFor = null
  // The record of an earlier tap is still needed, and so is the room that was left for the one of this tap.
  if (player?.loadingRecord && !player.isWatchRecord && watchUserId) void tv.enterRoom(watchUserId)
  // For a commentator it would mean his own battle.
  else if (!GlobalValue.isInBattle) tv.exitAudience()
}

/** Stops whatever hasn't opened its battle yet. */
export function cancelWatching(): void {
  if (!GlobalValue.watchRecord) above.RecordPlayer?.inst.clear()
  if (askedFor === null) return
  latestToWatch.cancel()
  leaveAudienceRoom()
}

/** Enters the player's audience room and plays the battle's record. `audienceType` decides which screen follows. */
export async function watchLive({ userID, matchServerID }: Watched, audienceType: AUDIENCE_TYPE, entryType?: AUDIENCE_ENTRY_TYPE): Promise<void> {
  const tv = AudienceTvHandler.instance
  const hasJoined = watchJoining()
  const isLatest = beginToWatch(userID)
  if (!isLatest) return
  const room = await tv.enterRoom(userID, entryType)
  if (!isLatest()) return
  // After a refusal the player may still be in the room of the battle that he has tapped before.
  if (room.code || hasJoined()) {
    leaveAudienceRoom()
    return
  }
  const { videoId, watchTime = 0 } = room.data ?? {}
  if (!videoId || ServerTime.instance.getTimeStampSeconds() < watchTime) {
    Toasts.show(NOT_READY)
    leaveAudienceRoom()
    return
  }
  await playLive({ userID, matchServerID }, videoId, watchTime, audienceType, isLatest)
}

/** To be called in the audience room. The player leaves it again if there is no record, or if another one is being loaded. A later tap takes the room over. */
export async function playLive(
  { userID, matchServerID }: Watched,
  videoId: number | string,
  watchTime: number | undefined,
  from: AUDIENCE_TYPE,
  isLatest: () => boolean,
): Promise<void> {
  let hasBegun = false
  const play = (url: string) => {
    if (!isLatest()) {
      // `getVideoUrl` has just noted whom the player watches.
      GlobalValue.watchUserId = null
      return
    }
    hasBegun = true
    askedFor = null
    above.RecordPlayer?.inst.watchSubRecord(url, firstSubFile(ServerTime.instance.getTimeStampSeconds(), watchTime), from)
  }
  await AudienceTvHandler.instance.getVideoUrl(videoId, userID, matchServerID, play)
  if (!hasBegun && isLatest()) leaveAudienceRoom()
}
