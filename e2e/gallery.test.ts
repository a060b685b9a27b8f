/*
 * Serves the gallery of interface items with Vite and drives it in one browser page that the tests
 * share. Callbacks given to page.evaluate run inside that page, where shown, sheet and textures
 * are globals. The state carries over from test to test: two of them shrink the viewport, and it
 * stays small for what follows. Errors of the page gather in one array, which is checked after
 * each test.
 */
import { dirname } from 'node:path'
import type { Browser, Page } from 'playwright-core'
import type { ViteDevServer } from 'vite'
import { createServer } from 'vite'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { launchBrowser } from './findBrowser'
import { openPage } from './Visitor'

/** The chosen item on each of its pages, and what they lie on. */
declare const shown: FuiComponent[]
declare const sheet: FuiComponent
/** Made on the graphics device and not deleted yet. */
declare const textures: Set<WebGLTexture>

/** For hundreds of pictures that are drawn in software. */
const TINY = { width: 560, height: 180 }

let server: ViteDevServer
let browser: Browser
let page: Page
const errors: string[] = []

/**
 * Runs in the page, before its own scripts. Playwright sends only the source text, so the function
 * may use nothing of this module, just globals.
 */
function countTextures(): void {
  const gl = WebGL2RenderingContext.prototype
  const { createTexture, deleteTexture } = gl
  Object.assign(window, { textures: new Set() })
  gl.createTexture = function () {
    const texture = createTexture.call(this)
    textures.add(texture)
    return texture
  }
  gl.deleteTexture = function (texture) {
    textures.delete(texture as WebGLTexture)
    deleteTexture.call(this, texture)
  }
}

beforeAll(async () => {
  server = await createServer({
    configFile: false,
    root: dirname(import.meta.dirname),
    publicDir: '.build/public',
    cacheDir: '.build/gallery',
    logLevel: 'error',
    server: { port: 0, hmr: false },
    optimizeDeps: { entries: ['ui/index.html'] },
  })
  await server.listen()
  browser = await launchBrowser()
  page = await openPage(browser, { viewport: { width: 1280, height: 600 } })
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message))
  await page.addInitScript(countTextures)
  await page.goto(`${server.resolvedUrls?.local[0]}ui/`)
  await page.locator('body[data-ready]').waitFor()
})

// Takes the errors out while comparing, so that those of one test do not fail the next as well.
afterEach(() => expect(errors.splice(0)).toEqual([]))

afterAll(async () => {
  await browser?.close()
  await server?.close()
})

/**
 * Waits until the link is marked as chosen and then for one more animation frame, before callers
 * measure or click anything.
 */
async function choose(address: string): Promise<void> {
  const link = `a[href$="#${encodeURIComponent(address)}"]`
  await page.click(link)
  await page.locator(`${link}.chosen`).waitFor()
  await page.evaluate(() => new Promise(requestAnimationFrame))
}

/** The middle of that object in the first of the shown ones, in pixels of the page. */
async function placeOf(names: string): Promise<[x: number, y: number]> {
  // The source of sightsUnder is sent into the page and run there on the first shown item;
  // findSight then searches the result on this side.
  const sight = findSight(await page.evaluate(`(${sightsUnder})(shown[0].node)`), names)
  const canvas = await page.locator('canvas').boundingBox()
  if (!sight || !canvas) throw new Error(`"${names}" is not to be seen`)
  // Sights are measured in parts of the canvas: x 0.25 on a canvas 1280 wide lies 320 pixels from
  // its left edge.
  return [canvas.x + sight.x * canvas.width, canvas.y + sight.y * canvas.height]
}

async function drag(names: string, dx: number, dy: number): Promise<void> {
  const [x, y] = await placeOf(names)
  await page.mouse.move(x, y)
  await page.mouse.down()
  await page.mouse.move(x + dx, y + dy, { steps: 8 })
  await page.mouse.up()
}

test('a click ticks a box, and the wheel scrolls through the pages of an item', async () => {
  await choose('Agreement/AgreeUI')
  await page.mouse.click(...(await placeOf('btnCheck')))
  // One entry for each page of the item: only the box on the first was clicked, so the one on the
  // second must stay clear.
  expect(await page.evaluate(() => shown.map((screen) => screen.getChild<FuiButton>('btnCheck')?.selected).slice(0, 2))).toEqual([true, false])

  await page.mouse.move(250, 10)
  await page.mouse.wheel(0, 120)
  await expect.poll(() => page.evaluate(() => sheet.scrollPane?.posY)).toBeGreaterThan(0)
})

