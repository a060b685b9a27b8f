/** The settings of a battle, opened over the lobby. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { Site } from './Site'
import type { Visitor } from './Visitor'

/** Only a battle has a button for its settings, so they are opened by the module manager, which an import of the page's own scripts returns. */
const OPEN = `(async () => {
  const scripts = await Promise.all([...document.querySelectorAll('link[rel=modulepreload]')].map((link) => import(link.href)))
  scripts.flatMap(Object.values).find((one) => one?.name === 'ModuleMgr').openModule('BattleSettingModule', true)
})()`

let site: Site
let player: Visitor

beforeAll(async () => {
  site = await Site.open()
  player = await site.visit()
})
afterAll(() => site.close())

async function openSettings(): Promise<void> {
  await player.find('btnStartGame')
  await player.page.evaluate(OPEN)
  await player.find('settingList')
}

/** Every switch, tab and slider shows its state by the pictures that it has, and by where they stand. */
async function look(): Promise<string[]> {
  const sights = (await player.sights()).filter(({ path }) => path.includes('settingList'))
  return sights.map(({ path, x }) => `${path.slice(path.indexOf('settingList') + 2).join('/')} ${x.toFixed(2)}`)
}

/** What is shown when nothing moves from one frame to the next. */
async function shown(): Promise<string[]> {
  for (let before = await look(); ; ) {
    await player.page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))))
    const now = await look()
    if (now.join() === before.join()) return now
    before = now
  }
}

const stored = (name: string) => player.page.evaluate((ending) => Object.entries(localStorage).find(([key]) => key.endsWith(ending))?.[1], name)

it('sound, frame rate and joystick are changed with the mouse, and are the same after a reload', async () => {
  await player.logIn()
  await openSettings()
  const atFirst = await shown()

  for (const name of ['btnBgSound', 'btnFrame', 'btnOp0']) await player.tap(name)
  const { mouse } = player.page
  const { width, height } = player.page.viewportSize()!
  for (const [slider, to] of Object.entries({ muteSlider: 1, joystickSlider: 0 })) {
    const { x, y } = await player.find(`${slider}/grip`)
    await mouse.move(x * width, y * height)
    await mouse.down()
    await mouse.move(to * (width - 1), y * height, { steps: 4 })
    await mouse.up()
  }
  const values = () => Promise.all(['soundBg', 'effectVolume', 'WispframeRate', 'joystickMode', 'WheelSideDistance'].map(stored))
  await expect.poll(values).toEqual(['close_music', '1', 'frame_30_test', 'Free', '0'])
  const chosen = await shown()
  expect(chosen).not.toEqual(atFirst)

  await player.page.reload()
  await player.logInAgain()
  await openSettings()
  await expect.poll(look).toEqual(chosen)
  expect(player.errors).toEqual([])
})
