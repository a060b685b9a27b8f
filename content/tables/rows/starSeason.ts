import { STAR_SEASON_WEEKS, seasons, written } from '../calendar'
import { sample } from '../sample'

/** A season of one week is always in its last week, so that the season's sprint is always listed. */
export default sample(
  'starSeason',
  seasons(STAR_SEASON_WEEKS).map(({ id, start, end }) => ({ id, startTime: written.tilde(start), endTime: written.tilde(end) })),
)
