import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { objectionTo } from '#server/speech'

/** The client then shows the line to its writer alone. */
const NO_SPECTATORS = 2

export const audienceTV: Answers = {
  roomChat: (player, { content }, game) => objectionTo(player, content, game) ?? { code: NO_SPECTATORS, content },

  /** The client adds "&id=N" for each sub-file. */
  getVideoUrl(player, { videoId }, game) {
    const name = String(videoId)
    if (!game.records.get(name)) return refuse('录像已过期')
    return { code: 0, url: `http://${game.hostOf(player)}:${game.ports.gate}/record?name=${encodeURIComponent(name)}` }
  },
}
