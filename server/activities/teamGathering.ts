/** The rooms in which residents wait for company. */
import { ActivityId } from '#common/define/Enums'
import { refuse } from '#server/answers'
import { cardOf } from '#server/cards'
import { objectionToJoining } from '#server/handlers/matchHandler'
import type { ActivityRules, PlayerActivity } from '#server/PlayerActivity'
import type { Room } from '#server/Room'
import { IN_MATCH } from '#server/Room'
import { idleCompanyOf, USUAL_ROOM } from '#server/residentRooms'
import { isBlockBetween } from '#server/social/ties'

/**
 * Their number is also the number of rooms that `openRooms` aims at.
 */
const SLOGANS = ['新手老手都欢迎，人齐就开', '会救人的来，不骂队友', '慢慢玩，先把地图认熟']

/** Idle residents open rooms until there is one for each slogan. The player finds neither his own room nor one with anybody from whom a block keeps him apart. */
function openRooms({ player, game }: PlayerActivity): Room[] {
  // A set, because several residents may sit in the same room. Those without a room add nothing.
  const rooms = new Set(game.residents.flatMap((resident) => game.rooms.of(resident) ?? []))
  const isWelcome = ({ members }: Room) => !members.has(player) && ![...members.keys()].some((member) => isBlockBetween(player, member))
  const open = [...rooms].filter((room) => !room.isFull && !room.isCustom && !game.matchmaker.isWaiting(room) && isWelcome(room))
  // With one open room, up to two more residents become hosts. With four, the difference is -1,
  // and without the maximum `slice` would return all but the last of them.
  const hosts = idleCompanyOf(player, game).slice(0, Math.max(0, SLOGANS.length - open.length))
  // In the order of their IDs, so `quickJionTeam` tries the lowest first.
  return [...open, ...hosts.map((resident) => game.rooms.create(resident, USUAL_ROOM))].sort((a, b) => a.roomID - b.roomID)
}

export default {
  id: ActivityId.Companions,
  opers: {
    // The slogan follows from the room's ID, so a room keeps it from one request to the next: room
    // 7 has the second one.
    getBronzeTeamList(activity) {
      const roomList = openRooms(activity).map(({ roomID, members, owner }) => ({
        roomID,
        slogan: SLOGANS[roomID % SLOGANS.length],
        users: [...members.keys()].map((member) => ({ ...cardOf(member), isOwner: member === owner })),
      }))
      return { code: 0, data: { roomList } }
    },
    quickJionTeam(activity) {
      const { player, game } = activity
      // Asked before `openRooms`, which may create rooms, so a refused player leaves none behind.
      if (game.matchmaker.isSeeking(player)) return refuse(IN_MATCH)
      const room = openRooms(activity).find((one) => !game.rooms.isBanned(player, one))
      if (!room) return refuse('当前没有可加入的房间')
      const objection = objectionToJoining(player, room, game)
      if (objection) return objection
      game.rooms.enter(player, room, USUAL_ROOM)
    },
  },
} satisfies ActivityRules
