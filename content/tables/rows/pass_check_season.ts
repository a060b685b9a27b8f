import { PASS_SEASON_WEEKS, seasons, written } from '../calendar'
import { sample } from '../sample'

export default sample(
  'pass_check_season',
  seasons(PASS_SEASON_WEEKS).map(({ id, start, end }) => ({
    id,
    startTime: written.tilde(start),
    endTime: written.tilde(end),
    passCheckLevelName: 'pass_check_level',
    passCheckTaskName: 'pass_check_task',
    passCheckChallengeTaskName: 'pass_check_challenge_task',
    passCheckExchangeName: 'pass_check_exchange',
    weekExpLimit: 5000,
    incWeekExpLimit: 500,
    refreshCntMax: 3,
    refreshWeekTaskCost: [0, 10, 20],
    advTotalValue: 68,
    costValue: 20,
    roleList: { 1: 10302, 100: 10102 },
    chartResTips: { bonusList: [{ skinList: [{ id: 10102, forever: 1 }] }] },
  })),
  { skin: (row) => Object.values<number>(row.roleList) },
)
