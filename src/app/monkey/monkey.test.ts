/** A long run: MONKEY_TAPS=10000 MONKEY_SEED=7 MONKEY_GUEST=manager npx vitest run src/app/monkey */
import { expect, it } from 'vitest'
import { Monkey } from '#app/monkey/testing'
import type { GuestKind } from '#server/guestKinds'

const { MONKEY_TAPS = '3000', MONKEY_SEED = '1', MONKEY_GUEST = 'seasoned' } = process.env
/**
 * The variables arrive as text, and `taps` is used in arithmetic below: the default of 3000 gives
 * a timeout of 300,000 + 600,000 = 900,000 ms.
 */
const [taps, seed] = [Number(MONKEY_TAPS), Number(MONKEY_SEED)]

it('random taps break nothing, lose nothing, and always leave a way back to the lobby', { timeout: 300_000 + 200 * taps }, async () => {
  const monkey = await Monkey.start(seed, MONKEY_GUEST as GuestKind)
  await monkey.roam(taps)
  const summary = `seed ${seed}, ${MONKEY_GUEST} guest, ${monkey.taps} taps in ${monkey.modulesSeen.size} modules`
  // Looks at the environment itself, because the constant has a default and would always be set.
  if (process.env.MONKEY_TAPS) process.stdout.write(`${summary}: ${[...monkey.modulesSeen].join(' ')}\n`)
  const report = [...monkey.findings].map(([finding, trail]) => `${finding}\n  after ${trail.join('\n        ')}`)
  // Comes before the count of modules, so that a failing run shows its findings with their trails
  // first.
  if (report.length > 0) expect.fail(`${summary}\n\n${report.join('\n\n')}`)
  // A run that got stuck on a few screens would otherwise pass without findings.
  expect(monkey.modulesSeen.size).toBeGreaterThan(3)
})
