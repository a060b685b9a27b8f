/*
 * Drives a browser through a page served by Vite and checks text entry, fonts and web text there.
 * Input goes in through Playwright or the DevTools protocol, and results are read from the page's
 * global `writing`. All tests but the last share one page and run in order: the second expects the
 * text that the first has typed, and the fourth takes off the filter that the third has put on.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import type { Browser, CDPSession, Page } from 'playwright-core'
import type { ViteDevServer } from 'vite'
import { createServer } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Label } from '#platform/engine/render/Label'
import type { EditBox } from '#platform/engine/widgets/EditBox'
import type { WebView } from '#platform/engine/widgets/WebView'
import { launchBrowser } from './findBrowser'
import { openPage } from './Visitor'

/**
 * Exists only in the page. Callbacks given to `evaluate` and `waitForFunction` run there, so they
 * can use it but no variable of this file.
 */
declare const writing: { box: EditBox; label: Label; view: WebView; log: string[] }

let server: ViteDevServer
let browser: Browser
let page: Page
let inputMethod: CDPSession

const styles = createRequire(import.meta.url).resolve('@fontsource/noto-sans-sc/500.css')
/**
 * Pairs each font file with the `unicode-range` that follows it in the style sheet. The lazy
 * middle part stops at the nearest range, so no file gets that of a later one.
 */
const slices = [...readFileSync(styles, 'utf8').matchAll(/files\/([^)]+\.woff2)\)[\s\S]*?unicode-range: ([^;]+);/g)].map(([, file, range]) => [file, range])

/** A font whose every slice waits until it is needed. */
const bundles: Record<string, unknown> = {
  'bundles.json': { fonts: '1' },
  'index.json': { name: 'fonts', version: '1', assets: [['whole', 'json', 'whole.json']] },
  'whole.json': { 'Noto Sans SC': slices },
}

beforeAll(async () => {
  server = await createServer({
    configFile: false,
    root: dirname(import.meta.dirname),
    cacheDir: '.build/journeys',
    logLevel: 'error',
    server: { port: 0, hmr: false },
    optimizeDeps: { entries: ['e2e/pages/writing.html'] },
  })
  await server.listen()
  browser = await launchBrowser()
  page = await openPage(browser, { viewport: { width: 1280, height: 720 } })
  // Has to stand before `goto`, or the page's first requests would miss it. Names in `bundles` get
  // their JSON; any other is read as a font file of the package.
  await page.route('**/bundles/**', (route) => {
    const file = new URL(route.request().url()).pathname.split('/').at(-1) as string
    return file in bundles ? route.fulfill({ json: bundles[file] }) : route.fulfill({ path: join(dirname(styles), 'files', file) })
  })
  // Port 0 lets the system pick a free port, so the address is known only after `listen`.
  await page.goto(`${server.resolvedUrls?.local[0]}e2e/pages/writing.html`)
  await page.waitForFunction(() => 'writing' in window)
  inputMethod = await page.context().newCDPSession(page)
})

afterAll(async () => {
  await browser?.close()
  await server?.close()
})

function compose(text: string): Promise<unknown> {
  // Puts the caret behind the composed text, for 'deng' at 4, and commits nothing.
  return inputMethod.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
}

test('text of an input method arrives when it is committed, also by a press beside the field', async () => {
  await page.evaluate(() => writing.box.focus())
  await compose('deng')
  // Composing alone must not report `text-changed`. The entry ends in a space because the text is
  // still empty.
  expect(await page.evaluate(() => writing.log)).toEqual(['editing-did-began '])
  await inputMethod.send('Input.insertText', { text: '灯' })
  await page.keyboard.press('Enter')
  await compose('火')
  // The press has to commit 火 before the editing ends, so `text-changed` comes before
  // `editing-did-ended`.
  await page.mouse.click(640, 600)
  expect(await page.evaluate(() => [...writing.log, document.activeElement?.id])).toEqual([
    'editing-did-began ',
    'text-changed 灯',
    'editing-return 灯',
    'text-changed 灯火',
    'editing-did-ended 灯火',
    'game',
  ])
})

test('what is being composed stays when the game empties the field, and a key that was held before writes nothing', async () => {
  await page.keyboard.down('d')
  await page.evaluate(() => writing.box.focus())
  // The key is already down, so Playwright sends this as a repeat, now with the field focused. It
  // must not add a "d" to 灯火.
  await page.keyboard.down('d')
  await page.keyboard.up('d')
  expect(await page.evaluate(() => writing.box.string)).toBe('灯火')
  await compose('wan')
  // Empties the text in the middle of a composition. 灯火 has to go while the composition lives on,
  // so that committing 晚 and typing "d" give 晚d.
  await page.evaluate(() => {
    writing.box.string = ''
  })
  await inputMethod.send('Input.insertText', { text: '晚' })
  await page.keyboard.type('d')
  expect(await page.evaluate(() => writing.box.string)).toBe('晚d')
  await page.evaluate(() => writing.box.blur())
})

