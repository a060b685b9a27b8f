import { KICK_TYPE } from '#common/define/Enums'
import { forGuests, refuse } from '#server/answers'
import { offerRejoin } from '#server/battles'
import { pushAllActivities } from '#server/handlers/activityHandler'
import { pushMissedLines } from '#server/social/missedLines'
import { sendNews } from '#server/social/ties'

export const connector = forGuests({
  /** Kicks an unknown client, so that it logs in again; but a phone that wakes up doesn't end what its player does elsewhere by now. */
  reconnect(peer, { uid, loginCookie }, game) {
    const player = game.accountOf(String(uid))
    if (!player || player.userInfo.loginCookie !== loginCookie) {
      peer.kick(player && game.isOnline(player) ? KICK_TYPE.MULTIPLE_LOGIN : KICK_TYPE.RECONNET_FAIL)
      return refuse('重连失败')
    }
    game.resume(peer, player)
    pushAllActivities(player, game)
    sendNews(player, game)
    game.rooms.resume(player)
    // After the room, whose screen shows those of its members.
    pushMissedLines(player, game)
    offerRejoin(player, game)
    return { code: 0, userData: player.userInfo }
  },
})
