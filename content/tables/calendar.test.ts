/*
 * Checks dates at the moments where they flip, such as a Monday's midnight or a festival's last
 * second. Two tests pass the day as an argument. The third needs a freshly loaded calendar.
 */
import { expect, it, vi } from 'vitest'
import { DAY_MS, WEEK_MS } from '#common/durations'
import { lanternNights, nearEnd, seasonAt, seasons, written } from './calendar'

it.each([
  ['a Sunday night', '2026-03-08T23:59:59+08:00', '2026~4~27~0~0~0'],
  ['a Monday morning', '2026-03-09T00:00:00+08:00', '2026~5~4~0~0~0'],
  ['a new year', '2028-01-01T00:00:01+08:00', '2028~2~21~0~0~0'],
])('on %s a season runs, and one also in four years', (_, date, end) => {
  // Both ends count as inside, so a gap or an overlap of seasons at these times would fail.
  const today = Date.parse(date)
  expect(written.tilde(nearEnd(today))).toBe(end)
  const running = (time: number) => seasons(today).filter(({ start, end }) => start <= time && time <= end)
  for (const time of [Date.UTC(2026, 0, 15), today, today + 4 * 52 * WEEK_MS]) expect(running(time)).toEqual([seasonAt(time)])
})

it.each([
  ['2027-02-27T17:59:59+08:00', ['20270220180000', '20270227180000']],
  ['2027-02-27T18:00:00+08:00', ['20280220180000', '20280227180000']],
  ['2028-01-01T00:00:00+08:00', ['20280220180000', '20280227180000']],
])('the lobby is not left in the festival’s night: on %s the next lasts from %s', (today, nights) => {
  expect(lanternNights(Date.parse(today)).map(written.inDigits)).toEqual(nights)
})

it.each([
  ['2026-08-31', ['8月1日', '1月31日']],
  ['2026-12-31', ['12月1日', '5月31日']],
])('of what has no end, pages made on %s show dates around that day', async (today, days) => {
  // `RUNNING` is computed on import, so the cached module has to go and the day be set first. Its
  // end is exclusive: 1 February less a day gives 1月31日.
  vi.resetModules()
  vi.stubEnv('WISPWOLD_DAY', today)
  const { RUNNING } = await import('./calendar')
  vi.unstubAllEnvs()
  expect([RUNNING.start, RUNNING.end - DAY_MS].map(written.spoken)).toEqual(days)
  expect(RUNNING.start).toBeLessThan(Date.parse(today))
})
