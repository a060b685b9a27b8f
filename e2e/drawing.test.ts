/*
 * Builds and serves a page full of sample nodes, and checks in a real browser what they look like
 * by reading single pixels from screenshots. Wanted colours go to misses, which gets the pixels
 * from colorsAt and returns a text for each that differs, so an empty list means success. Each of
 * the two groups loads the page anew, and its tests share that page with all that earlier ones
 * changed, so their order matters. Complaints of the page and its console gather in one list,
 * which has to be empty after each test.
 */
import type { AddressInfo } from 'node:net'
import { dirname } from 'node:path'
import type { Browser, Page } from 'playwright-core'
import type { PreviewServer } from 'vite'
import { build, preview } from 'vite'
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest'
import { WebSocketServer } from 'ws'
import { usedPartsOnly } from '../scripts/leanSite'
import { launchBrowser } from './findBrowser'
import type { Drawing } from './pages/drawing'
import { openPage } from './Visitor'

/**
 * Exists only in the browser's page. It can be used inside functions that are handed to evaluate
 * or waitForFunction, but not in the test's own code.
 */
declare const drawing: Drawing

/** A node by its name and a way from there, y up; the name "" is the lower left corner of the screen. */
type Spot = [name: string, x?: number, y?: number]

const BACK = '#283450'
const FRAME = '#b5651d'
const PAPER = '#daab72'
const ARROW = '#104080'

let server: PreviewServer
let browser: Browser
let page: Page
/** A program that doesn't compile and a refused draw call only show in the console. */
const complaints: string[] = []

beforeAll(async () => {
  // Built like the site, so that a part of the drawing library that the build leaves out by mistake is missing here too.
  const config = { configFile: false, root: dirname(import.meta.dirname), publicDir: '.build/public', logLevel: 'error' } as const
  const output = { outDir: '.build/drawing', target: 'es2022', rolldownOptions: { input: 'e2e/pages/drawing.html' } }
  await build({ ...config, plugins: [usedPartsOnly('pixi.js')], build: output })
  // Port 0 lets the system choose a free one; open reads the resulting address from the server.
  server = await preview({ ...config, build: output, preview: { port: 0 } })
  browser = await launchBrowser()
  page = await openPage(browser, { viewport: { width: 1280, height: 720 } })
  page.on('pageerror', (error) => complaints.push(error.message))
  // Other messages are ignored; only warnings and errors that mention the drawing library, a
  // shader or WebGL count.
  page.on('console', (message) => {
    if (/pixi|shader|GL_INVALID|WebGL: /i.test(message.text()) && ['warning', 'error'].includes(message.type())) complaints.push(message.text())
  })
})

// Taking the entries out while comparing keeps one test's complaint from failing the tests after
// it.
afterEach(() => expect(complaints.splice(0)).toEqual([]))

afterAll(async () => {
  // Either may be undefined if the setup failed halfway, and then this must not hide the first
  // error with another.
  await browser?.close()
  await server?.close()
})

async function open(query: string): Promise<void> {
  await page.goto(`${server.resolvedUrls?.local[0]}e2e/pages/drawing.html${query}`)
  await page.waitForFunction(() => 'drawing' in window)
}

/** Red, green and blue of what the screen shows in the next frame. */
async function colorsAt(...spots: Spot[]): Promise<number[][]> {
  // Waits for two more frames: from a count of 100 until 102. Frame 101 may have begun before the
  // latest change, so it isn't relied on.
  const frame = await page.evaluate(() => drawing.app.frameCount)
  await page.waitForFunction((before) => drawing.app.frameCount > before + 1, frame)
  const shot = (await page.screenshot()).toString('base64')
  return page.evaluate(
    async ({ shot, spots }) => {
      const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${shot}`)).blob())
      // The size must be that of the page's window, so that one pixel of the screenshot is one
      // pixel here.
      const context = new OffscreenCanvas(1280, 720).getContext('2d', { willReadFrequently: true })!
      context.drawImage(picture, 0, 0)
      return spots.map(([name, x = 0, y = 0]) => {
        // Looks for the name from the top of the scene, then inside the yard. An empty name gives
        // no node, and the spot then counts from the corner of the screen.
        const node = name ? (drawing.app.scene.find(name) ?? drawing.app.scene.find(`yard/${name}`)!) : null
        const from = node?.toWorld(0, 0) ?? { x: 0, y: 0 }
        // World coordinates go up from the lower edge, while rows of a picture go down from the
        // upper one. So y 0 is row 719, and y 470 is row 249.
        return [...context.getImageData(from.x + x, 719 - from.y - y, 1, 1).data.subarray(0, 3)]
      })
    },
    { shot, spots },
  )
}

/** The spots whose colour isn't near the wanted one. */
async function misses(...wanted: [color: string, ...Spot][]): Promise<string[]> {
  const colors = await colorsAt(...wanted.map(([, ...spot]) => spot))
  return wanted.flatMap(([color, ...spot], i) => {
    // Each channel may be off by 8. For #757575, which is 117 in each, 109 to 125 pass.
    const isNear = [...Buffer.from(color.slice(1), 'hex')].every((part, channel) => Math.abs(part - colors[i][channel]) <= 8)
    return isNear ? [] : [`${spot.join(' ')}: #${Buffer.from(colors[i]).toString('hex')} instead of ${color}`]
  })
}

