/** A ring of ten prizes. Half of every stake goes into a pool that all players share, and one prize takes a part of it. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { mergeBonuses } from '#server/belongings'
import type { Game } from '#server/Game'
import type { ActivityRules } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'
import { pickByWeight } from '#server/weighted'

const FIRST_POOL = 8640

/** The pool of each server, which begins anew when the server starts. */
const pools = new WeakMap<Game, number>()
const poolOf = (game: Game) => pools.get(game) ?? FIRST_POOL

function prizeOf({ bonus, pool: percent }: Body, game: Game): Body {
  if (!percent) return bonus
  const smoney = Math.floor((poolOf(game) * percent) / 100)
  pools.set(game, poolOf(game) - smoney)
  return { smoney }
}

export default {
  id: ActivityId.LuckyDraw,
  // Without any times the client keeps the red dot for ever, and only a paid draw would remove it.
  createRecord: () => ({ times: 1 }),
  /** Older accounts began with 0. */
  refresh: (activity) => activity.update({ times: activity.record.times || 1 }),
  opers: {
    getSmoneyPoolValue: ({ game }) => ({ code: 0, data: { num: poolOf(game) } }),
    luckDraw(activity, { drawType }) {
      const { args, game, record } = activity
      const cost = entryOf<Body>(args.cost, drawType)
      if (!cost) return refuse('参数错误')
      const refusal = activity.pay('smoney', cost.smoney)
      if (refusal) return refusal
      pools.set(game, poolOf(game) + Math.floor(cost.smoney / 2))
      const cells = Array.from({ length: cost.times }, () => pickByWeight<number>([...args.draw.keys()], (cell) => args.draw[cell].weight))
      activity.update({ times: record.times + cost.times })
      activity.grant(mergeBonuses(cells.map((cell) => prizeOf(args.draw[cell], game))))
      return { code: 0, data: cells.map((cell) => cell + 1) }
    },
  },
} satisfies ActivityRules<{ times: number }>
