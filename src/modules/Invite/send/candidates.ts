/** Sorts the players who can be invited, and checks whether a player can be. */
import { GameModeID } from '#common/define/Enums'
import type { FriendRecord } from '#models/vo/friends'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { creditObstacle, hasCredit } from '#widgets/features/social/credit'
import { hasOpenedMode } from '#widgets/features/social/players'
import type { SortKey } from '#widgets/features/social/sorting'
import { sortedBy } from '#widgets/features/social/sorting'

/**
 * The optional fields may be missing from an answer, so sorting and checks each pick a default for
 * them.
 */
export interface Candidate extends FriendRecord {
  humanNomalCnt?: number
  city?: string
  province?: string
  /** km */
  distance?: number
  /** Days since 1970. */
  createDate?: number
}

/**
 * The values are also the indexes of the window's 'page' controller, so their order must match its
 * tabs.
 */
export enum InvitePage {
  recommended,
  followed,
  nearby,
}

/** Data of the inviting player, needed to sort the others. */
export interface Inviter {
  sex: number
  city: string
  province: string
  /** Days since 1970. */
  today: number
}

const { free, match5v1, customRoom, hunting, battleground } = GameModeID
const EXPERIENCED_GAMES = 3

/**
 * With `modeData`, adds up the field over the given modes, a missing mode counting 0: 3 games in
 * one and 4 in the other give 7. Without it, falls back to the total in the record itself.
 */
function sumOf(field: 'humanStar' | 'humanGameCnt' | 'humanWinCnt', ...modes: GameModeID[]): SortKey<Candidate> {
  return ({ modeData, [field]: total = 0 }) => (modeData ? modes.reduce((sum, mode) => sum + (modeData[mode]?.[field] ?? 0), 0) : total)
}

/**
 * Earlier keys decide and later ones only break ties; true comes before false and large before
 * small. The credit key leads on two pages, so players without enough credit sink to the bottom
 * there whatever their strength.
 */
export function sortList(page: InvitePage, candidates: readonly Candidate[], me: Inviter): Candidate[] {
  const isOfMyCity: SortKey<Candidate> = ({ city }) => city === me.city
  const byStrength = [sumOf('humanStar', free), sumOf('humanGameCnt', free, match5v1), sumOf('humanWinCnt', free, match5v1), sumOf('humanWinCnt', free)]
  const keys: Record<InvitePage, SortKey<Candidate>[]> = {
    [InvitePage.recommended]: [
      ({ humanGameCnt = 0 }) => humanGameCnt >= EXPERIENCED_GAMES,
      ({ sex }) => sex !== me.sex,
      isOfMyCity,
      ({ province }) => province === me.province,
      ({ humanWinCnt }) => humanWinCnt,
    ],
    [InvitePage.followed]: [hasCredit, ({ createDate }) => createDate === me.today, ...byStrength],
    // The farthest come first, those without a known position last.
    [InvitePage.nearby]: [hasCredit, ({ distance = -1 }) => distance, isOfMyCity, ...byStrength],
  }
  return sortedBy(candidates, ...keys[page])
}

export function distanceText(km: number): string {
  if (km >= 1) return km >= 3 ? '≥3公里' : `${Math.floor(km)}公里`
  // Rounded down to whole metres: 0.5 km gives '500米', while 0.004 km gives 4 and falls under the
  // smallest step, '≤10米'.
  const metres = Math.floor(km * 1000)
  return metres <= 10 ? '≤10米' : `${metres}米`
}

/** Why that player can't be invited into a room of that mode. */
export function reasonNotToInvite(candidate: Candidate, mode: GameModeID): string | undefined {
  const row = ModeConfig.inst.getTypeData(mode, false)
  // Custom rooms are open to players of any credit score; for other modes a credit problem is
  // reported before anything else.
  const creditReason = mode === customRoom ? undefined : creditObstacle(candidate)
  if (creditReason) return creditReason
  // Only these three modes have conditions of their own, and only if their row names one.
  if (!row?.openCondition || ![customRoom, hunting, battleground].includes(mode)) return undefined
  if (!hasOpenedMode(candidate, row)) return `对方未开启${row.name}模式，无法邀请`
  // A missing count is taken as just enough, so the player isn't refused for lack of data. If 3
  // games are required, a known count of 2 is refused.
  return mode === customRoom && (candidate.humanNomalCnt ?? row.humanNomalCnt) < row.humanNomalCnt ? '对方未完成3局五行者比赛，无法邀请' : undefined
}
