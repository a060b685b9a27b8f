/** Who wins among computer players: some two thousand whole matches, which take some minutes. Of 200 matches, chance alone moves a share by 7 points. */
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Match } from '#server/battle/Match'
import { playUnrecorded } from '#server/battle/Match'
import { planOf } from '#server/battle/seating'
import type { Seat } from '#server/battle/state'
import { rowOf } from '#server/tables'
import type { Result } from './measure'

const MATCHES = 200

interface Contest {
  name: string
  battleType: number
  level: number
  /** All humans play this role. */
  role?: number
  /** The least and the most per cent of its matches that each group may win. */
  fair: [least: number, most: number]
  /** Seats without a group aren't counted. */
  groupOf(seat: Seat, match: Match): string | false
}

const ghostOf = ({ roleType, roleId }: Seat) => roleType === RoleType.GHOST && rowOf('role', roleId)!.name!
const anyGhost = ({ roleType }: Seat) => roleType === RoleType.GHOST && 'the ghost'
/**
 * findIndex counts from 0, so a seat whose second round score has the ghost's role hunts in round
 * 2; with no such score it would be round 0.
 */
const huntingRound = (seat: Seat, { mode }: Match) =>
  `who hunts in round ${1 + mode.summaryOf(seat).roundScores.findIndex(({ roleType }: Pick<Seat, 'roleType'>) => roleType === RoleType.GHOST)}`
const { BATTLE_TYPE_NORMAL: STANDARD, BATTLE_TYPE_BATTLE_GROUND: BATTLEGROUND, BATTLE_TYPE_BATTLE_HUNTING: HUNTING } = TypeDefine

export const CONTESTS: Contest[] = [
  ...[1, 2, 3].map((level): Contest => ({ name: `standard, level ${level}`, battleType: STANDARD, level, fair: [38, 60], groupOf: anyGhost })),
  { name: 'standard, level 4', battleType: STANDARD, level: 4, fair: [30, 65], groupOf: ghostOf },
  ...[101, 102, 103, 104, 105].map(
    (role): Contest => ({ name: `against five ${rowOf('role', role)!.name}`, battleType: STANDARD, level: 2, role, fair: [25, 65], groupOf: anyGhost }),
  ),
  { name: 'battleground', battleType: BATTLEGROUND, level: 2, fair: [10, 24], groupOf: ({ camp }) => `team ${camp}` },
  { name: 'hunting', battleType: HUNTING, level: 2, fair: [28, 40], groupOf: huntingRound },
]

function play({ battleType, level, role }: Contest, seed: number): Match {
  const plan = planOf({ mode: GameModeID.free, battleType }, [], seed, seed)
  // Without a role the last spread adds nothing; with one, only human seats change, and the ghost
  // keeps the roleId that the plan gave it.
  const seats = plan.seats.map((seat) => ({ ...seat, botLevel: level, ...(role && seat.roleType === RoleType.HUMAN && { roleId: role }) }))
  return playUnrecorded({ ...plan, seats }, 1e12)
}

/**
 * Counts for each group the matches it played in and those it won. The share is of its own
 * matches: a ghost seated in 40 of the 200 that wins 18 gets 45 %.
 */
export function measureBalance(contest: Contest): Result[] {
  const played: string[] = []
  const won: string[] = []
  for (let seed = 1; seed <= MATCHES; seed++) {
    const match = play(contest, seed)
    // The set counts a group once per match, however many of its seats there are, and the empty
    // list drops seats whose group is false.
    const groupsOf = (seats: readonly Seat[]) => new Set(seats.flatMap((seat) => contest.groupOf(seat, match) || []))
    played.push(...groupsOf(match.seats))
    won.push(...groupsOf(match.outcome!.winners))
  }
  // Groups come from those that played, so one without a win still gets its line, with 0 %, and
  // the divisor is at least 1.
  return [...new Set(played)].sort().map((group) => {
    const [wins, all] = [won, played].map((groups) => groups.filter((one) => one === group).length)
    // Rounded before it is compared: 75 wins of 200 are 37.5 %, become 38 and still pass a lower
    // bound of 38.
    const share = Math.round((100 * wins) / all)
    return { line: `${contest.name}: ${group} wins ${share} % of ${all} matches`, isGood: share >= contest.fair[0] && share <= contest.fair[1] }
  })
}
