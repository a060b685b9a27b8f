/*
 * Lists the players of running battles by channel and tells players about long winning streaks.
 * `audienceTV` takes the entries of `liveEntries`, drops the viewer himself and those outside the
 * channel, and sends one batch. `sendStreak` pushes a notable streak to a hearer who has
 * `propelling` switched on; it is used at login, after a finished battle and when the switch is
 * turned on.
 */
import { FRIENDINDEX, RoleType } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import { cardOf } from '#server/cards'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { forbids, isBlockBetween, isFollowing } from '#server/social/ties'
import { spectatorsOf } from '#server/tv/audience'
import { liveMatches, liveMatchOf, longestStreakOfResidents, NOTABLE_STREAK, streakOf, watchTimeOf } from '#server/tv/liveBattles'

const BATCH = 3

const CHANNELS = new Map<unknown, (entry: Body, viewer: Player, game: Game) => boolean>([
  ['hamburger', ({ winningStreakCnt }) => winningStreakCnt >= NOTABLE_STREAK],
  ['follow', ({ userID }, viewer, game) => isFollowing(viewer, game.findPlayer(userID)!)],
  ['human', ({ roleType }) => roleType === RoleType.HUMAN],
  ['ghost', ({ roleType }) => roleType === RoleType.GHOST],
])

/** The persons and residents of all running battles whom the viewer may see, the longest streak first. */
function liveEntries(viewer: Player, game: Game): Body[] {
  const entries = liveMatches(game).flatMap((match) =>
    match.seats.flatMap(({ userID, roleId, skinId, roleType }) => {
      const player = game.findPlayer(userID)
      // A seat counts only while this match is still its player's live one, so somebody who has
      // gone on to another battle isn't listed under the old one. The empty array makes `flatMap`
      // drop the seat.
      if (!player || liveMatchOf(userID, game) !== match || forbids(player, FRIENDINDEX.FORBITLOOKON) || isBlockBetween(viewer, player)) return []
      const battle = { roleID: roleId, skinID: skinId, roleType, mode: match.plan.mode, watchTime: watchTimeOf(match) }
      const audienceNum = spectatorsOf({ match, userID }, game).length
      return { ...cardOf(player), ...battle, modeData: player.userInfo.modeData, winningStreakCnt: streakOf(player, match.plan.mode, game), audienceNum }
    }),
  )
  return entries.sort((a, b) => b.winningStreakCnt - a.winningStreakCnt)
}

/** With "changeBatch" the next three entries, and after the last ones the first again. */
function batchOf(entries: Body[], viewer: Player, oper: unknown): Body[] {
  // The position is kept for the viewer and not for the channel, so another channel goes on from
  // the same place unless the client asks for `getNewUserList`.
  const batch = viewer.part('tvBatch', () => ({ first: 0 }))
  if (oper === 'changeBatch') batch.first += BATCH
  // With 7 entries the batches start at 0, 3 and 6, the last holding one entry; the next step to 9
  // is past the end and returns to 0. The same check covers a list that has become shorter.
  if (oper === 'getNewUserList' || batch.first >= entries.length) batch.first = 0
  return entries.slice(batch.first, batch.first + BATCH)
}

/** `streak`: missing while nobody plays. */
function sendStreak(hearer: Player, streak: Body | undefined, game: Game): void {
  const { userID, winningStreakCnt } = streak ?? {}
  // Without a streak the count is undefined, the comparison fails and nothing is sent.
  if (hearer.userInfo.propelling && winningStreakCnt >= NOTABLE_STREAK) game.push(hearer, 'msgPropellingHamburger', { userID, winningStreakCnt })
}

export const onEvent: EventHandler = (player, { type, mode }, game) => {
  if (type === 'login') sendStreak(player, longestStreakOfResidents(game), game)
  if (type !== 'finishCombat') return
  for (const other of game.players)
    if (other !== player && game.isOnline(other)) sendStreak(other, { userID: player.userID, winningStreakCnt: streakOf(player, mode, game) }, game)
}

export const WispwoldArea: Answers = {
  audienceTV(player, { oper, channel }, game) {
    const belongs = CHANNELS.get(channel)
    if (!belongs) return refuse('没有这个频道')
    const all = liveEntries(player, game).filter((entry) => entry.userID !== player.userID && belongs(entry, player, game))
    // The followed players are sent all at once, without touching the position of the batches.
    const entries = channel === 'follow' ? all : batchOf(all, player, oper)
    return { code: 0, retList: Object.fromEntries(entries.map((entry) => [entry.userID, entry])) }
  },

  /** When a player switches these pushes on, he gets the longest streak at once. */
  audienceTVpropelling(player, { propelling }, game) {
    // Stored before `sendStreak`, which reads this very field. Any value other than 1 switches the
    // pushes off.
    updateUser(player, { propelling: propelling === 1 ? 1 : 0 }, game)
    if (propelling === 1) sendStreak(player, liveEntries(player, game)[0], game)
  },
}
