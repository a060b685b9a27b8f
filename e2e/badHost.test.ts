/** A web host that loses, garbles or holds back files, and a drawing context that goes: the player is always told. */
import type { Page, Route } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { seatInBattle } from '#server/battle/testing'
import { BattleVisit } from './BattleVisit'
import { Site } from './Site'

let site: Site

beforeAll(async () => {
  site = await Site.open()
})
afterAll(() => site.close())

/**
 * The answer has the status 200 and a script's type, so the request itself succeeds. The damage
 * shows only when the page tries to use the content, which as a script is a syntax error.
 */
const garble = (route: Route) => route.fulfill({ body: ')]}garbage', contentType: 'text/javascript' })
/**
 * Waits until a notice in the given state is visible and returns its text. Without a second
 * argument, a notice that still has the class "waiting" doesn't count, so the call passes over
 * "loading" and returns what follows it.
 */
const notice = (page: Page, state = ':not(.waiting)') => page.locator(`#notice${state}:visible p`).textContent()

it('a list without an answer and a damaged picture are requested again; a lost drawing context is reported', async () => {
  const prepare = async (page: Page) => {
    // A handler that does nothing leaves the request open for good: neither an answer nor an
    // error. Because of "times: 1" the second request gets through, so the test passes only if the
    // page stops waiting and asks again.
    await page.route(/fonts\/index\.json/, () => {}, { times: 1 })
    await page.route(/commui\/.*\.(?:webp|pack)/, garble, { times: 2 })
  }
  const visitor = await site.visit({ prepare })
  await visitor.find('btnCloseWeb')
  // Asking for "webgl2" again returns the context that the canvas already has, so this takes away
  // the one the game draws with.
  await visitor.page.evaluate(() => document.querySelector('canvas')?.getContext('webgl2')?.getExtension('WEBGL_lose_context')?.loseContext())
  expect(await notice(visitor.page)).toContain('重新载入')
  await visitor.page.close()
})

it('a line that dies before the first picture is there leaves no dark page, and the game comes when the line is back', async () => {
  // Fonts are let through by the lookahead; requests to the other bundles get no answer.
  const silent = /bundles\/(?!fonts)\w+\//
  const visitor = await site.visit({ prepare: (page) => page.route(silent, () => {}) })
  const { page } = visitor
  // The order matters: the waiting notice comes first and later turns into the one about the
  // failure.
  expect(await notice(page, '.waiting')).toContain('正在加载')
  expect(await notice(page)).toContain('加载失败')
  // Requests that are already held stay unanswered; only new ones reach the host. Nothing is
  // tapped here, so the page has to ask again by itself.
  await page.unroute(silent)
  await visitor.find('btnCloseWeb')
  expect([await page.locator('#notice').isVisible(), visitor.errors]).toEqual([false, []])
  await page.close()
})

it('the game starts without the small script of its page, and takes the notice away', async () => {
  const visitor = await site.visit({ prepare: (page) => page.route(/assets\/page-.*\.js/, (route) => route.abort()) })
  await visitor.find('btnCloseWeb')
  expect(await visitor.page.locator('#notice').isVisible()).toBe(false)
  await visitor.page.close()
})

it('files that once came damaged, and that the browser has kept so, are asked for anew', async () => {
  // Has to happen before the visit, so that the first requests already meet the damage. The list
  // must be empty at the end, and one pattern belongs to the lobby's module, hence the login and
  // the wait for the lobby before the check.
  site.damaged.push(/commui\/index/, /config\/index/, /config\/\w+\.bin/, /protos\/index/, /HudMain\/index/)
  const visitor = await site.visit()
  await visitor.logIn()
  await visitor.find('btnStartGame')
  expect(site.damaged).toEqual([])
  await visitor.page.close()
})

