/** Requests of a room's members: readiness, seats, robots, the map and the commentator's place. */

import { RoomState } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Answer, Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { IN_MATCH } from '#server/Room'
import type { Request } from '#server/requests'
import { pushLine } from '#server/social/missedLines'
import { rows } from '#server/tables'

/**
 * Each handler here is written for somebody already known to be in a room. The functions made by
 * only wrap it with conditions, and inRoom on the outside finds the room and turns the whole into
 * an Answer for the table at the end. A request passes these layers from the outside in, and the
 * first that fails refuses before anything has changed. Handlers act through the shared Room,
 * whose applicants link apply to agree.
 */
type RoomAnswer = (room: Room, player: Player, request: Request, game: Game) => ReturnType<Answer>

export const NO_ROOM = '你不在房间中'
const BAN_SECONDS = 300
const ROBOT_LEVELS: readonly number[] = [1, 2, 3, 4]
const ANY_MAP = 0

/** The matching server only knows players who are in a room. */
export function inRoom(answer: RoomAnswer): Answer {
  // The room is looked up anew with each request and handed down, so all conditions and the
  // handler judge the same one.
  return (player, request, game) => {
    const room = game.rooms.of(player)
    return room ? answer(room, player, request, game) : refuse(NO_ROOM)
  }
}

/**
 * Makes a wrapper from a condition and its refusal. The result is again a RoomAnswer, so wrappers
 * nest, and their order decides the message: with byOwner(atRest(kick)), a guest who tries to kick
 * during a match reads that he isn't the owner, not IN_MATCH.
 */
function only(holds: (room: Room, player: Player, game: Game) => boolean, otherwise: string) {
  return (answer: RoomAnswer): RoomAnswer =>
    (room, player, request, game) =>
      holds(room, player, game) ? answer(room, player, request, game) : refuse(otherwise)
}

export const seated = only((room, player) => room.placeOf(player) === 'Game', '你不在游戏座位上')
/** A match takes the members as they were when it was asked for. */
export const atRest = only((room, _player, game) => !game.matchmaker.isWaiting(room) && !room.info.roomStartGameTime, IN_MATCH)
/** Also allowed while others of the room play. */
export const outOfMatch = only((_room, player, game) => !game.matchmaker.isSeeking(player) && !game.battles.has(player), IN_MATCH)
const byOwner = only((room, player) => room.owner === player, '你不是房主')
const custom = only((room) => room.isCustom, '只有自定义房间可以这样做')

/** Also allowed while the others play, for a member who has joined them meanwhile. */
const setStatus = (status: RoomState) => inRoom(seated((room, player) => room.setStatus(player, status)))

/**
 * The seat decides the camp, so a role in use for that camp must exist before the move. Both
 * checks come first, and a refused player keeps his old place.
 */
const takeSeat: RoomAnswer = (room, player, { seatPos = 0 }, { matchmaker }) => {
  if (!room.freePositions.includes(seatPos)) return refuse('这个座位已经有人了')
  if (!player.userInfo.useRole[room.campAt(seatPos)]) return refuse('你还没有这个阵营的角色')
  room.move(player, 'Game', seatPos)
  // outOfMatch looks only at the player, so he may sit down while the room itself is waiting for a
  // match. That is why the search is dealt with here, after the move.
  matchmaker.showSearchOf(player)
}

/**
 * Serves both addAI and changeAILevel: what sits at the position decides. An empty one gets a new
 * robot, a robot gets the new level, and a player's seat is refused. Without aiLevel the default 0
 * applies, which isn't among the levels, so the request is refused too.
 */
const setRobot: RoomAnswer = (room, _player, { pos: place, aiLevel = 0 }) => {
  const pos = Number(place)
  if (!room.positions.includes(pos) || !ROBOT_LEVELS.includes(aiLevel)) return refuse('参数错误')
  const sitting = room.seatedAt(pos)
  if (!sitting) {
    room.addRobot(pos, aiLevel)
    return
  }
  if (!room.robots.has(sitting)) return refuse('这个座位已经有人了')
  sitting.aiLevel = aiLevel
  room.broadcast('msgUpdateRoomUserData', { userID: sitting.userID, aiLevel })
}

