import type { Answers } from '#server/answers'
import type { EventHandler } from '#server/events'
import { visitsOf } from '#server/guestKinds'
import { grabRedPaper, newPacket } from '#server/social/redPackets'
import { hasBlocked } from '#server/social/ties'

const FIREWORKS = { giftID: 3, num: 1 }

/** At a player's first login of a day, a resident has just sent another one a gift. */
export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'login' || player.kind === 'plain') return
  const last = player.part('redPacket', () => ({ visit: 0 }))
  const { days } = visitsOf(player)
  const [receiver, , sender] = game.residents.filter((resident) => !hasBlocked(player, resident))
  if (last.visit === days || !sender) return
  last.visit = days
  game.push(player, 'msgAppearRedPaper', newPacket(sender, receiver, FIREWORKS, game))
}

export const pubActivity: Answers = { grabRedPaper }
