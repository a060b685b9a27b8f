import { USER_STATUS } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { cardOf } from '#server/cards'
import type { Hears } from '#server/events'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { objectionTo } from '#server/speech'

/** Private lines that came while the player was away, by sender. */
function unreadOf(player: Player): Record<string, { content: string; createTime: number }[]> {
  return player.part('unread', () => ({}))
}

/** A resident has left a line for each new guest. */
export const hears: Hears = (player, { type }, game) => {
  if (type !== 'login' || player.kind === 'plain') return
  const [resident] = game.residents
  player.part('greeted', () => {
    unreadOf(player)[resident.userID] = [{ content: resident.nextLine(), createTime: game.seconds }]
    return true
  })
}

export const friend: Answers = {
  addFollow(player, { fuserID }, game) {
    const other = game.findPlayer(fuserID)
    if (!other || other === player) return refuse('该玩家不存在')
    const follows = player.part<string[]>('follows', () => [])
    if (!follows.includes(other.userID)) follows.push(other.userID)
    return { code: 0, user: { ...cardOf(other), status: game.statusOf(other), createTime: game.seconds } }
  },

  chat(player, { recvId, content }, game) {
    const other = game.findPlayer(recvId)
    if (!other || other === player) return refuse('该玩家不存在')
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    const line = { content, createTime: game.seconds }
    const message = { ...cardOf(player), ...line, sendId: player.userID, recvId: other.userID }
    if (game.isOnline(other)) game.push(other, 'FRIEND_NEW_CHAT', message)
    else if (!(other instanceof Resident)) unreadOf(other)[player.userID] = [...(unreadOf(other)[player.userID] ?? []), line]
    game.push(player, 'FRIEND_NEW_CHAT', message)
    if (!(other instanceof Resident) || other.status === USER_STATUS.Offline) return undefined
    const answer = { content: other.nextLine(), createTime: game.seconds, sendId: other.userID, recvId: player.userID }
    return game.push(player, 'FRIEND_NEW_CHAT', { ...cardOf(other), ...answer })
  },

  getUnreadMsgNum: (player) => ({ code: 0, list: Object.entries(unreadOf(player)).map(([sendId, lines]) => ({ sendId, num: lines.length })) }),

  /** Each line is handed out once. */
  getUnreadMsgList(player, { sendId }, game) {
    const sender = game.findPlayer(sendId)
    if (!sender) return refuse('该玩家不存在')
    const list = unreadOf(player)[sender.userID] ?? []
    delete unreadOf(player)[sender.userID]
    return { code: 0, sender: cardOf(sender), list }
  },
}
