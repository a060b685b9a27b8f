import { EXIT_TEAM_ROOM_ERROR_TYPE, MicroStatus, RoleType, RoomPauseStatus } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { leaveBattle } from '#server/battles'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { rows } from '#server/tables'

/** `errorType`s after which the client drops the invitation. */
const GONE = 3
const FULL = 4
/** The code after which the client closes its room screen too. */
const CANCEL_WITHOUT_ROOM = 2
const NO_ROOM = '你不在房间中'

function objectionToJoining(room: Room | undefined): Reply | undefined {
  if (!room) return { ...refuse('房间已解散'), errorType: GONE }
  return room.isFull ? { ...refuse('房间已满'), errorType: FULL } : undefined
}

export const WispwoldArea: Answers = {
  updatePingList() {},
  triggerNewPlayerAIInvite() {},

  createTeamRoom(player, { extra }, game) {
    const isCamp = extra?.camp === RoleType.HUMAN || extra?.camp === RoleType.GHOST
    if (!isCamp || !rows('mode').some((mode) => mode.id === extra.mode)) return refuse('没有这种房间')
    return game.rooms.create(player, extra)
  },

  canJoinRoom: (_player, { roomID }, game) => objectionToJoining(game.rooms.find(roomID)),

  enterTeamRoom(player, { roomID, extra }, game) {
    const room = game.rooms.find(roomID)
    if (room?.members.has(player)) return refuse('你已在该房间中')
    return objectionToJoining(room) ?? game.rooms.enter(player, room!, extra ?? {})
  },

  exitTeamRoom(player, _request, game) {
    if (game.battles.has(player)) return leaveBattle(player, game)
    if (!game.rooms.of(player)) return { ...refuse(NO_ROOM), exitErrorType: EXIT_TEAM_ROOM_ERROR_TYPE.NOT_ROOM_ID }
    game.rooms.leave(player)
    return game.push(player, 'leaveRoom', { userID: player.userID })
  },
}

/** The matching server only knows players who are in a room. */
function inRoom(answer: (room: Room, player: Player, request: Body, game: Game) => ReturnType<Answer>): Answer {
  return (player, request, game) => {
    const room = game.rooms.of(player)
    return room ? answer(room, player, request, game) : refuse(NO_ROOM)
  }
}

function setPause(pauseStatus: RoomPauseStatus): Answer {
  return inRoom((room, player) => {
    room.update(player, { pauseStatus })
    room.tell('msgUpdateRoomUserData', { userID: player.userID, pauseStatus })
  })
}

export const WispwoldMatching: Answers = {
  getTeamRoomInfo: inRoom((room) => ({ code: 0, roomInfo: room.info })),
  pauseRoom: setPause(RoomPauseStatus.pause),
  backRoom: setPause(RoomPauseStatus.inRoom),
  TeamRoomMatch: inRoom((room, player, _request, { matchmaker }) => matchmaker.enter(room, player)),
  TeamRoomCancelMatch(player, _request, { rooms, matchmaker }) {
    const room = rooms.of(player)
    return room ? matchmaker.cancel(room, player) : refuse(NO_ROOM, CANCEL_WITHOUT_ROOM)
  },

  changeVoiceStatus: inRoom((room, player, { voiceType, status }) => {
    if (!['microphone', 'loudspeaker'].includes(voiceType) || typeof status !== 'number' || !MicroStatus[status]) return refuse('没有这种语音状态')
    room.update(player, { [`${voiceType}Status`]: status })
    return room.tell('MSG_VOICE_STATUS_CHANGE', { userID: player.userID, voiceType, status })
  }),
}
