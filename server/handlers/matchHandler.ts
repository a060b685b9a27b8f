/*
 * Takes players into rooms, through the choices they make there, and on into matches.
 * `WispwoldArea` creates, enters and leaves rooms and delivers invitations, while
 * `WispwoldMatching` serves those who sit in a room: pausing, voice, starting and cancelling a
 * search. Rooms, the matchmaker and battles live in `game` and are shared by both, so most
 * requests first ask there whether the player is free to act. The objections return a refusal, or
 * undefined if nothing stands in the way.
 */
import { EXIT_TEAM_ROOM_ERROR_TYPE, ItemSubType, JOIN_ROOM_ERROR, RoleType, RoomPauseStatus, USER_STATUS } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Reply } from '#net/reply'
import type { Answer, Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { leaveBattle } from '#server/battles'
import { findItem, updateUser } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import { refuseBanned } from '#server/notices'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { IN_MATCH } from '#server/Room'
import type { Request } from '#server/requests'
import { leaveTeamCall, roomForNewcomer, visitCustomRoom } from '#server/residentRooms'
import { atRest, inRoom, NO_ROOM, outOfMatch, roomAnswers, seated } from '#server/roomAnswers'
import { objectionToInviting, pushInvitation } from '#server/social/invitations'
import { rowOf, rows } from '#server/tables'
import { useRole, wearSkin } from '#server/usedRoles'

/** The code after which the client closes its room screen too. */
const CANCEL_WITHOUT_ROOM = 2

const UNRANKED: unknown[] = [TypeDefine.BATTLE_TYPE_TRY_TO_PLAY, TypeDefine.BATTLE_TYPE_ATGUIDE]

/** Trials and a beginner's first matches aren't ranked, whatever mode their rooms name. */
function objectionToMode({ userInfo }: Player, { mode, battleType, clientData }: Request): Reply | undefined {
  // A mode without a row or without an `openCondition` is open to everyone.
  const { name, openCondition } = rowOf('mode', mode) ?? {}
  if (!openCondition || clientData?.matchUserId || UNRANKED.includes(battleType)) return undefined
  const { humanStar = 0, ghostStar = 0 } = userInfo.modeData[openCondition.conditionMode] ?? {}
  // The better of the two camps counts: with 2 human and 5 ghost stars, a limit of 5 is met. A
  // mode he has no data for counts as 0 stars.
  return Math.max(humanStar, ghostStar) < openCondition.limitStar ? refuse(`未开启${name}模式`) : undefined
}

/** A room's mode, which he may still have to unlock, is only asked about when he joins. */
export function objectionToJoining(player: Player, room: Room | undefined, game: Game): Reply | undefined {
  // This check comes first because the others read the room, and `enterTeamRoom` relies on it when
  // it goes on with `room!`.
  if (!room) return { ...refuse('房间已解散'), errorType: JOIN_ROOM_ERROR.GONE }
  if (game.rooms.isBanned(player, room)) return refuse('你被请出了该房间，暂时无法进入')
  if (room.isFull) return { ...refuse('房间已满'), errorType: JOIN_ROOM_ERROR.FULL }
  const { scoreLimitMatch = 0 } = rows('credit')[0]
  // Custom rooms ask for no credit score.
  return !room.isCustom && player.userInfo.creditScore < scoreLimitMatch ? refuse(`你的信誉分<${scoreLimitMatch}分，无法组队`) : undefined
}

/**
 * The role must be of the camp in which he is seated. `useRole` is reached only after that, so a
 * choice can't move him to the other side.
 */
const selectForSeat: Answer = inRoom(
  seated(
    atRest((room, player, request, game) => {
      const camp = rowOf('role', request.roleID)?.type
      if (!camp || camp !== room.members.get(player)?.camp) return refuse('该角色不属于你的阵营')
      return useRole(player, request, game)
    }),
  ),
)

export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'login' || player.kind === 'plain') return
  // Runs for beginners too, before it is known whether an invitation follows.
  const room = leaveTeamCall(player, game)
  // Beginners can't follow an invitation yet.
  if (room && isSeasoned(player.kind) && !objectionToInviting(room.owner, player, game)) pushInvitation(room.owner, player, room, game)
}