/**
 * One channel is enough where a test compares brightness and not colours.
 */
const reds = async (...spots: Spot[]) => (await colorsAt(...spots)).map(([red]) => red)

test('a page that is busy drawing still knows when a message arrived', async () => {
  // Sends each message straight back, so the page gets an answer as soon as it has sent something.
  const host = new WebSocketServer({ port: 0 }).on('connection', (peer) => peer.on('message', (bytes) => peer.send(bytes)))
  const { port } = host.address() as AddressInfo
  await open('')
  const echo = () =>
    page.evaluate(
      (url) =>
        new Promise<[number, number]>((resolve, reject) => {
          const socket = drawing.sockets.open(url, undefined, {
            open() {
              // A view of the last 5 of 8 bytes. The echo must have 5, which shows that the view
              // is sent and not the whole buffer behind it.
              socket.send(new Uint8Array(8).subarray(3))
              const busyUntil = performance.now() + 500
              // Blocks the page for half a second, so that the echo arrives while no handler can
              // run. The delay that is then reported as "late" must be above 200 ms.
              while (performance.now() < busyUntil);
            },
            message: (data, late = 0) => resolve([data.byteLength, late]),
            error: reject,
            closed: reject,
          })
        }),
      `ws://localhost:${port}`,
    )
  // On a busy machine the answer may take longer than the page is busy, and then isn't late.
  await expect.poll(echo).toEqual([5, expect.toSatisfy((late: number) => late > 200)])
  host.close()
})

test('taps hit their nodes, too, after the window has been moved to a monitor with another density', async () => {
  const size = { width: 640, height: 360 }
  // A page of its own, because the changed density would spoil the pixel positions of the other
  // tests.
  const visitor = await openPage(browser, { viewport: size })
  await visitor.goto(`${server.resolvedUrls?.local[0]}e2e/pages/drawing.html`)
  await visitor.waitForFunction(() => 'drawing' in window)
  const monitor = await visitor.context().newCDPSession(visitor)
  await monitor.send('Emulation.setDeviceMetricsOverride', { ...size, deviceScaleFactor: 2, mobile: false })
  await visitor.evaluate(() => {
    const node = drawing.app.scene.find('simple')!
    node.setSize(80, 80)
    node.on('touch-start', () => void Object.assign(window, { isHit: true }))
  })
  // The canvas has to follow first: 640 wide at density 2 makes 1280 pixels.
  await expect.poll(() => visitor.evaluate(() => document.querySelector('canvas')?.width)).toBe(1280)
  // The mouse still counts in the window's units, so this is pixel 80, 80 of the canvas. A hit
  // test that mixes up the two misses the node.
  await visitor.mouse.click(40, 40)
  expect(await visitor.evaluate(() => 'isHit' in window)).toBe(true)
  await visitor.context().close()
})

