/** Decorations, and the rest of what a profile looks like. */

import { FrameType, HIDE_TYPE } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { isOwned, updateUser } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import { giveBack, takeAway } from '#server/lapsed'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'

const WORN_IN: Record<number, string | undefined> = {
  [FrameType.Head]: 'headFrameID',
  [FrameType.Chat]: 'chatFrameID',
  [FrameType.Barrage]: 'raceFrameID',
  [FrameType.ChatColor]: 'chatContentFrameID',
  [FrameType.Flow]: 'backgroundFrameID',
  [FrameType.paint]: 'emakiFrameID',
}

/** The privileges that are decorations. To hide one the client puts on the usual decoration, but it doesn't put the other one on again. */
export const PRIVILEGES: Record<number, FrameType> = {
  [HIDE_TYPE.chatColor]: FrameType.ChatColor,
  [HIDE_TYPE.chatQipao]: FrameType.Chat,
  [HIDE_TYPE.danMuColor]: FrameType.Barrage,
}

const rowOfFrame = (id: unknown) => rowOf('frame', Number(id))
const usualFrame = (type: number | undefined) => rows('frame').find((row) => row.type === type && row.isDefault)?.id ?? 0
const framesOfLevel = (level: number) => rows('frame').filter(({ nobleLv, isExtra }) => nobleLv && nobleLv <= level && !isExtra)

function updateFrame(player: Player, id: number, updata: Body, game: Game): void {
  player.userInfo.frames[id] = updata
  game.push(player, 'msgUpdateFrame', { id, updata })
}

export function userInfo(kind: GuestKind, seconds: number): Body {
  const plain = { emakiFrameID: usualFrame(FrameType.paint), backgroundFrameID: usualFrame(FrameType.Flow) }
  if (!isSeasoned(kind)) return plain
  const owned = [...rows('frame').filter((row) => row.isDefault), ...framesOfLevel(3)]
  // Scrolls of the pass and of the seventh login gift.
  const scrolls = { 12002: { endTime: seconds + 12 * DAY_SECONDS, new: 1 }, 12003: { endTime: seconds + 29 * DAY_SECONDS } }
  const frames = { ...Object.fromEntries(owned.map(({ id }) => [id, { forever: 1 }])), ...scrolls }
  return { ...plain, frames, signature: '提一盏灯，等一个同路的人。', province: '萤谷' }
}

/** The new signature passes its review. */
export function newDay({ userInfo: { pendingSignature, signature } }: Player): Body {
  return { signature: pendingSignature || signature || '', pendingSignature: '' }
}

/** Decorations that have run out are taken off, and the player is told. */
export function endExpiredFrames(player: Player, game: Game): void {
  const { userInfo } = player
  const { frames } = userInfo
  for (const id of giveBack(player, 'frames', game)) updateFrame(player, id, frames[id], game)
  const list = Object.keys(frames)
    .map(Number)
    .filter((id) => !isOwned(frames[id], game))
  if (list.length === 0) return
  for (const id of list) {
    // The client keeps its record, and would go on marking it as new.
    if (frames[id].new) updateFrame(player, id, { ...frames[id], new: 0 }, game)
    takeAway(player, 'frames', id)
  }
  const worn = Object.entries(WORN_IN).filter(([, field = '']) => list.includes(userInfo[field]))
  updateUser(player, Object.fromEntries(worn.map(([type, field]) => [field, usualFrame(Number(type))])), game)
  game.push(player, 'msgFrameTimeOut', { list })
}

/** The best decoration of each kind that the player's VIP level brings, by the field in which it is worn. He gets those that he lacks. */
function nobleLook(player: Player, game: Game): Body {
  const worn: Body = {}
  for (const { id = 0, type = 0 } of framesOfLevel(player.userInfo.noble.level)) {
    if (!isOwned(player.userInfo.frames[id], game)) updateFrame(player, id, { forever: 1 }, game)
    worn[WORN_IN[type] ?? ''] = id
  }
  return worn
}

/** Puts on what his VIP level brings in place of the usual decoration. Another one that he has chosen stays. */
export function wearNobleFrame(player: Player, type: FrameType, game: Game): void {
  const field = WORN_IN[type] ?? ''
  const id = nobleLook(player, game)[field]
  if (id && player.userInfo[field] === usualFrame(type)) updateUser(player, { [field]: id }, game)
}

/** A new VIP level brings its decorations. He wears at once those that his list of privileges shows as switched on. */
export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'recharge') return
  const { noble, frames } = player.userInfo
  const gained = framesOfLevel(noble.level).filter(({ id = 0 }) => !isOwned(frames[id], game))
  for (const { id = 0 } of gained) updateFrame(player, id, { forever: 1, new: 1 }, game)
  for (const [switched, frame] of Object.entries(PRIVILEGES)) {
    const isHidden = noble.setUp & (1 << (Number(switched) - 1))
    if (!isHidden && gained.some((row) => row.type === frame)) wearNobleFrame(player, frame, game)
  }
}

export const WispwoldArea: Answers = {
  setFrame(player, { id = 0 }, game) {
    const row = rowOfFrame(id)
    const field = WORN_IN[row?.type ?? 0]
    if (!row || !field || !(row.isDefault || isOwned(player.userInfo.frames[id], game))) return refuse('尚未拥有该装饰')
    updateUser(player, { [field]: row.id }, game)
  },

  clearNew(player, { id, type }, game) {
    for (const [key, record] of Object.entries<Body>(player.userInfo.frames)) {
      if (record.new && (Number(key) === id || rowOfFrame(key)?.type === type)) updateFrame(player, Number(key), { ...record, new: 0 }, game)
    }
  },

  oneKeyLoad: (player, _request, game) => updateUser(player, nobleLook(player, game), game),
}
