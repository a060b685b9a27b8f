/*
 * Checks the development server against a real browser: a page must keep its state when its
 * websocket is cut, and lose it when the server orders a reload. Both tests share one server on a
 * free port and one browser, and each opens a page of its own.
 */
import type { Browser } from 'playwright-core'
import type { ViteDevServer } from 'vite'
import { createServer } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { launchBrowser } from './findBrowser'
import { openPage } from './Visitor'

let server: ViteDevServer
let browser: Browser

beforeAll(async () => {
  server = await createServer({ logLevel: 'error', server: { port: 0 } })
  await server.listen()
  browser = await launchBrowser()
})

afterAll(async () => {
  // If the setup failed halfway, one of these may not exist, and the other must still be closed.
  await browser?.close()
  await server?.close()
})

test('the page of `npm start` outlives its line, and is still loaded anew when something has changed', async () => {
  const page = await openPage(browser, { viewport: { width: 560, height: 315 } })
  await page.goto(server.resolvedUrls?.local[0] ?? '')
  // Before the game draws, the page's scripts may not have run yet.
  await page.waitForFunction(() => document.getElementById('notice')?.hidden)
  // This mark lives only as long as the document, so its absence proves a reload.
  await page.evaluate(() => Object.assign(window, { isOld: true }))
  // The second round cuts a connection that is itself a reconnection.
  for (let cut = 0; cut < 2; cut++) {
    // Listening starts before the cut, so that a quick reconnection isn't missed.
    const back = new Promise((resolve) => server.ws.on('connection', resolve))
    for (const { socket } of server.ws.clients) socket.terminate()
    await back
  }
  expect(await page.evaluate(() => 'isOld' in window)).toBe(true)
  server.ws.send({ type: 'full-reload' })
  await page.waitForFunction(() => !('isOld' in window))
})

test('the page with the UI packages shows them, and starts no game', async () => {
  const page = await openPage(browser, { viewport: { width: 560, height: 315 } })
  await page.goto(`${server.resolvedUrls?.local[0]}ui/`)
  await page.waitForFunction(() => document.querySelector('nav a'))
  // The game's own script leaves this where the page doesn't bring it.
  expect(await page.evaluate(() => 'pageNotice' in window)).toBe(false)
})
