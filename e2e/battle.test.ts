/** Into the dark and out again, twice. */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page, Route } from 'playwright-core'
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { BattleVisit } from './BattleVisit'
import { FOLDER, Site } from './Site'
import type { Visitor } from './Visitor'

// Texts that appear only in the battle's code, and only in that of the testers' extra.
const OF_BATTLE = 'BattleScope'
const OF_DEBUG_EXTRA = 'setResData'

let site: Site
let visitor: Visitor

/** What had been sent when the page first asked for code of the battle. */
let sentBefore: string[] = []

const isScriptWith = (words: string, path: string) => path.endsWith('.js') && readFileSync(join(FOLDER, path), 'utf8').includes(words)
const hasSent = (words: string) => site.sent.some(({ path }) => isScriptWith(words, path))

/** The page asks a second after the lobby has opened, which may be before anybody has looked. So it is kept waiting until the lobby is seen. */
async function holdBack(route: Route): Promise<void> {
  sentBefore = site.sent.map(({ path }) => path)
  await visitor.find('btnStartGame')
  await route.continue()
}

/** How bright the screen is around a point, given in parts of its size; 0 to 255. */
async function brightness(x: number, y: number): Promise<number> {
  const { width, height } = visitor.page.viewportSize()!
  const picture = await visitor.page.screenshot({ clip: { x: x * width - 20, y: y * height - 20, width: 40, height: 40 } })
  return visitor.page.evaluate(async (base64) => {
    const image = await createImageBitmap(new Blob([Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))]))
    const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d')!
    canvas.drawImage(image, 0, 0)
    const { data } = canvas.getImageData(0, 0, image.width, image.height)
    return data.reduce((sum, value, i) => sum + (i % 4 === 3 ? 0 : value), 0) / (data.length * 0.75)
  }, picture.toString('base64'))
}

beforeAll(async () => {
  site = await Site.open()
  const prepare = (page: Page) => page.route(({ pathname }) => isScriptWith(OF_BATTLE, pathname), holdBack, { times: 1 })
  visitor = await site.visit({ width: 854, height: 480, prepare })
  await visitor.logIn()
  await visitor.find('btnStartGame')
})
afterAll(() => site.close())

it('the lobby works without any code of the battle, and has its own before the page asks for that', async () => {
  await expect.poll(() => hasSent(OF_BATTLE)).toBe(true)
  expect(sentBefore).toContainEqual(expect.stringContaining('/HudMain-'))
})

it('a human walks by lantern light, runs with two thumbs and aims a skill with the mouse, and the battle ends in the lobby', async () => {
  const battle = await BattleVisit.enter(site, visitor, { as: 'human', roleId: 101, quiet: true })
  expect([hasSent(OF_BATTLE), hasSent(OF_DEBUG_EXTRA)]).toEqual([true, false])
  battle.teleport({ x: 900, y: 960 })
  const { hero } = battle.seat
  await battle.walk('d', () => hero.pos.x > 950)
  // The lantern shines in the direction in which the hero has walked. A slow page has a notice in the middle, so this looks below.
  await expect.poll(async () => (await brightness(0.62, 0.6)) / (await brightness(0.24, 0.6))).toBeGreaterThan(1.5)
  battle.teleport({ x: 900, y: 960 })
  await battle.walkAndHold('runBtn', () => hero.isRunning && hero.pos.x > 950)
  await battle.until(() => !hero.isRunning && !hero.move)
  const act = vi.spyOn(battle.host, 'act')
  await battle.aim('skillIconBox', Math.PI / 2)
  await battle.until(() => battle.seat.hero.skills[0].readyTime > 0)
  expect(act.mock.calls.flatMap(([, operation, body]) => (operation === 'cast' ? body : []))).toMatchObject([{ radian: expect.closeTo(Math.PI / 2, 1) }])
  await battle.leave()
  expect(battle.errors).toEqual([])
})

it('he enters again as the ghost, loses the connection, and plays on', async () => {
  const battle = await BattleVisit.enter(site, visitor, { as: 'ghost', quiet: true })
  await battle.reconnect()
  const { x } = battle.seat.hero.pos
  await battle.walk('a', () => battle.seat.hero.pos.x !== x)
  expect(battle.errors).toEqual([])
})
