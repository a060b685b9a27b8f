import { AUDIENCE_TYPE } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomProxy } from '#models/RoomProxy'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'

/** ms after which spectators may watch: from the start of the room's game, or else from that of its battle. */
const AFTER_GAME_START = 130_000
const AFTER_BATTLE_START = 80_000
const NOT_YET = '观战正在准备中，请稍后'

/** Whole seconds. `now` is a time stamp in ms. */
export function secondsUntilWatching({ roomStartGameTime, battleStartTime }: Pick<RoomProxy, 'roomStartGameTime' | 'battleStartTime'>, now: number): number {
  if (battleStartTime > 0 && now >= battleStartTime + AFTER_BATTLE_START) return 0
  return Math.max(0, Math.ceil((roomStartGameTime + AFTER_GAME_START - now) / 1000))
}

/** Plays the record of the room's running battle, from the minute that spectators have reached. */
export function watchRoomBattle(): void {
  const userID = MVCMgr.roomProxy.getUserIDByBattleUserDic()
  if (!MVCMgr.roomProxy.videoID || !userID) {
    Toasts.show(NOT_YET)
    return
  }
  void AudienceTvHandler.instance.enterRoom(userID, undefined, ({ data }) => {
    if (!data?.videoId) {
      Toasts.show(NOT_YET)
      return
    }
    void AudienceTvHandler.instance.getVideoUrl(data.videoId, userID, null, (url) => {
      const minutes = Math.floor((Math.floor(ServerTime.instance.getTimeStamp() / 1000) - (data.watchTime ?? 0)) / 60)
      RecordPlayer.inst.watchSubRecord(url, 2 * minutes + 1, AUDIENCE_TYPE.CUSTOM_AUDIENCE)
    })
  })
}
