/*
 * Turns each season of the calendar into a row, with both dates written by `written.tilde`.
 */
import { seasons, written } from '../calendar'
import { sample } from '../sample'

export default sample(
  'starSeason',
  seasons().map(({ id, start, end }) => ({ id, startTime: written.tilde(start), endTime: written.tilde(end) })),
)
