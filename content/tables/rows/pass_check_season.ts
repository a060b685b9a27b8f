/*
 * Makes one row for each season of the calendar and lets the seasons take turns between two sets
 * of pass tables. first and second name their level, task, challenge and exchange tables as plain
 * strings, so renaming a table means changing it here too.
 */
import { seasons, written } from '../calendar'
import { FIRST_SHOWCASE, SECOND_SHOWCASE } from '../passLevels'
import { sample } from '../sample'

const first = {
  passCheckLevelName: 'pass_check_level',
  passCheckTaskName: 'pass_check_task',
  passCheckChallengeTaskName: 'pass_check_challenge_task',
  passCheckExchangeName: 'pass_check_exchange',
  weekExpLimit: 5000,
  costValue: 20,
  roleList: { 1: 10102, 100: 10102 },
  seasonChartRes: 'seasonChart',
  chartResTips: { bonusList: FIRST_SHOWCASE.map(({ bonus }) => bonus) },
}

const second = {
  passCheckLevelName: 'pass_check_level_1',
  passCheckTaskName: 'pass_check_task_1',
  passCheckChallengeTaskName: 'pass_check_challenge_task_1',
  passCheckExchangeName: 'pass_check_exchange_1',
  weekExpLimit: 6000,
  roleList: { 1: 10803, 100: 10803 },
  seasonChartRes: 'seasonChart1',
  chartResTips: { bonusList: SECOND_SHOWCASE.map(({ bonus }) => bonus) },
}

/**
 * Odd ids take first and even ids second, so season 3 uses pass_check_level again. The refresh
 * costs have eight entries, as many as refreshCntMax, and add up to 160.
 */
export default sample(
  'pass_check_season',
  seasons().map(({ id, start, end }) => ({
    id,
    startTime: written.tilde(start),
    endTime: written.tilde(end),
    incWeekExpLimit: 500,
    refreshCntMax: 8,
    refreshWeekTaskCost: [0, 10, 10, 20, 20, 30, 30, 40],
    advTotalValue: 168,
    ...(id % 2 ? first : second),
  })),
  { skin: (row) => Object.values<number>(row.roleList) },
)