test('Chinese words come from an input method into a field, and are drawn when it is left', async () => {
  await choose('Feedback/MainUI')
  const [x, y] = await placeOf('txtDesc')
  const picture = () => page.screenshot({ clip: { x: x - 150, y: y - 70, width: 300, height: 140 } })
  const empty = await picture()
  await page.mouse.click(x, y)
  await page.locator('textarea:focus').waitFor()
  const inputMethod = await page.context().newCDPSession(page)
  // The Latin letters are an unfinished composition, which insertText then replaces with the
  // chosen characters, as an input method does.
  await inputMethod.send('Input.imeSetComposition', { text: 'denglong', selectionStart: 8, selectionEnd: 8 })
  await inputMethod.send('Input.insertText', { text: '灯笼太暗了' })
  await page.mouse.click(250, 10)
  await page.locator('textarea').waitFor({ state: 'detached' })
  expect(await page.evaluate(() => shown[0].getChild('txtDesc')?.text)).toBe('灯笼太暗了')
  await expect.poll(async () => (await picture()).equals(empty)).toBe(false)
})

test('a drag scrolls the list that it begins on, not the sheet, and moves a slider', async () => {
  await choose('Feedback/MainUI')
  await drag('lstOption', 0, -60)
  const places = await page.evaluate(() => [shown[0].getChild<FuiList>('lstOption')?.scrollPane?.posY, sheet.scrollPane?.posY])
  expect(places[0]).toBeGreaterThan(50)
  expect(places[1]).toBe(0)

  await choose('commui/buyMoreWindow')
  await drag('slider/grip', 300, 0)
  const slider = await page.evaluate(() => {
    // Searches depth first and does not look inside a slider it has found; an object without
    // children adds nothing.
    const find = (within: FuiComponent): FuiSlider[] =>
      within.children?.flatMap((one) => (one.name === 'slider' ? [one as FuiSlider] : find(one as FuiComponent))) ?? []
    const [{ value, max }] = find(shown[0])
    return { value, max }
  })
  expect(slider.value).toBe(slider.max)
})

test('every item is shown without a fault', async () => {
  await page.setViewportSize(TINY)
  const counts = await page.evaluate(async () => {
    const found: number[] = []
    for (const { hash } of document.querySelectorAll('a')) {
      location.hash = hash
      // Setting the hash fires its event later, so the listener is still in time. A hash equal to
      // the present one would fire none and leave this waiting.
      await new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }))
      await new Promise(requestAnimationFrame)
      found.push(shown.length)
    }
    return found
  })
  expect(counts.length).toBeGreaterThan(100)
  expect(counts).not.toContain(0)
})

test('200 screens with words of their own leave no textures on the graphics device', async () => {
  await page.setViewportSize(TINY)
  await choose('Feedback/MainUI')
  const [first, last] = await page.evaluate(async () => {
    const counts: number[] = []
    for (let i = 0; i < 200; i++) {
      dispatchEvent(new HashChangeEvent('hashchange'))
      // Large texts, so that all of them together would fill several pages.
      Object.assign(shown[0].getChild('txtDesc') as object, { fontSize: 400, text: `${i}号` })
      await new Promise(requestAnimationFrame)
      counts.push(textures.size)
    }
    // The count after the sixth screen and the one after the last: once the first few have settled
    // it, 194 more must not raise it.
    return [counts[5], counts[199]]
  })
  // Without this, a counter that never counts would pass with 0 and 0.
  expect(first).toBeGreaterThan(1)
  expect(last).toBeLessThanOrEqual(first)
})

test('full storage is reported, and counts for the visit', async () => {
  const answers = await page.evaluate(`import('/src/platform/engine/storage.ts').then(({ storage }) =>
    [storage.setItem('name', '阿萤'), storage.setItem('name', 'x'.repeat(20e6)), storage.getItem('name').length])`)
  // 20 million characters exceed the browser's quota, so setItem answers false, yet getItem
  // returns the new long value instead of the old name.
  expect(answers).toEqual([true, false, 20e6])
})
