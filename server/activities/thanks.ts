/** The likes of the board of thanks. */

import { ByteTool } from '#common/ByteTool'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { ActivityRules } from '#server/PlayerActivity'
import { recordsOf } from '#server/PlayerActivity'
import { rows } from '#server/tables'

interface Likes {
  /** A text of flags for each phase. */
  bits: Record<number, string>
}

/** The client knows this number as `ActivityId.OnlineGifts`, which this world doesn't have. */
const ID = 17

function hasLiked(player: Player, { phase, bit }: Body): boolean {
  return ByteTool.getBytesBit(recordsOf(player)[ID]?.bits[phase], bit) === 1
}

/** Some of the residents like each entry, besides the players. */
function likesOf(entry: Body, { residents, players }: Game): number {
  return Math.floor(residents.length / entry.bit) + players.filter((player) => hasLiked(player, entry)).length
}

const entries = (): Body[] => rows('thanks').filter(({ bit }) => bit)

export default {
  id: ID,
  createRecord: (): Likes => ({ bits: {} }),
  opers: {
    openUi: ({ game }) => ({ code: 0, data: { nums: Object.fromEntries(entries().map((entry) => [entry.id, likesOf(entry, game)])) } }),
    giveALike(activity, { index }) {
      const entry = entries().find(({ id }) => Number(id) === index)
      if (!entry) return refuse('没有这条留言')
      if (hasLiked(activity.player, entry)) return refuse('已经点过赞了')
      const { bits } = activity.record
      activity.update({ bits: { ...bits, [entry.phase]: ByteTool.setBytesBit(bits[entry.phase] ?? '', entry.bit, 1) } })
    },
  },
} satisfies ActivityRules<Likes>
