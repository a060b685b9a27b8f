/*
 * Table-driven checks of the minimap's pure rules. A point is fed a row of ticks and its
 * visibility is written as a string, while the network rules get plain lists of reply times whose
 * rows sit on or near the limits.
 */
import { expect, it } from 'vitest'
import { PointFacts, PointVisibility } from './marks/PointVisibility'
import { colorOfPings, describePings, isBadNetwork, SignalColor } from './network/pingRules'

/**
 * The facts that differ from the defaults in one update, or a call of flash, which adds no
 * character to the result.
 */
type Tick = Partial<PointFacts> | 'flash'
const SEEN = { isSeen: true }

it.each<[string, Tick[], string]>([
  ['lingers 1300 ms from coming into view', [{}, SEEN, {}, {}, {}, {}], '-++++-'],
  [
    'is hidden before the start, even the own',
    [
      { isViewer: true, hasStarted: false },
      { isViewer: true, isSpirit: true },
    ],
    '-+',
  ],
  ['stays hidden for a role that only the opening pass has shown', [{ ...SEEN, hasStarted: false }, SEEN, {}, {}], '----'],
  ['goes at once when its role turns invisible or into a spirit', [{}, SEEN, { isStealthy: true }, {}, {}, SEEN, { isSpirit: true }], '-+---+-'],
  ['stays while its role is down', [{}, SEEN, { isDown: true, isStealthy: true }], '-++'],
  ['leaves no trace of a teleport', [{}, SEEN, 'flash', SEEN, SEEN, SEEN, {}], '-+--+-'],
  [
    'is kept off the map by a status, unless it is revealed',
    [
      { ...SEEN, isOffMap: true },
      { isOffMap: true, isRevealed: true },
    ],
    '-+',
  ],
])('a point %s', (_, ticks, shown) => {
  // One point lives through the whole row, since its visibility depends on earlier ticks. "+" is
  // shown and "-" is hidden, 500 ms apart.
  const point = new PointVisibility()
  let seen = ''
  for (const tick of ticks) {
    if (tick === 'flash') point.flash()
    else seen += point.update(Object.assign(new PointFacts(), tick), 500) ? '+' : '-'
  }
  expect(seen).toBe(shown)
})

// In the second row the last three are all slow, which outweighs four fast ones. In the third the
// best recent reply is 100, but four of seven are slow. In the last, 110 is no longer fast, so the
// fast majority isn't enough for green.
it.each([
  [[], SignalColor.GREEN],
  [[20, 20, 20, 20, 260, 260, 260], SignalColor.RED],
  [[300, 300, 300, 300, 100, 120, 130], SignalColor.RED],
  [[20, 20, 100, 120, 130], SignalColor.GREEN],
  [[100, 120, 130], SignalColor.YELLOW],
  [[20, 20, 20, 20, 110, 110, 110], SignalColor.YELLOW],
])('the replies %j give colour %i', (pings, color) => {
  expect(colorOfPings(pings)).toBe(color)
})

// The first row has four slow replies, one short of the limit, and its longest slow run lasts 1
// second. The second reaches five. The third is slow from 1000 to 3000 ms, where 250 itself
// already counts as slow.
it.each([
  [[300, 20, 300, 20, 300, 300], false],
  [[300, 20, 300, 20, 300, 20, 300, 20, 300], true],
  [[20, 250, 300, 300], true],
])('replies of %j, a second apart, are a bad network: %s', (pings, isBad) => {
  const recentPings = pings.map((ping, i) => ({ ping, time: 1000 * i }))
  expect(isBadNetwork(recentPings, { openWanPingValue: 250, openWanNum: 5, openWanContinuousTime: 2000 })).toBe(isBad)
})

it('sums replies up for the log', () => {
  // 351 / 3 is 117, and a reply of exactly 100 isn't over the threshold.
  expect(describePings([50, 100, 201], 100)).toEqual(['平均:117', '最大:201', '超阈值:1/3次(33.3%)'])
})
