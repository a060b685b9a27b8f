import type { Answers } from '#server/answers'
import type { EventHandler } from '#server/events'
import { visitsOf } from '#server/guestKinds'
import { grabRedPaper, newPacket, openPacket } from '#server/social/redPackets'
import { hasBlocked } from '#server/social/ties'

const FIREWORKS = { giftID: 3, num: 1 }

/** At a player's first login of a day, a resident has just sent another one a gift. Later ones bring its packet again, until he has grabbed it. */
export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'login' || player.kind === 'plain') return
  const last = player.part<{ visit: number; paperID?: number }>('redPacket', () => ({ visit: 0 }))
  const { days } = visitsOf(player)
  const [receiver, , sender] = game.residents.filter((resident) => !hasBlocked(player, resident))
  const isNew = last.visit !== days && !!sender
  const packet = isNew ? newPacket(sender, receiver, FIREWORKS, game) : openPacket(player, last.paperID, game)
  if (isNew) Object.assign(last, { visit: days, paperID: packet?.paperID })
  if (packet) game.push(player, 'msgAppearRedPaper', packet)
}

export const pubActivity: Answers = { grabRedPaper }
