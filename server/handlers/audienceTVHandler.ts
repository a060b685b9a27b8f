import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'

export const audienceTV: Answers = {
  /** The client adds "&id=N" for each sub-file. */
  getVideoUrl(player, { videoId }, game) {
    const name = String(videoId)
    if (!game.records.get(name)) return refuse('录像已过期')
    return { code: 0, url: `http://${game.hostOf(player)}:${game.ports.gate}/record?name=${encodeURIComponent(name)}` }
  },
}