it('a broken start script, missing pictures and a broken module each offer a retry', async () => {
  // Garbled once only, so the page that the retry loads gets the whole script.
  const visitor = await site.visit({ prepare: (page) => page.route(/assets\/base-.*\.js/, garble, { times: 1 }) })
  const { page } = visitor
  expect(await notice(page)).toContain('加载失败')

  const pictures = /commui\/.*\.(?:webp|pack)/
  // Set before the tap on the retry button, so that the next attempt finds its start script but no
  // pictures.
  await page.route(pictures, (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button').click()
  await visitor.find('btnRetry')
  // The pictures must be back before the tap, or the retry would fail again.
  await page.unroute(pictures)
  await visitor.tap('btnRetry')

  await page.route(/assets\/Feedback-.*\.js/, garble, { times: 1 })
  await visitor.logIn()
  await visitor.tap('btnFeedback')
  await visitor.waitForText('现在重新载入吗')
  // Waiting begins before the tap; otherwise the page could have loaded before anybody listens.
  await Promise.all([page.waitForEvent('load'), visitor.tap('sureBtn')])
  await page.close()
})

it('without a line, a tap on a new screen costs nothing, and the page is only loaded anew when the host answers', async () => {
  const visitor = await site.visit()
  const { page } = visitor
  // The mark set on the window below is lost with a reload, so it tells whether this is still the
  // same page.
  const isHere = () => page.evaluate(() => 'isHere' in window)
  await visitor.logIn()
  await visitor.find('btnFeedback')
  await page.evaluate(() => Object.assign(window, { isHere: true }))
  await page.context().setOffline(true)
  await visitor.tap('btnFeedback')
  await visitor.waitForText('暂时无法打开')
  await page.context().setOffline(false)
  // The same button again: the failure without a line must not be remembered, and the module has
  // to be fetched now.
  await visitor.tap('btnFeedback')
  await visitor.waitForText('意见反馈')
  await page.context().setOffline(true)
  // "void" drops what the call returns. If that were a promise, evaluate would wait for it, and
  // the line only comes back further down.
  await page.evaluate(() => void (globalThis as unknown as { loadPageAnew(): unknown }).loadPageAnew())
  // The notice is awaited first, and the mark read after it, so the page is known to have stayed
  // while it waits.
  expect([await notice(page, '.waiting'), await isHere()]).toEqual(['网络断开了，恢复后会自动重新载入。', true])
  await Promise.all([page.waitForEvent('load'), page.context().setOffline(false)])
  await page.close()
})

it('a match whose module is missing can be left; one with missing, damaged or late pictures is entered', async () => {
  const visitor = await site.visit()
  const { page } = visitor
  // From here on, because the lobby already fetches what every battle needs.
  const refused = /bundles\/battleModule/
  // This has to stand before the login, which leads to the lobby.
  await page.route(refused, (route) => route.fulfill({ status: 500 }))
  await visitor.logIn()
  await visitor.find('btnStartGame')
  // Small frames are drawn much sooner.
  const size = page.viewportSize()!
  await page.setViewportSize({ width: 160, height: 90 })
  // Seats the player from the server's side, without a tap on the start button.
  const lost = seatInBattle(site.server.game, [{ player: await site.playerOf(visitor) }], { quiet: true })
  await visitor.waitForText('对局加载失败')
  await page.setViewportSize(size)
  await visitor.tap('AlertManager/cancelBtn')
  await visitor.find('btnStartGame')
  lost.abort()
  await page.unroute(refused)

  // Three kinds of trouble at once: effects that never arrive, pictures that are missing and map
  // pictures that are damaged. Entering and leaving without a timeout is the whole check.
  await page.route(/bundles\/effect\/.*\.pack/, () => {})
  await page.route(/bundles\/db\/.*\.webp/, (route) => route.fulfill({ status: 404 }))
  await page.route(/bundles\/map\/.*\.webp/, garble)
  const battle = await BattleVisit.enter(site, visitor, { quiet: true })
  await battle.leave()
  await page.close()
})
