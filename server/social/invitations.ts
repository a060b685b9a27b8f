/** Invitations into team rooms. */
import { FRIENDINDEX, USER_STATUS } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { seatResident } from '#server/residentRooms'
import { Resident } from '#server/residents'
import { pushLine } from '#server/social/missedLines'
import { areFriends, forbids, friendCardOf, hasBlocked } from '#server/social/ties'

/**
 * A status without an entry gives undefined in `objectionToInviting`, so a player who is only
 * sitting in some room can still be invited.
 */
const BUSY: Partial<Record<USER_STATUS, string>> = {
  [USER_STATUS.Offline]: '对方不在线',
  [USER_STATUS.OnlineBattle]: '对方正在比赛中',
}

/** Uses only the server's own data, so that nobody can invite in another player's name or into another player's room. */
export function pushInvitation(sender: Player, receiver: Player, room: Room, game: Game): void {
  const { userName, sex, avatar, headFrameID, noble, displayType, humanStar, ghostStar } = friendCardOf(sender, receiver, game)
  const { roomID, mode, camp, clientData } = room.info as Body
  const look = { userName, sex, avatar, headFrameID, noble, displayType, humanStar, ghostStar }
  const ids = { sendId: sender.userID, recvId: receiver.userID, roomID, activityID: clientData?.activityID }
  const invitation = { ...look, ...ids, mode, camp, createTime: game.seconds }
  // For a friend whose line is dead, which takes some seconds to be noticed.
  pushLine(receiver, 'MSG_INVITE', invitation, game, () => room.members.has(sender) && !room.members.has(receiver) && !room.isFull)
}

export function objectionToInviting(player: Player, other: Player, game: Game): Reply | undefined {
  // The first objection that applies gives the message, so a player who is offline and has also
  // blocked the sender reads as offline.
  const busy = BUSY[game.statusOf(other)]
  if (busy) return refuse(busy)
  const room = game.rooms.of(player)
  if (room?.members.has(other)) return refuse('对方已在房间中')
  if (room && game.rooms.isBanned(other, room)) return refuse('对方刚被请出房间，暂时无法邀请')
  // A block holds even between friends, while FORBIDINVITE only keeps out those who aren't friends
  // of `other`.
  const isUnwanted = hasBlocked(other, player) || (forbids(other, FRIENDINDEX.FORBIDINVITE) && !areFriends(player, other))
  return isUnwanted ? refuse('对方不接受你的邀请') : undefined
}

export const invite: Answer = (player, { recvId }, game) => {
  const other = game.findPlayer(recvId)
  const room = game.rooms.of(player)
  // Inviting oneself gets the same refusal as an id that belongs to nobody.
  if (!other || other === player) return refuse('该玩家不存在')
  if (!room) return refuse('你不在房间中')
  if (room.isFull) return refuse('房间已满')
  const objection = objectionToInviting(player, other, game)
  if (objection) return objection
  // A resident takes his seat at once instead of getting an invitation, since `pushLine` would
  // return for him without sending anything. If `seatResident` finds no seat for him, the sender
  // is refused and nothing is counted.
  if (!(other instanceof Resident)) pushInvitation(player, other, room, game)
  else if (!seatResident(other, room, game)) return refuse('对方暂时无法加入')
  // Comes last, so that refused invitations don't count as progress.
  game.emit(player, { type: 'inviteFriend', count: 1 })
}
