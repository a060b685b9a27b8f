import type { Answers } from '#server/answers'
import { battleHostOf } from '#server/battles'
import { follow } from '#server/tv/audience'

export const WispwoldArea: Answers = {
  /** Only a commentator is in the battle itself; all others have watched its record. He keeps his place in the room. */
  exitAudience(player, _request, game) {
    follow(player, undefined, game)
    const host = battleHostOf(player, game)
    if (host && !host.match.seatOf(player.userID)) host.leave(player)
  },
}
