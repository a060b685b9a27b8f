import { SHOWCASE } from '#content/tables/rows/pass_check_level'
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
    refreshCntMax: 8,
    refreshWeekTaskCost: [0, 10, 10, 20, 20, 30, 30, 40],
    advTotalValue: 680,
    costValue: 20,
    roleList: { 1: 10302, 100: 10102 },
    seasonChartRes: 'seasonChart',
    chartResTips: { bonusList: SHOWCASE.map(({ bonus }) => bonus) },
  })),
  { skin: (row) => Object.values<number>(row.roleList) },
)
