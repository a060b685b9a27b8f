/*
 * Handles the story chapters of roles, with their rewards and votes, and the raising of role
 * talents. What a player has claimed and voted is kept in his `roleStories` part, which the
 * answers change in place. The client gets claims and votes as bits, one for each chapter, while
 * the chosen options stay on the server and reach it as counts. Each answer checks its conditions
 * first, then records the change, and pushes the result.
 */
import { ItemId } from '#common/define/Enums'
import { countForNewPlayer } from '#server/activities/newPlayerTasks'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, grant, takeItems, updateRole } from '#server/belongings'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { ownedRole } from '#server/roleLevels'
import type { Row } from '#server/tables'
import { rows } from '#server/tables'

/** What a player has done with the stories, by role. */
interface Stories {
  /** Chapter n is bit n - 1. */
  claimed: Record<number, number>
  /** The chosen option by chapter. */
  votes: Record<number, Record<number, number>>
}

const TOP_TALENT_LEVEL = 5
const LOW_LEVEL = '角色等级不足'

/**
 * Chapter 1 gives 1, chapter 3 gives 4.
 */
const bitOf = (storyId: number) => 1 << (storyId - 1)

/**
 * The callers write into the object that this returns. A seasoned player starts with chapter 2 of
 * role 101 claimed.
 */
function storiesOf(player: Player): Stories {
  return player.part<Stories>('roleStories', () => ({ claimed: { 101: isSeasoned(player.kind) ? bitOf(2) : 0 }, votes: {} }))
}

/**
 * Tells in which chapters the player has voted, not for what: votes in chapters 1 and 3 give 1 | 4
 * = 5.
 */
function votedBits(player: Player, roleId: number): number {
  return Object.keys(storiesOf(player).votes[roleId] ?? {}).reduce((bits, storyId) => bits | bitOf(Number(storyId)), 0)
}

/** The counts of the role's chapters. The residents have all voted, more of them for the first options. */
function countVotes(roleId: number, game: Game): Body {
  const counts = rows('roleStoryVote')
    .filter((vote) => vote.roleId === roleId)
    .map(({ storyId = 0, optionNum = 1 }) => {
      // With three options, five residents in a row choose 1, 2, 3, 1, 2. The choice follows from
      // the position in the list, so the counts stay the same from one request to the next.
      const ofResidents = game.residents.map((_, i) => 1 + ((i % 5) % optionNum))
      // Who hasn't voted adds an undefined, which matches no option.
      const choices = [...ofResidents, ...game.players.map((player) => storiesOf(player).votes[roleId]?.[storyId])]
      const options = Array.from({ length: optionNum }, (_, i) => [`option${i + 1}Num`, choices.filter((choice) => choice === i + 1).length])
      return [storyId, Object.fromEntries(options)]
    })
  return Object.fromEntries(counts)
}

/**
 * A role without data counts as level 1, and a chapter without a condition opens at level 1.
 */
function isOpen(player: Player, { roleId, unlockConditon }: Row<'roleStory'>): boolean {
  return (player.userInfo.roleData[Number(roleId)]?.level ?? 1) >= (unlockConditon?.value ?? 1)
}

function chapterOf({ roleId, storyId }: Request) {
  return rows('roleStory').find((row) => row.roleId === roleId && row.storyId === storyId)
}

/** Roles gain experience up to a limit for each week. */
export function newWeek(player: Player, game: Game): Body {
  // Roles that gained nothing are skipped. The changes go through `updateRole`, so the returned
  // body is empty.
  for (const { id, weekExp } of Object.values<Body>(player.userInfo.roleData)) if (weekExp > 0) updateRole(player, id, { weekExp: 0 }, game)
  return {}
}

export const WispwoldArea: Answers = {
  roleStory(player, _request, game) {
    const { claimed, votes } = storiesOf(player)
    const roleStoryVoteAwards = Object.fromEntries(Object.keys(votes).map((roleId) => [roleId, votedBits(player, Number(roleId))]))
    game.push(player, 'MSG_ROLE_STORY', { roleStoryAwards: claimed, roleStoryVoteAwards })
  },

  getRoleStoryAward(player, request, game) {
    const { roleId = 0, storyId = 0 } = request
    const chapter = chapterOf(request)
    const { claimed } = storiesOf(player)
    if (!chapter?.storyBonus) return refuse('该章节没有奖励')
    if (!isOpen(player, chapter)) return refuse(LOW_LEVEL)
    // Before the first claim for a role there is no entry; `undefined` acts as 0 in both bit
    // operations, so the check passes and the next line stores the bit.
    if (claimed[roleId] & bitOf(storyId)) return refuse('奖励已领取')
    claimed[roleId] |= bitOf(storyId)
    game.push(player, 'MSG_UPDATE_ROLE_STORY', { roleId, storyAward: claimed[roleId] })
    countForNewPlayer('EVENT_GET_ROLE_STORY_AWARD', player, game)
    grant(player, chapter.storyBonus, game)
  },

  getRolePlotVotes(player, { roleId = 0 }, game) {
    game.push(player, 'MSG_ROLE_STORY_VOTE', { roleId, votes: countVotes(roleId, game) })
  },

  addRolePlotVote(player, request, game) {
    const { roleId = 0, storyId = 0, option = 0 } = request
    const chapter = chapterOf(request)
    // A chapter without a vote row has 0 options, so the range check below refuses whatever is
    // chosen.
    const optionNum = rows('roleStoryVote').find((row) => row.roleId === roleId && row.storyId === storyId)?.optionNum ?? 0
    const { votes } = storiesOf(player)
    if (!chapter || option < 1 || option > optionNum) return refuse('没有这个选项')
    if (!isOpen(player, chapter)) return refuse(LOW_LEVEL)
    // Options begin at 1, so a stored vote is never 0 and this test finds it. A vote can't be
    // changed later.
    if (votes[roleId]?.[storyId]) return refuse('你已经投过票了')
    votes[roleId] = { ...votes[roleId], [storyId]: option }
    // Counted after the vote is stored, so the player sees his own vote included.
    game.push(player, 'MSG_ROLE_STORY_VOTE', { roleId, storyVoteAward: votedBits(player, roleId), votes: countVotes(roleId, game) })
  },

  /** The first level is free; the others cost growth points. */
  upRoleTalent(player, { roleId, talentId = 0 }, game) {
    const talent = rows('roleTalent').find((row) => row.roleId === roleId && row.talentId === talentId)
    const role = ownedRole(player, roleId, game)
    if (!talent || !role) return refuse('尚未拥有该角色或成长属性')
    // This is the level of the role; the level of the talent comes next and starts at 0.
    if (role.level < Number(talent.level)) return refuse(LOW_LEVEL)
    const level = role.talent?.[talentId] ?? 0
    if (level >= TOP_TALENT_LEVEL) return refuse('该成长属性已达上限')
    // The cost is indexed by the level the talent has now: going from 2 to 3 reads entry 2. A
    // missing entry costs nothing.
    const cost = talent.levelUpCost?.[level] ?? 0
    if (amountHeld(player, ItemId.GROW_UP_POINT) < cost) return refuse('成长点不足')
    if (cost > 0) takeItems(player, ItemId.GROW_UP_POINT, cost, game)
    // Copied with one entry changed, so the role's other talents keep their levels.
    role.talent = { ...role.talent, [talentId]: level + 1 }
    game.push(player, 'MSG_ROLE_UP_TALENT', { roleId, talentId, talentLevel: level + 1 })
  },
}
