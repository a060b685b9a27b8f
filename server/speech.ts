import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

const LONGEST_LINE = 200
const FOR_EVER = -1

/** Why the player may not say this, in whichever channel. */
export function objectionTo(player: Player, content: unknown, game: Game): Reply | undefined {
  const { gagEndTime } = player.userInfo
  if (gagEndTime === FOR_EVER || gagEndTime > game.seconds) return refuse('你已被禁言')
  if (typeof content !== 'string' || content.trim() === '') return refuse('发言内容不能为空')
  return content.length > LONGEST_LINE ? refuse('发言内容过长') : undefined
}