describe('everything that can be drawn', () => {
  beforeAll(() => open(''))

  // Each row is a wanted colour, a node and the way from its origin, y up. In the last group,
  // paper is expected 6 below the middle of the flipped capture, but 5 above that of the one not
  // flipped.
  test.each<[string, [string, ...Spot][]]>([
    [
      'pictures stand upright, in slices, tiles and sectors',
      [
        [ARROW, 'simple', 14, 2],
        [PAPER, 'simple', 14, -12],
        [FRAME, 'sliced', -51, 0],
        [PAPER, 'sliced', -44, 0],
        [ARROW, 'tiled', -23, 8],
        [ARROW, 'tiled', 41, 8],
        [FRAME, 'radial: top to right', 35, 10],
        [BACK, 'radial: top to right', -35, 10],
        [BACK, 'radial: top to right', 35, -10],
        [FRAME, 'horizontal', -35, 0],
        [BACK, 'horizontal', 35, 0],
        [ARROW, 'turned 30', -9, 16],
      ],
    ],
    [
      'colours, opacity and blend factors',
      [
        ['#757575', 'gray', 35, 0],
        ['#55650e', 'tint', 35, 0],
        ['#6f4d36', 'half opacity', 35, 0],
        ['#dd996d', 'added', 35, 0],
        ['#1c1509', 'multiplied', 35, 0],
        ['#40c080', 'shapes', 30, 15],
      ],
    ],
    [
      'clips and masks nest',
      [
        [ARROW, 'clip in a clip', 20, 0],
        [BACK, 'clip in a clip', 45, 0],
        [BACK, 'clip in a clip', 20, 25],
        [BACK, 'inverted mask'],
        [FRAME, 'inverted mask', 35, 0],
        [BACK, 'inverted in a mask'],
        [FRAME, 'inverted in a mask', 34, 0],
        [BACK, 'inverted in a mask', 32, 32],
        [BACK, 'picture as mask', -28, 28],
        [ARROW, 'picture as mask', -18, 10],
      ],
    ],
    [
      'cameras and captures draw into pictures, which stand on their heads until they are flipped',
      [
        ['#003c3c', 'by another camera', 52, 0],
        [ARROW, 'by another camera', 14, 2],
        [BACK, '', 300, 90],
        ['#3050c0', 'captured', 30, 0],
        [ARROW, 'captured', 6, 1],
        [PAPER, 'captured', 6, -6],
        [PAPER, 'captured, not flipped', 6, 5],
      ],
    ],
  ])('%s', async (_title, wanted) => expect(await misses(...wanted)).toEqual([]))

  test('every word is drawn, each in its own place', async () => {
    // Looks at 55 by 17 spots, two pixels apart: x from -55 to 53, and 32 down from the given
    // height. Starting at 35 it ends at 3, and from -1 at -33, so the two areas don't overlap.
    const looksFrom = async (fromY: number): Promise<string> => {
      const area = Array.from({ length: 55 * 17 }, (_, i): Spot => ['texts', 2 * (i % 55) - 55, fromY - 2 * Math.floor(i / 55)])
      // Edges of letters are smoothed, so no exact colour can be expected. It is enough if one
      // spot is clearly red, or one clearly bright and yellowish.
      const isOutline = ([red, green, blue]: number[]) => red > 140 && green < 60 && blue < 60
      const isBright = ([red, green, blue]: number[]) => red > 230 && green > 200 && blue < 190
      const colors = await colorsAt(...area)
      return `${colors.some(isBright) ? 'bright' : ''} ${colors.some(isOutline) ? 'outlined' : ''}`.trim()
    }
    // Each area must show its own kind of text and no trace of the other.
    expect([await looksFrom(35), await looksFrom(-1)]).toEqual(['bright', 'outlined'])
  })

  test('a capture holds a covered card alone, and its pixels begin with the bottom row', async () => {
    expect(await page.evaluate(() => drawing.readCard())).toEqual([
      [300, 200],
      [255, 0, 0, 255],
      [0, 0, 255, 255],
    ])
  })

  // The two flags tell whether the edge at the side and the one below should be soft.
  test.each([
    ['BlurHorizontal', true, false],
    ['BlurVertical', false, true],
    ['GaussianBlur', true, true],
  ])('%s softens the edges that it should, and keeps the picture upright', async (name, sides, ends) => {
    // In this order: inside the picture, just beyond its side, just beyond its lower edge, and far
    // below, where even a blur must leave nothing.
    const [middle, beside, below, far] = await reds([name, 0, 10], [name, 22, 10], [name, 0, -13], [name, 0, -32])
    const isSoft = (value: number) => value > 40 && value < 128
    expect([middle, isSoft(beside), isSoft(below), far]).toEqual([255, sides, ends, 0])
  })

  test('bytes arrive row 0 first, unblended, and are replaced in place', async () => {
    expect(await misses(['#ff0000', 'bytes', 0, 2], ['#0000ff', 'bytes', 0, -2])).toEqual([])
    // Two pixels of four bytes each, green and then blue. The first one is row 0 and must show at
    // y 2, in the upper half.
    await page.evaluate(() => drawing.bytes.update(Uint8Array.of(0, 255, 0, 255, 0, 0, 255, 255)))
    expect(await misses(['#00ff00', 'bytes', 0, 2])).toEqual([])
  })

  test('particles fly their way, and leave nothing behind', async () => {
    // Particles need time to get there, hence the poll. The two background spots make sure that
    // they don't spread to the side or beyond their reach.
    await expect.poll(() => misses(['#00ff00', 'particles', -20, 0], [BACK, 'particles', -45, 30], [BACK, 'particles', -62, 0])).toEqual([])
    await page.evaluate(() => drawing.jet.stop())
    await page.waitForFunction(() => drawing.jet.stopped)
    expect(await misses([BACK, 'particles', -20, 0], [BACK, 'particles', 10, 0])).toEqual([])
  })

  test('a film that could not be loaded is asked for again when it is to play', async () => {
    // Records a film in the page and brings it here as plain numbers, since evaluate can't return
    // a buffer as it is.
    const bytes = await page.evaluate(async () => [...new Uint8Array(await (await fetch(await drawing.film.record())).arrayBuffer())])
    let isThere = false
    // The switch is read at each request: the first is refused, and those after the change get the
    // film.
    await page.route('**/late.webm', (route) => (isThere ? route.fulfill({ body: Buffer.from(bytes), contentType: 'video/webm' }) : route.abort()))
    await page.evaluate(() => void Object.assign(drawing.film.player, { source: { url: 'late.webm' } }))
    await page.waitForFunction(() => drawing.film.events.length > 0)
    isThere = true
    await page.evaluate(() => drawing.film.player.play())
    await page.waitForFunction(() => drawing.film.events.includes('completed'))
    // Also empties the list. The next test waits for its first event and would otherwise find the
    // old ones.
    expect(await page.evaluate(() => drawing.film.events.splice(0))).toEqual(['failed', 'ready-to-play', 'completed'])
  })

  test('a film covers its node, sends its events and is removed with the node', async () => {
    await page.evaluate(async () => {
      drawing.film.player.source = { url: await drawing.film.record() }
    })
    await page.waitForFunction(() => drawing.film.events.length > 0)
    // Clicked before it plays, so the events must come in the order ready, clicked, completed.
    await page.click('video')
    await page.evaluate(() => drawing.film.player.play())
    await page.waitForFunction(() => drawing.film.events.includes('completed'))
    expect(await page.evaluate(() => [drawing.film.events, drawing.film.player.isPlaying()])).toEqual([['ready-to-play', 'clicked', 'completed'], false])
    // Three spots: the film's middle, 30 above it, and one near the lower edge of the screen. Kept
    // in proportion, the film covers only the first; stretched to its node, the second as well; on
    // the full screen, all three.
    const yellows = async () => (await colorsAt(['film'], ['film', 0, 30], ['', 640, 60])).map(([red, , blue]) => red > 200 && blue < 60)
    expect(await yellows()).toEqual([true, false, false])
    await page.evaluate(() => void Object.assign(drawing.film.player, { keepAspectRatio: false }))
    expect(await yellows()).toEqual([true, true, false])
    await page.evaluate(() => void Object.assign(drawing.film.player, { fullScreen: true }))
    expect(await yellows()).toEqual([true, true, true])
    await page.evaluate(() => drawing.film.player.node.destroy())
    expect(await page.locator('video').count()).toBe(0)
  })
})

