/*
 * Carries the lines of the world chat and of a room's chat to the players, and lets residents
 * speak in between. A player's world line is cut down to the fields its kind may carry, measured,
 * passed through `objectionTo`, stamped by `worldLine` and pushed to the listeners whom no block
 * excludes. Residents' world lines go another way: `hearNextResident` pushes one to a single
 * player, at login and whenever the client asks for the winning streaks. The day's share count
 * lives in `userInfo`, and `newDay` supplies its zero.
 */
import { ChatContentType, GameModeID, RoleType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { MAX_CARD_LENGTH } from '#server/requests'
import { answerTeamCall } from '#server/residentRooms'
import { isTalkative, Resident } from '#server/residents'
import { pushLine } from '#server/social/missedLines'
import { friendCardOf, hasBlocked, isFollowing, othersOf, speakerOf } from '#server/social/ties'
import { gag, objectionTo } from '#server/speech'
import { rowOf } from '#server/tables'
import { NOTABLE_STREAK, streakOf } from '#server/tv/liveBattles'

/** What each kind of line may carry beside its words. Notices and win streaks are shown with their markup, so no player may send one. */
const FIELDS = new Map<number | undefined, readonly (keyof Request)[]>([
  [undefined, []],
  [ChatContentType.MSG, []],
  [
    ChatContentType.CONVENE,
    [
      'roomID',
      'mode',
      'battleType',
      'camp',
      'curNum',
      'totalNum',
      'activityID',
      'minStarID',
      'minStarIDType',
      'conveneShowType',
      'equipsValue',
      'roleID',
      'skinID',
    ],
  ],
  [
    ChatContentType.SHARE,
    [
      'shareType',
      'titleID',
      'titleLevel',
      'achID',
      'achLevel',
      'achNum',
      'roleID',
      'roleLevel',
      'skinID',
      'equipList',
      'equipInfoList',
      'equipsValue',
      'activityID',
      'actData',
    ],
  ],
])
const GREETERS = 3
/** Minutes. */
const MAX_OWN_GAG_MINUTES = 24 * 60

/**
 * The stamp is spread after the line, so the speaker's fields and the server's time win over
 * equally named ones that came with the line.
 */
function worldLine(speaker: Player, line: Body, game: Game): Body {
  return { ...line, ...speakerOf(speaker), createTime: game.seconds }
}

/** Only this player gets the line, so that the town is as talkative with two browsers as with one. He hears nobody whom he has blocked. */
function hearNextResident(player: Player, game: Game): void {
  if (player.kind === 'plain') return
  const speakers = game.residents.filter((resident) => isTalkative(resident, game) && !hasBlocked(player, resident))
  if (speakers.length === 0) return
  // The counter stays with the player and only grows, while the remainder picks the speaker, so
  // successive calls go round the list. With 4 speakers, `heard` = 5 picks index 1 and becomes 6.
  // The list is filtered anew at each call, so a change in it can shift the turn, but the index
  // stays in range.
  const resident = speakers[player.part('worldLines', () => ({ heard: 0 })).heard++ % speakers.length]
  game.push(player, 'msgWorldChat', worldLine(resident, { content: resident.nextLine(), type: WORLD_CHAT_TYPE.all }, game))
}

/** The friends on a streak in the free mode, which is the one whose grade the list shows. */
function streaksFor(player: Player, game: Game): Body[] {
  return othersOf(player, game).flatMap((friend) => {
    const cntStreak = streakOf(friend, GameModeID.free, game)
    // `flatMap` drops the empty array, so a friend below the threshold, or one whom the player
    // doesn't follow, leaves no gap in the list.
    if (cntStreak < NOTABLE_STREAK || !isFollowing(player, friend)) return []
    const { humanStar = 0, ghostStar = 0, humanWinningStreak = 0, ghostWinningStreak = 0 } = friend.userInfo.modeData[GameModeID.free]
    // A resident's wins are nowhere counted.
    const [human, ghost] = friend instanceof Resident ? [humanStar, ghostStar] : [humanWinningStreak, ghostWinningStreak]
    // A tie goes to the human side: 3 against 3 gives HUMAN, and only 3 against 4 gives GHOST.
    const camp = ghost > human ? RoleType.GHOST : RoleType.HUMAN
    return { ...friendCardOf(friend, player, game), humanStar, ghostStar, camp, cntStreak }
  })
}

export function newDay(): Body {
  return { shareTimes: 0 }
}

export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'login') return
  for (let i = 0; i < GREETERS; i++) hearNextResident(player, game)
}

