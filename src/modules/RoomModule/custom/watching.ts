import { AUDIENCE_TYPE } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomProxy } from '#models/RoomProxy'
import { NOT_READY, watchLive } from '#widgets/features/watchLive'

/** ms after which spectators may watch: from the start of the room's game, or else from that of its battle. */
const AFTER_GAME_START = 130_000
const AFTER_BATTLE_START = 80_000

/** Whole seconds. `now` is a time stamp in ms. */
export function secondsUntilWatching({ roomStartGameTime, battleStartTime }: Pick<RoomProxy, 'roomStartGameTime' | 'battleStartTime'>, now: number): number {
  if (battleStartTime > 0 && now >= battleStartTime + AFTER_BATTLE_START) return 0
  return Math.max(0, Math.ceil((roomStartGameTime + AFTER_GAME_START - now) / 1000))
}

/** Plays the record of the room's running battle, from the minute that spectators have reached. */
export function watchRoomBattle(): void {
  const userID = MVCMgr.roomProxy.getUserIDByBattleUserDic()
  if (MVCMgr.roomProxy.videoID && userID) void watchLive({ userID }, AUDIENCE_TYPE.CUSTOM_AUDIENCE)
  else Toasts.show(NOT_READY)
}
