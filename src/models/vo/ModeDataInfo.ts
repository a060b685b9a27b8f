import { DISPLAY_TYPE } from '#common/define/Enums'

/** What a player has done in one game mode. */
export class ModeDataInfo {
  hisHumanHightStar = 0
  hisGhostHightStar = 0
  humanStar = 0
  ghostStar = 0
  humanStarScore = 0
  ghostStarScore = 0
  /** Normal games: players are new until they have played some. */
  humanNomalCnt = 0
  ghostNomalCnt = 0
  humanWeekWinningStreak = 0
  ghostWeekWinningStreak = 0
  humanMonthWinningStreak = 0
  ghostMonthWinningStreak = 0
  humanWinningStreak = 0
  ghostWinningStreak = 0
  humanLosingStreak = 0
  ghostLosingStreak = 0
  winningStreakCnt = 0
  losingStreakCnt = 0
  winningStreakCntMax = 0
  humanGameCnt = 0
  ghostGameCnt = 0
  totalGameCnt = 0
  humanWinCnt = 0
  ghostWinCnt = 0
  completeHumanCnt = 0
  completeGhostCnt = 0
  completeGameCnt = 0
  winCnt = 0
  displayType = DISPLAY_TYPE.dan

  get maxStar(): number {
    return Math.max(this.humanStar, this.ghostStar)
  }
}
