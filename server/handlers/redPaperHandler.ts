import type { Answers } from '#server/answers'
import type { EventHandler } from '#server/events'
import { grabRedPaper, newPacket } from '#server/social/redPackets'

const FIREWORKS = { giftID: 3, num: 1 }

/** When a player logs in, a resident has just sent another one a gift. */
export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'login' || player.kind === 'plain') return
  const [receiver, , sender] = game.residents
  game.push(player, 'msgAppearRedPaper', newPacket(sender, receiver, FIREWORKS, game))
}

export const pubActivity: Answers = { grabRedPaper }
