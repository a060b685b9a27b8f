import { AUDIENCE_TYPE } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomProxy } from '#models/RoomProxy'
import { NOT_READY, watchLive } from '#widgets/features/watchLive'

/** When spectators can watch: as soon as one of these times has passed since the start of the room's game, or of its battle. */
const AFTER_GAME_START_MS = 130_000
const AFTER_BATTLE_START_MS = 80_000

/** In whole seconds. `stampMs`: the servers' true time. */
export function secondsUntilWatching(
  { roomStartGameTime, battleStartTime }: Pick<RoomProxy, 'roomStartGameTime' | 'battleStartTime'>,
  stampMs: number,
): number {
  if (battleStartTime > 0 && stampMs >= battleStartTime + AFTER_BATTLE_START_MS) return 0
  return Math.max(0, Math.ceil((roomStartGameTime + AFTER_GAME_START_MS - stampMs) / 1000))
}

/** Plays the recording of the room's running battle, from the minute that spectators can see now. */
export function watchRoomBattle(): void {
  const userID = MVCMgr.roomProxy.getUserIDByBattleUserDic()
  if (MVCMgr.roomProxy.videoID && userID) void watchLive({ userID }, AUDIENCE_TYPE.CUSTOM_AUDIENCE)
  else Toasts.show(NOT_READY)
}