export const WispwoldArea: Answers = {
  friendWinningStreak(player, _request, game) {
    hearNextResident(player, game)
    return { code: 0, list: streaksFor(player, game) }
  },

  /** The client's own answer to a player who repeats himself. It never shortens a gag. */
  gagUser(player, { min = 0, gagReason = '' }, game) {
    // The range is written as a negated test so that NaN, for which both comparisons are false, is
    // refused together with 0, negative values and more than 1440 minutes.
    if (!(min > 0 && min <= MAX_OWN_GAG_MINUTES)) return refuse('参数错误')
    const { gagEndTime } = player.userInfo
    const end = game.seconds + Math.round(min * 60)
    // At second 1000, `min` = 0.5 gives an end of 1030: a gag that lasts until 1200 stays, one
    // that ended at 900 is replaced. A negative `gagEndTime` is left alone, too.
    return gagEndTime >= 0 && gagEndTime < end ? gag(player, end, gagReason.slice(0, 100), game) : undefined
  },

  worldChat(player, request, game) {
    // A request without `chatType` finds the entry under undefined and counts as plain words. A
    // kind that the map lacks is refused.
    const fields = FIELDS.get(request.chatType)
    if (!fields) return refuse('没有这种消息')
    // Only listed fields are copied, so whatever else the request holds doesn't reach the
    // listeners. Those it lacks become undefined, which `JSON.stringify` leaves out of the
    // measured length.
    const line: Body = Object.fromEntries((['content', 'chatType', 'type', ...fields] as const).map((field) => [field, request[field]]))
    if (JSON.stringify(line).length > MAX_CARD_LENGTH) return refuse('发言内容过长')
    const objection = objectionTo(player, line.content, game)
    if (objection) return objection
    if (line.chatType === ChatContentType.SHARE) {
      // Counted only after the length and the words have passed, so a refused line doesn't use up
      // a share.
      const shareTimes = (player.userInfo.shareTimes ?? 0) + 1
      // With a limit of 3, the third share passes, as 3 > 3 is false, and the fourth is refused.
      if (shareTimes > Number(rowOf('comm', 'shareTimes')?.num)) return refuse('今天的分享次数已用完')
      updateUser(player, { shareTimes }, game)
    }
    const said = worldLine(player, line, game)
    const isCall = line.chatType === ChatContentType.CONVENE
    // By a call, somebody whom the player has blocked could come into his room.
    const isMeant = (listener: Player) => !hasBlocked(listener, player) && !(isCall && hasBlocked(player, listener))
    for (const listener of game.players) if (isMeant(listener)) pushLine(listener, 'msgWorldChat', said, game)
    return isCall ? answerTeamCall(player, game) : undefined
  },

  roomChat(player, { content = '' }, game) {
    const room = game.rooms.of(player)
    if (!room) return refuse('你不在房间中')
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    const members = [...room.members.keys()]
    const say = (speaker: Player, words: string) => {
      const line = { ...speakerOf(speaker), content: words, createTime: game.seconds }
      for (const hearer of members) if (!hasBlocked(hearer, speaker)) pushLine(hearer, 'msgRoomChat', line, game)
    }
    say(player, content)
    // The first match in the order of the members answers, so a player's line brings at most one
    // reply. The reply goes to the whole room through `say`, which again passes over those who
    // have blocked its speaker.
    const resident = members.filter((member) => !hasBlocked(player, member)).find((member) => isTalkative(member, game))
    return resident && say(resident, resident.nextLine())
  },
}