/** The one who had the place joins the audience, full or not. */
function makeCommentator(room: Room, player: Player): void {
  // The place is cleared before the player moves in, so that two never hold it.
  for (const other of room.members.keys()) if (room.placeOf(other) === 'Commentator') room.move(other, 'Audience')
  room.move(player, 'Commentator')
  // His wish is fulfilled. If the application stayed, the owner would still see it in the list and
  // could agree to it again.
  room.cancelApplications([player])
}

/**
 * Robots are looked for first, because they leave by removeRobot and can't be banned. Only a real
 * member goes through the steps below.
 */
const kick: RoomAnswer = (room, player, { userID, isBlackList }, game) => {
  const robot = [...room.robots].find((one) => one.userID === userID)
  if (robot) {
    room.removeRobot(robot)
    return
  }
  const member = game.findPlayer(userID)
  // findPlayer isn't limited to this room, so membership has to be checked here. The owner can't
  // throw himself out.
  if (!member || member === player || !room.members.has(member)) return refuse('该玩家不在房间中')
  // The value is the time at which the ban ends: at second 1000 it is 1300.
  if (isBlackList) room.bans.set(member, game.seconds + BAN_SECONDS)
  game.rooms.leave(member)
  // Sent to him directly, since he is no longer a member of the room by now.
  game.push(member, 'leaveRoom', { userID: member.userID })
  // Also for whoever has just lost his connection: he comes back into the lobby.
  pushLine(member, 'tipConfirm', { type: TypeDefine.TIP_CONFIRM_TYPE_BLACK, content: '你被房主请出了房间' }, game)
}

const toAudience: RoomAnswer = (room, player) => {
  if (room.placeOf(player) === 'Audience') return refuse('你已在旁观席')
  if (!room.hasRoomToWatch) return refuse('旁观席人数已满，无法进入')
  room.move(player, 'Audience')
}

/**
 * ANY_MAP passes without a row in the map table; every other id needs one.
 */
const selectMap: RoomAnswer = (room, _player, { mapID }) => {
  if (mapID !== ANY_MAP && !rows('map').some(({ mapId }) => mapId === mapID)) return refuse('没有这张地图')
  room.change({ mapID })
}

/**
 * The owner takes the place at once, as he would only have to agree with himself. Others wait
 * among the applicants until agree finds them.
 */
const apply: RoomAnswer = (room, player) => {
  if (room.placeOf(player) === 'Commentator') return refuse('你已在解说席位')
  return room.owner === player ? makeCommentator(room, player) : room.apply(player)
}

/**
 * Searches the applicants only, so an application that has been withdrawn or ignored meanwhile
 * can't be granted.
 */
const agree: RoomAnswer = (room, _player, { agreeUserID }) => {
  const applicant = [...room.applicants].find(({ userID }) => userID === agreeUserID)
  if (!applicant) return refuse('该申请已失效')
  makeCommentator(room, applicant)
}

/**
 * Whatever would change the line-up or the map under a running match is held back by atRest.
 * Changing one's own seat needs only outOfMatch, and readiness only a seat. Reading or clearing
 * the applications asks for nothing but ownership, so the owner can do it during a match.
 */
export const roomAnswers: Answers = {
  TeamRoomPrepare: setStatus(RoomState.ready),
  TeamRoomCancelPrepare: setStatus(RoomState.noReady),
  TeamRoomKick: inRoom(byOwner(atRest(kick))),

  roomEntereSeatsByPos: inRoom(custom(outOfMatch(takeSeat))),
  audienceEnterGameSeat: inRoom(custom(outOfMatch(takeSeat))),
  roomEnterAudienceSeats: inRoom(custom(outOfMatch(toAudience))),
  addAI: inRoom(custom(byOwner(atRest(setRobot)))),
  changeAILevel: inRoom(custom(byOwner(atRest(setRobot)))),
  selectMapID: inRoom(custom(byOwner(atRest(selectMap)))),

  applyCommentator: inRoom(custom(atRest(apply))),
  agreeCommentator: inRoom(byOwner(atRest(agree))),
  getCommentatorsApplyList: inRoom(byOwner((room) => ({ code: 0, data: Object.fromEntries([...room.applicants].map((one) => [one.userID, cardOf(one)])) }))),
  ignoreCommentator: inRoom(
    byOwner((room, _player, { applyUserID }) => room.cancelApplications([...room.applicants].filter(({ userID }) => userID === applyUserID))),
  ),
  cleanCommentatorsApplyList: inRoom(byOwner((room) => room.cancelApplications([...room.applicants]))),
}
