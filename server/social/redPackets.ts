/** A precious gift brings a red packet, from which everybody may grab once. They don't outlive a restart. */
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { give } from '#server/belongings'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { hasBlocked } from '#server/social/ties'

interface Packet {
  record: Body
  grabbers: Set<Player>
}

const SHARES = 10
const MONEY_PER_SHARE = 88
/** The older ones can't be grabbed any more. */
const MAX_PACKETS = 30

const packets = new WeakMap<Game, Packet[]>()

function packetsOf(game: Game): Packet[] {
  if (!packets.has(game)) packets.set(game, [])
  return packets.get(game)!
}

/** The body of "msgAppearRedPaper". */
export function newPacket(sender: Player, receiver: Player, gift: { giftID: number; num: number }, game: Game): Body {
  const all = packetsOf(game)
  // Goes on after a restart, because players and open clients remember the number of their last one.
  const paperID = Math.max((all.at(-1)?.record.paperID ?? 0) + 1, game.seconds)
  const record = { paperID, canGrap: true, createTime: game.seconds, sendData: { ...cardOf(sender), ...gift }, receiveData: cardOf(receiver) }
  all.push({ record, grabbers: new Set() })
  if (all.length > MAX_PACKETS) all.shift()
  return record
}

/** The body again, while the player may still grab it. */
export function openPacket(player: Player, paperID: number | undefined, game: Game): Body | undefined {
  const packet = packetsOf(game).find(({ record }) => record.paperID === paperID)
  const isOpen = packet && packet.grabbers.size < SHARES && !packet.grabbers.has(player) && !hasBlocked(player, packet.record.sendData)
  return isOpen ? packet.record : undefined
}

export const grabRedPaper: Answer = (player, { paperID }, game) => {
  const packet = packetsOf(game).find(({ record }) => record.paperID === paperID)
  const closed = { paperID, canGrap: false }
  game.push(player, 'msgGrabRedPaper', closed)
  if (!packet || packet.grabbers.size >= SHARES) return refuse('红包已被抢完')
  if (packet.grabbers.has(player)) return refuse('你已经抢过这个红包了')
  packet.grabbers.add(player)
  give(player, { money: MONEY_PER_SHARE }, game)
  if (packet.grabbers.size === SHARES) game.pushAll('msgGrabRedPaper', closed)
  return { code: 0, data: { tip: `抢到了${MONEY_PER_SHARE}铜钱` } }
}
