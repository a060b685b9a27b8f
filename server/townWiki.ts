/** The help book's marks and rewards. Both `index` and `flag` are sets of bits, counted from 1. */

import { GameModeID } from '#common/define/Enums'
import type { Answer } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'

/** Bits of `index`: the client may set those for having seen the quiz and the book. */
const SEEN = [1, 3]
const QUIZ_PAID = 2

/** false: it was set already. */
function mark(player: Player, field: 'index' | 'flag', bit: number, game: Game): boolean {
  const { townWiki } = player.userInfo
  const marked = townWiki[field] | (1 << (bit - 1))
  if (marked === townWiki[field]) return false
  updateUser(player, { townWiki: { ...townWiki, [field]: marked } }, game)
  return true
}

const OPERATIONS = new Map<unknown, Answer>(
  Object.entries<Answer>({
    setIndex(player, { id = 0 }, game) {
      if (!SEEN.includes(id)) return refuse('参数错误')
      mark(player, 'index', id, game)
    },

    getBonus(player, _args, game) {
      if (!mark(player, 'index', QUIZ_PAID, game)) return refuse('奖励已经领取过了')
      grant(player, rowOf('townWiki', 'config')?.bonus, game)
    },

    getBonusFlag(player, { id = 0 }, game) {
      const strategy = rows('townWiki').find(({ index }) => index && index === id)?.bonus
      const record = player.userInfo.modeData[GameModeID.free] ?? {}
      const isUnlocked = strategy && Object.entries<number>(strategy.condition).every(([field, least]) => record[field] >= least)
      if (!isUnlocked) return refuse('这页秘籍还没有解锁')
      if (!mark(player, 'flag', id, game)) return refuse('奖励已经领取过了')
      grant(player, strategy.bonus, game)
    },
  }),
)

export const townWikiHandle: Answer = (player, { oper, args = {} }, game) => (OPERATIONS.get(oper) ?? (() => refuse('参数错误')))(player, args, game)
