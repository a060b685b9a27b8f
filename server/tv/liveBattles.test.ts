/*
 * Checks how much of the residents' match has been played before the live list asks for it:
 * nothing, a part, or all. Background work is captured instead of run, so the test advances it by
 * hand, and a variable serves as the server's clock.
 */
import { expect, test, vi } from 'vitest'
import { Background } from '#server/Background'
import { Match } from '#server/battle/Match'
import { startLocalServer } from '#server/index'
import { liveMatches } from '#server/tv/liveBattles'

test("the residents' next match is played before somebody looks at the list, or finished then", async () => {
  const prepared: Iterator<void>[] = []
  vi.spyOn(Background.prototype, 'ahead').mockImplementation((_what, steps) => void prepared.push(steps))
  let time = 1e12
  const { game, close } = await startLocalServer({ port: 0, battles: 'stepped', now: () => time, log: () => {} })
  // Only counts the calls; the real step still runs.
  const step = vi.spyOn(Match.prototype, 'step')
  /** `ready`: frames that had been played before. */
  const look = () => {
    step.mockClear()
    const [match] = liveMatches(game)
    return { match, ready: match.frameId - step.mock.calls.length, startTime: match.startTime }
  }
  const first = look()
  expect(first).toMatchObject({ ready: 0, startTime: time - 61_000 })
  expect(look().match).toBe(first.match)

  for (let i = 0; i < 100; i++) prepared.at(-1)!.next()
  // An hour later the shown match is over, so the next look has to take the prepared one and play
  // its remaining frames.
  time += 3600_000
  const second = look()
  expect(second).toMatchObject({ ready: 100, startTime: time - 61_000 })
  expect(second.match).not.toBe(first.match)

  while (!prepared.at(-1)!.next().done);
  time += 3600_000
  const third = look()
  expect([third.ready, step.mock.calls.length]).toEqual([third.match.frameId, 0])
  await close()
})