describe('a yard at night', () => {
  // Grays of 128, 111 and 32. With the tolerance of 8, lit means 120 to 136 and glow 103 to 119,
  // so the two can't be confused.
  const LIT = '#808080'
  const GLOW = '#6f6f6f'
  const DARK = '#202020'

  beforeAll(() => open('?lighting'))

  test('lamps shine as far as they reach and no wall stops them, the flashlight ahead and faintly all around', async () => {
    // These spots have no node and count from the lower left corner of the screen.
    const flashlight = await misses([LIT, '', 560, 470], [DARK, '', 640, 490], [GLOW, '', 300, 360], [DARK, '', 480, 660], [DARK, '', 1279, 719])
    const lamps = await misses(['#3838d7', '', 100, 100], [DARK, '', 190, 100], ['#d73838', '', 120, 480], [DARK, '', 120, 600])
    expect([...flashlight, ...lamps]).toEqual([])
  })

  test('each material reacts to light in its own way; variants use their material but have values of their own', async () => {
    // The pairs matter: in the dark the viewer keeps a gray of 140, where another node falls to
    // 32.
    const wrong = await misses(
      ['#ffffff', 'other, lit'],
      [DARK, 'other, dark'],
      ['#ffffff', 'viewer, lit'],
      ['#8c8c8c', 'viewer, dark'],
      ['#404040', 'roof'],
      ['#ffffff', 'same colour'],
      ['#00ff80', 'changed colour'],
      ['#969696', 'changed and gray'],
      ['#9d2020', 'fog'],
      ['#a0a0a0', 'no normals'],
    )
    expect(wrong).toEqual([])
  })

  test('slopes that face the lamp are brighter, also on a turned sprite', async () => {
    const [facing, averted, upper, lower] = await reds(['ridge', -15, 0], ['ridge', 15, 0], ['ridge, turned', 0, 15], ['ridge, turned', 0, -15])
    // The darker of the bright sides must be above 170 and the brighter of the dark sides below
    // 110, which leaves a gap of at least 60 between them.
    expect(Math.min(facing, upper)).toBeGreaterThan(170)
    expect(Math.max(averted, lower)).toBeLessThan(110)
  })

  test('grass leans by its own vertices, with its roots in place and without its neighbours on the page', async () => {
    expect(await misses(['#000000', 'grass', 4, 25], ['#00ff00', 'grass', -28, 25])).toEqual([])
    await page.evaluate(() => {
      const { grass } = drawing.lighting
      grass.setSwingAncor(0.5, 0.5)
      grass.setUvOffset(0.2, 0)
      grass.setProgress(0.5)
    })
    // The green that was at -28 has moved to 4, and the ground shows where it stood. The spot at
    // the bottom is still black, so the roots haven't moved.
    expect(await misses(['#00ff00', 'grass', 4, 25], ['#000000', 'grass', 4, -28], [LIT, 'grass', -28, 25])).toEqual([])
  })

  test('water moves with the time', async () => {
    const spots = [-20, -10, 0, 10, 20].map((y): Spot => ['water', y, y])
    const before = await reds(...spots)
    // Time is set by hand on the class, so the change doesn't depend on how long the test takes.
    await page.evaluate(() => void Object.assign(drawing.lighting.Material, { time: 1 }))
    expect(await reds(...spots)).not.toEqual(before)
    expect(Math.min(...before)).toBeGreaterThan(200)
  })

  test('the finer shadow has softer edges', async () => {
    const [hard] = await reds(['', 620, 480])
    // Compares the same spot at the shadow's edge before and after. The setting stays on for the
    // tests that follow.
    await page.evaluate(() => drawing.lighting.material('2dShadow_sampler').setProperty('useHighShadow', 1))
    const [soft] = await reds(['', 620, 480])
    expect(soft - hard).toBeGreaterThan(10)
  })

  test("the flashlight's picture counts; without the switch the viewer glows all around, once the material is set again", async () => {
    await page.evaluate(() => {
      const map = drawing.lighting.map.getMaterial()
      // Only the upper half of the texture is white.
      drawing.bytes.update(Uint8Array.of(255, 255, 255, 255, 0, 0, 0, 255))
      map.setProperty('lightImg', drawing.bytes)
      // Has no effect yet: the next check still finds the glow at 280, 300. Only when the material
      // is set again does that spot become fully lit.
      map.define('USE_LIGHT_IMG', false)
    })
    expect(await misses([LIT, '', 560, 470], [DARK, '', 650, 230], [GLOW, '', 280, 300])).toEqual([])
    await page.evaluate(() => drawing.lighting.map.setMaterial(drawing.lighting.map.getMaterial()))
    expect(await misses([LIT, '', 520, 240], [LIT, '', 280, 300], [DARK, '', 640, 490])).toEqual([])
  })

  test('without a lighting map, as in the lobby, everything is lit', async () => {
    await page.evaluate(() => {
      // Has to be the last test, since the map's target is gone afterwards. The spot at 640, 490,
      // dark in the first test of this group, must now be lit.
      drawing.lighting.map.node.active = false
      drawing.lighting.target.destroy()
    })
    expect(await misses(['#ffffff', 'other, dark'], ['#ffffff', 'viewer, dark'], [LIT, '', 640, 490])).toEqual([])
  })
})