test('a filter that rewrites the text leaves the caret where the player types', async () => {
  await page.evaluate(() => {
    const { box } = writing
    box.string = '火'
    box.node.on('text-changed', () => {
      box.string = box.string.replace('x', '')
    })
    box.focus()
  })
  // From the start of 火, "x" gives x火, which the filter turns back into 火. The caret must still be
  // at 0 then, so that "y" gives y火; at the end it would give 火y.
  await page.keyboard.press('Home')
  await page.keyboard.type('xy')
  expect(await page.evaluate(() => writing.box.string)).toBe('y火')
})

test('the caret stays where the player types, also when the game limits the text after each change', async () => {
  await page.evaluate(() => {
    writing.box.blur()
    // Otherwise the filter of the test before would go on rewriting the text.
    writing.box.node.offAll()
    writing.box.string = '灯下见'
    writing.box.node.on('text-changed', () => {
      // Six characters never reach the limit, but the assignment itself, made during each change,
      // could move the caret.
      writing.box.string = writing.box.string.slice(0, 40)
    })
    writing.box.focus()
  })
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.type('ab')
  await page.keyboard.insertText('月')
  expect(await page.evaluate(() => writing.box.string)).toBe('灯下ab月见')
})

test('characters that the page lacks are fetched, and the text is measured anew', async () => {
  const before = await page.evaluate(() => {
    writing.label.fontSize = 100
    writing.label.string = '龘'
    return document.fonts.size
  })
  // One full-width character at size 100 is 100 wide. Waiting for the width as well shows that the
  // label was measured again after the font had come.
  await page.waitForFunction((size) => document.fonts.size > size && Math.round(writing.label.node.width) === 100, before)
})

test('a text of the web gets the characters that it needs from the page', async () => {
  await page.evaluate(() => writing.view.setBody('<span style="font:100px Noto Sans SC">饕餮</span>'))
  // Two characters of 100px make 200. Until the frame and its fonts exist, the result is falsy and
  // the wait goes on.
  await page.waitForFunction(() => {
    const frame = document.querySelector('iframe')?.contentDocument
    return frame && frame.fonts.size > 0 && frame.querySelector('span')?.offsetWidth === 200
  })
})

test('a text of the web is shown without its scripts', async () => {
  await page.evaluate(() =>
    writing.view.setBody('<p>用户协议</p><script>document.body.append("ran")</script><img src="data:," onerror="document.body.append(1)">'),
  )
  const frame = page.frameLocator('iframe')
  // The text has to be there first, or the check below could read an empty body.
  await frame.getByText('用户协议').waitFor()
  expect(await frame.locator('body').innerText()).toBe('用户协议')
})

test("a phone's keyboard that takes room from the page leaves the game as large as it was, and the field in sight", async () => {
  const phone = await openPage(browser, { viewport: { width: 844, height: 390 }, userAgent: 'Mozilla/5.0 (Linux; Android 14) Mobile', hasTouch: true })
  const look = () =>
    phone.evaluate(() => {
      // Without an `input` in the page, the body is measured instead. Rounding down forgives a
      // fraction of a pixel at the lower edge.
      const { top, bottom } = (document.querySelector('input') ?? document.body).getBoundingClientRect()
      return [document.querySelector('canvas')?.clientHeight, top >= 0 && Math.floor(bottom) <= innerHeight, scrollY > 0]
    })
  await phone.goto(page.url())
  await phone.waitForFunction(() => 'writing' in window)
  // A tap elsewhere begins the editing. The system's buttons then stand beside the page.
  await phone.evaluate(() => writing.label.node.setSize(300, 100))
  await phone.evaluate(() => writing.label.node.on('touch-end', () => writing.box.focus()))
  await phone.touchscreen.tap(180, 150)
  await phone.setViewportSize({ width: 796, height: 180 })
  // The canvas keeps its 390 though only 180 are left, and the page scrolls to show the field.
  // Polled, because the layout may follow the resize later.
  await expect.poll(look).toEqual([390, true, true])
  await phone.evaluate(() => writing.box.blur())
  // The editing is over but the window is still 180 high: the canvas must not shrink in between.
  expect(await phone.evaluate(() => document.querySelector('canvas')?.clientHeight)).toBe(390)
  await phone.setViewportSize({ width: 844, height: 390 })
  await expect.poll(look).toEqual([390, true, false])
  // A phone may be unfolded and folded meanwhile.
  for (const [width, height] of [
    [829, 690],
    [882, 344],
  ]) {
    await phone.touchscreen.tap(180, 150)
    await phone.setViewportSize({ width, height })
    // Here the canvas has to follow, even during editing. The second size is lower too, 344 after
    // 690, but must not be taken for a keyboard.
    await expect.poll(look).toEqual([height, true, false])
    await phone.evaluate(() => writing.box.blur())
  }
  await phone.context().close()
})
