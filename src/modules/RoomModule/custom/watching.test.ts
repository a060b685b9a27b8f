/*
 * Checks that either start time can end the wait, at exactly 130 s and 80 s, and not at 79 s.
 */
import { expect, it } from 'vitest'
import { secondsUntilWatching } from '#modules/RoomModule/custom/watching'

it.each([
  [100_000, 0, 30],
  [130_000, 0, 0],
  [100_000, 21_000, 30],
  [100_000, 20_000, 0],
])('%i ms after the start, with the battle begun at %i, spectators wait %i s', (now, battleStartTime, wait) => {
  expect(secondsUntilWatching({ roomStartGameTime: 0, battleStartTime }, now)).toBe(wait)
})
