import { EXIT_TEAM_ROOM_ERROR_TYPE, MicroStatus, RoleType, RoomPauseStatus } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { rows } from '#server/tables'

/** `errorType`s after which the client drops the invitation. */
const GONE = 3
const FULL = 4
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
    if (!game.rooms.of(player)) return { ...refuse(NO_ROOM), exitErrorType: EXIT_TEAM_ROOM_ERROR_TYPE.NOT_ROOM_ID }
    game.rooms.leave(player)
    return game.push(player, 'leaveRoom', { userID: player.userID })
  },
}

/** The matching server only knows players who are in a room. */
function inRoom(answer: (room: Room, player: Player, request: Body) => ReturnType<Answer>): Answer {
  return (player, request, game) => {
    const room = game.rooms.of(player)
    return room ? answer(room, player, request) : refuse(NO_ROOM)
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
  /** This server plays no battles of its own. */
  TeamRoomMatch: inRoom(() => refuse('暂时没有可以加入的对局')),

  changeVoiceStatus: inRoom((room, player, { voiceType, status }) => {
    if (!['microphone', 'loudspeaker'].includes(voiceType) || typeof status !== 'number' || !MicroStatus[status]) return refuse('没有这种语音状态')
    room.update(player, { [`${voiceType}Status`]: status })
    return room.tell('MSG_VOICE_STATUS_CHANGE', { userID: player.userID, voiceType, status })
  }),
}
