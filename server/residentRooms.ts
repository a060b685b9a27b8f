/** The residents' part in rooms. */
import { ChatContentType, DISPLAY_TYPE, GameModeID, RoleType, USER_STATUS, WORLD_CHAT_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { cardOf } from '#server/cards'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import { visitsOf } from '#server/guestKinds'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import type { Resident } from '#server/residents'
import { isTalkative } from '#server/residents'
import { hasBlocked } from '#server/social/ties'

const isIdle = (resident: Resident, game: Game) => game.statusOf(resident) === USER_STATUS.OnlineFree

/** Those who can come into a room. */
export function idleResidents(game: Game): Resident[] {
  return game.residents.filter((resident) => isIdle(resident, game))
}

/** Those of them who may come to this player unasked. */
export function idleCompanyOf(player: Player, game: Game): Resident[] {
  return idleResidents(game).filter((resident) => !hasBlocked(player, resident))
}

/** For invitations and team calls. false: the resident is elsewhere, or there is no place for it. */
export function seatResident(resident: Resident, room: Room, game: Game): boolean {
  const comes = isIdle(resident, game) && !room.isFull && !game.matchmaker.isWaiting(room) && !game.rooms.isBanned(resident, room)
  if (comes) game.rooms.enter(resident, room, {})
  return comes
}

/** One resident joins the room for each team call. */
export function answerTeamCall(player: Player, game: Game): void {
  const room = game.rooms.of(player)
  if (room) idleCompanyOf(player, game).some((resident) => seatResident(resident, room, game))
}

/** A resident joins every custom room as a spectator, and applies to comment. */
export function visitCustomRoom(room: Room, game: Game): void {
  const resident = idleCompanyOf(room.owner, game).at(-1)
  if (!resident) return
  room.enter(resident, {}, 'Audience')
  room.apply(resident)
}

/** The number of computer players that the lines are written for, and their level. */
const [CHATTERS, EASY] = [2, 1]
/** The room that a resident opens. */
export const USUAL_ROOM = { camp: RoleType.HUMAN, mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }

/** The rooms without a real player. */
function roomsOfResidents(game: Game): Room[] {
  return game.residents.flatMap((resident) => game.rooms.of(resident) ?? []).filter(({ members }) => members.size === 1)
}

/** A resident and two computer players wait for somebody who has played his first two matches. */
export function roomForNewcomer(player: Player, game: Game): Room | undefined {
  const waiting = roomsOfResidents(game).find(({ isForNewcomer, owner }) => isForNewcomer && !hasBlocked(player, owner))
  const idle = idleCompanyOf(player, game).at(-1)
  if (waiting || !idle) return waiting
  const room = game.rooms.create(idle, USUAL_ROOM)
  room.isForNewcomer = true
  for (const pos of room.freePositions.slice(0, CHATTERS)) room.addRobot(pos, EASY)
  return room
}

/** A room in which a resident waits alone who may speak to the player, unless all are busy. */
function waitingRoom(player: Player, game: Game): Room | undefined {
  // Whoever has waited in vain goes home at midnight.
  for (const { owner, createTime } of roomsOfResidents(game)) if (createTime < midnightBefore(game.seconds)) game.rooms.leave(owner)
  const waiting = roomsOfResidents(game).find(({ isForNewcomer, owner }) => !isForNewcomer && isTalkative(owner, game) && !hasBlocked(player, owner))
  const talkative = idleCompanyOf(player, game).filter((resident) => isTalkative(resident, game))
  // Another one on each day.
  const idle = talkative.at(-1 - ((visitsOf(player).days - 1) % talkative.length))
  if (waiting || !idle) return waiting
  return game.rooms.create(idle, USUAL_ROOM)
}

/** A resident who waits has called for a team. */
export function leaveTeamCall(player: Player, game: Game): Room | undefined {
  const room = waitingRoom(player, game)
  if (!room) return undefined
  const { roomID, owner, positions } = room
  const call: Body = {
    ...USUAL_ROOM,
    ...owner.userInfo.useRole[USUAL_ROOM.camp],
    roomID,
    curNum: 1,
    totalNum: positions.length,
    minStarID: 1,
    minStarIDType: DISPLAY_TYPE.free,
  }
  const line = { content: '新手老手都欢迎，人齐就开', chatType: ChatContentType.CONVENE, type: WORLD_CHAT_TYPE.all, createTime: game.seconds }
  game.push(player, 'msgWorldChat', { ...call, ...line, ...cardOf(owner), modeData: owner.userInfo.modeData })
  return room
}