export const WispwoldArea: Answers = {
  updatePingList() {},

  triggerNewPlayerAIInvite(player, _request, game) {
    // Only a guest who is online and free is invited, so a repeated request does nothing while he
    // is busy.
    if (player.kind === 'plain' || game.statusOf(player) !== USER_STATUS.OnlineFree) return
    const room = roomForNewcomer(player, game)
    if (!room || objectionToInviting(room.owner, player, game)) return
    pushInvitation(room.owner, player, room, game)
    // Counted only once the invitation is out. The returns above leave the number as it was.
    updateUser(player, { newAIInviteTimes: player.userInfo.newAIInviteTimes + 1 }, game)
  },

  /** All has been said: the match begins, unless he has begun it himself. */
  newPlayerAIScenarioFinish(player, _request, game) {
    // Only the owner of a newcomer's room can start it this way, and only while it isn't waiting
    // already. In other cases the request passes without a reply.
    const room = game.rooms.of(player)
    if (room?.isForNewcomer && room.owner === player && !game.matchmaker.isWaiting(room)) return game.matchmaker.enter(room, player)
  },

  createTeamRoom(player, { extra = {} }, game) {
    const { camp, mode } = extra
    // Camp and mode come from the client, so both are checked before a room is built on them.
    if ((camp !== RoleType.HUMAN && camp !== RoleType.GHOST) || !mode || !rowOf('mode', mode)) return refuse('没有这种房间')
    if (game.matchmaker.isSeeking(player)) return refuse(IN_MATCH)
    const objection = objectionToMode(player, extra)
    if (objection) return objection
    const room = game.rooms.create(player, { ...extra, camp, mode })
    return room.isCustom && player.kind !== 'plain' ? visitCustomRoom(room, game) : undefined
  },

  /** The gym sends this too, for the skins of those who train. Its player may have stepped out of a room, where he plays another role. */
  selectRole(player, request, game) {
    const room = game.rooms.of(player)
    // Inside a room the seat's rules apply. Without a room, or after stepping out of it, the
    // request only changes what he wears.
    return (room && !room.hasSteppedOut(player) ? selectForSeat : wearSkin)(player, request, game)
  },

  selectItem: inRoom(
    seated(
      atRest((room, player, { itemList = [] }) => {
        // An empty list means that he carries nothing: `item` stays undefined, the check of the
        // kind is skipped, and `carry` gets undefined.
        const [wanted] = itemList
        const item = wanted && findItem(player, wanted.rid)
        // Humans carry `DaoJu`, the other camp `GuiJu`. An item that he doesn't hold is refused as
        // well, since it has no row with that kind.
        const carried = room.members.get(player)?.camp === RoleType.HUMAN ? ItemSubType.DaoJu : ItemSubType.GuiJu
        if (wanted && rowOf('item', item?.id)?.subType !== carried) return refuse('不能携带该物品')
        room.carry(player, item)
      }),
    ),
  ),

  canJoinRoom: (player, { roomID }, game) => objectionToJoining(player, game.rooms.find(roomID), game),

  enterTeamRoom(player, { roomID, extra = {} }, game) {
    const room = game.rooms.find(roomID)
    if (room?.members.has(player)) return refuse('你已在该房间中')
    if (game.matchmaker.isSeeking(player)) return refuse(IN_MATCH)
    // If the room is gone, the first objection is set and `??` stops there, so `room!.settings` is
    // never read from undefined.
    const objection = objectionToJoining(player, room, game) ?? objectionToMode(player, room!.settings)
    if (objection) return objection
    // He would come along into the match.
    const ban = game.matchmaker.isWaiting(room!) && refuseBanned([player], game)
    if (ban) return ban
    game.rooms.enter(player, room!, extra)
    if (room!.isForNewcomer) updateUser(player, { recNewAIInvite: 1 }, game)
  },

  exitTeamRoom(player, _request, game) {
    // The order matters here: someone in a battle leaves that and keeps out of the room's rules.
    // An overdue search is cancelled before `isSeeking` is asked, or he would be refused as still
    // searching.
    if (game.battles.has(player)) return leaveBattle(player, game)
    // Whoever has waited for too long may leave the room at once, without a cancel.
    if (game.matchmaker.isOverdue(player)) game.matchmaker.cancel(game.rooms.of(player)!, player)
    if (game.matchmaker.isSeeking(player)) return { ...refuse(IN_MATCH), exitErrorType: EXIT_TEAM_ROOM_ERROR_TYPE.GAMEING }
    if (!game.rooms.of(player)) return { ...refuse(NO_ROOM), exitErrorType: EXIT_TEAM_ROOM_ERROR_TYPE.NOT_ROOM_ID }
    game.rooms.leave(player)
    game.push(player, 'leaveRoom', { userID: player.userID })
  },
}

const setPause = (pauseStatus: RoomPauseStatus) => inRoom(outOfMatch((room, player) => room.setPause(player, pauseStatus)))

export const WispwoldMatching: Answers = {
  ...roomAnswers,
  getTeamRoomInfo: inRoom((room, player, _request, { matchmaker }) => {
    matchmaker.showSearchOf(player)
    return { code: 0, roomInfo: room.info }
  }),
  pauseRoom: setPause(RoomPauseStatus.pause),
  backRoom: setPause(RoomPauseStatus.inRoom),
  TeamRoomMatch: inRoom((room, player, _request, game) => {
    // Each member is checked, not just the one who asks, because the whole room enters the match
    // together.
    const refusal = refuseBanned([...room.members.keys()], game)
    if (refusal) return refusal
    return game.matchmaker.enter(room, player)
  }),
  TeamRoomCancelMatch(player, _request, { rooms, matchmaker }) {
    const room = rooms.of(player)
    // Not wrapped in `inRoom`, because a player without a room needs this code of his own in the
    // refusal.
    return room ? matchmaker.cancel(room, player) : refuse(NO_ROOM, CANCEL_WITHOUT_ROOM)
  },

  changeVoiceStatus: inRoom((room, player, { voiceType, status }) => {
    // Only undefined is refused; a status of 0 or false is a valid choice.
    if (!voiceType || status === undefined) return refuse('没有这种语音状态')
    // The field's name is built from the request: a `voiceType` of `x` writes `xStatus`.
    room.update(player, { [`${voiceType}Status`]: status })
    room.broadcast('MSG_VOICE_STATUS_CHANGE', { userID: player.userID, voiceType, status })
  }),
}
