import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { battleHostOf } from '#server/battles'
import { objectionTo } from '#server/speech'

/** The client then shows the line to its writer alone. */
const NO_SPECTATORS = 2

/** Seconds that spectators are behind the players. The client picks its first sub-file by it, which has to be complete. */
const DELAY = 60

export const WispwoldArea: Answers = {
  enterAudienceTVRoom(_player, { audienceUserID }, game) {
    const watched = game.findPlayer(audienceUserID)
    const match = watched && battleHostOf(watched, game)?.match
    if (!match?.startTime) return refuse('该玩家不在对局中')
    return { code: 0, data: { videoId: match.plan.battleID, watchTime: Math.floor(match.startTime / 1000) + DELAY } }
  },
}

export const audienceTV: Answers = {
  roomChat: (player, { content }, game) => objectionTo(player, content, game) ?? { code: NO_SPECTATORS, content },

  /** The client adds "&id=N" for each sub-file. */
  getVideoUrl(player, { videoId }, game) {
    const name = String(videoId)
    if (!game.records.get(name)) return refuse('录像已过期')
    return { code: 0, url: `http://${game.hostOf(player)}:${game.ports.gate}/record?name=${encodeURIComponent(name)}` }
  },
}
