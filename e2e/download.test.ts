/** What a stranger has to fetch before he can agree, and that the rest waits until it is needed. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { Site } from './Site'
import type { Visitor } from './Visitor'

/**
 * Both limits are in bytes, as counted by the site while sending. Scripts count towards the second
 * one, too.
 */
const MOST_SCRIPT = 407_000
const MOST_IN_ALL = 1_500_000

let site: Site
let visitor: Visitor

const sent = (pattern = /./) => site.sent.filter(({ path }) => pattern.test(path))
const bytes = (pattern?: RegExp) => sent(pattern).reduce((sum, file) => sum + file.bytes, 0)

beforeAll(async () => {
  site = await Site.open()
  visitor = await site.visit({ width: 1280, height: 720 })
  await visitor.find('btnCloseWeb')
  // Without this wait, files still on their way would be missing from the sums, and the budget
  // would seem to be kept.
  await site.waitForDownloads(visitor)
})
afterAll(() => site.close())

it('the agreement screen is shown within the budget', () => {
  // Sorts a copy, so the order of the site's own list stays. The twelve largest files go into the
  // message of a failed check, to show where the bytes went.
  const largest = [...site.sent].sort((a, b) => b.bytes - a.bytes).slice(0, 12)
  const list = largest.map((file) => `\n${file.bytes} ${file.path}`).join('')
  expect(sent(/\/Agreement-.*\.js$/)).toHaveLength(1)
  expect(bytes(/\.js$/), `script${list}\n`).toBeLessThanOrEqual(MOST_SCRIPT)
  expect(bytes(), `in all${list}\n`).toBeLessThanOrEqual(MOST_IN_ALL)
})

it('the other characters are loaded at the first touch, the lobby at the login, and other modules later', async () => {
  // Counted before the touch, since some fonts are already there. More than ten others have to
  // follow.
  const fonts = sent(/\.woff2$/).length
  await visitor.reachGate()
  await expect.poll(() => sent(/\.woff2$/).length).toBeGreaterThan(fonts + 10)
  await site.waitForDownloads(visitor)
  // Checked when the downloads have settled and before the tap that logs in; later it would prove
  // nothing.
  expect(sent(/HudMain/)).toEqual([])

  await visitor.tap('comClick')
  await visitor.find('btnStartGame')
  expect(sent(/\/HudMain-.*\.js$/)).toHaveLength(1)
  expect(sent(/BattleSettingModule/)).toEqual([])
  expect(visitor.errors).toEqual([])
})
