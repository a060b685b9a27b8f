/*
 * Pins down the parts of frame prediction that have to give exact results: the rounding of steps,
 * the order and lifetime of movement records, and the reuse of ring slots. The cases call the
 * classes directly, without a battle, but the expected steps depend on the configured frame time.
 */
import { describe, expect, it } from 'vitest'
import { angleOfHeading, directionOf, frameStep, inHundredths } from '#battle/frames/displacement'
import { Forecasts } from '#battle/frames/Forecasts'
import type { MoveData } from '#battle/frames/MoveData'
import { MoveStateCache } from '#battle/frames/MoveStateCache'

describe('a step of one frame', () => {
  it.each([
    ['right', 1, 0, [6.8, 0]],
    ['up, without a trace of the other axis', 0, -5, [0, -6.81]],
    ['down and right', 3, 4, [4.08, 5.44]],
    ['up and left, rounded down', -1, -1, [-4.81, -4.81]],
  ])('%s', (_, dx, dy, expected) => {
    const { x, y } = frameStep(directionOf(dx, dy), 200, { x: 0, y: 0 })
    // Rounding goes toward minus infinity, so the same way gives 6.8 to the right but -6.81 up.
    expect([inHundredths(x), inHundredths(y)]).toEqual(expected)
  })

  it('turns the display by whole degrees, and keeps the sign when it wraps', () => {
    expect([0, Math.PI, 0.03, 1.75 * Math.PI, -Math.PI].map(angleOfHeading)).toEqual([-90, -270, -91, -45, 90])
  })
})

describe('the cache of movement records', () => {
  const spot = { x: 1, y: 2 }
  // Builds a new record for every call, because the cache writes into the records it is given.
  const walk = (heroUid: number): MoveData => ({ heroUid, beginPos: spot, targetPos: spot, rad: 2, moveState: 1 })
  const stop = (heroUid: number): MoveData => ({ heroUid, targetPos: spot, stopFlag: true })
  const flushed = (cache: MoveStateCache) => {
    const moves: MoveData[] = []
    cache.flush(moves)
    return moves
  }

  it('gives them in the order of the uids, moves again and again and stops once', () => {
    const cache = new MoveStateCache()
    for (const move of [walk(10), walk(9), walk(2), stop(9)]) cache.update(move)
    // The stop has no heading of its own; its 2 comes from the walk it replaced. Sorted as text,
    // '10' would come first.
    expect(flushed(cache)).toMatchObject([{ heroUid: '2' }, { heroUid: '9', stopFlag: true, rad: 2 }, { heroUid: '10' }])
    expect(flushed(cache).map((move) => move.heroUid)).toEqual(['2', '10'])
  })

  it('lets only a later correction replace one that waits, and keeps a stop that came meanwhile', () => {
    const cache = new MoveStateCache()
    cache.update(walk(1))
    cache.adjust(1, { x: 5, y: 5 })
    cache.update(stop(1))
    cache.adjust('1', { x: 7, y: 7 })
    cache.update(walk(1))
    // The second correction took over the stop from the first, and the walk after it was dropped.
    expect(flushed(cache)).toEqual([{ heroUid: '1', targetPos: { x: 7, y: 7 }, adjustFlag: true, stopFlag: true, moveState: 1, rad: 2 }])
    expect(flushed(cache)).toEqual([])
  })
})

// With two slots, frames 10 and 12 share one. Confirming frame 10 leaves its record there, and
// only the stored frame number tells that it isn't a prediction for 12.
it('does not take the guess of an earlier round of the ring for that of a later frame', () => {
  const forecasts = new Forecasts(2)
  forecasts.open(10)
  forecasts.record('gone', 1, 1)
  forecasts.open(11)
  forecasts.confirm(10)
  forecasts.open(12)
  expect([10, 11, 12, 13].map((frameId) => forecasts.has(frameId))).toEqual([false, true, true, false])
  expect(forecasts.get(12, 'gone')).toBeUndefined()
})
