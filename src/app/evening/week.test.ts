/** A player who comes back every evening. What he has seen and taken changes the lobby, and so does time. */
import { afterAll, expect, it } from 'vitest'
import { enterLobby, loadAllCode } from '#app/testing'
import { closeScreens } from '#app/tour/closeScreens'
import { readScreen } from '#app/tour/readScreen'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS } from '#common/durations'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { fuiConfig } from '#platform/ui/config'
import type { Sight } from '#platform/ui/sights'
import { sightsUnder } from '#platform/ui/sights'

const GIFT: string = UIDefine.SevenDaysLogin
/** One more than there are login gifts, so that their icon goes at last. */
const EVENINGS = 9

// With the whole packages, because every picture can take taps.
fuiConfig.skipsOptional = false
await loadAllCode()
const client = await enterLobby()
const { tester, ports, server, player } = client
afterAll(() => client.close())

interface Icon extends Pick<Sight, 'x' | 'y'> {
  name: string
  /** What it opens. The second center of activities is the same module as the first. */
  module: string
}

/** All that are shown, from back to front. */
function icons(): Icon[] {
  return sightsUnder(app.scene.root).flatMap(({ path, x, y }) => {
    const [name = '', module] = /^(\w+?)2?IconMediator$/.exec(path.at(-1)!) ?? []
    return module ? { name, module, x, y } : []
  })
}

async function tap({ x, y }: Pick<Sight, 'x' | 'y'>): Promise<void> {
  const { width, height } = app.getCanvasSize()
  ports.input.tap(x * width, y * height)
  await tester.wait(500)
}

async function takeGift(day: number): Promise<void> {
  for (const name of day === 2 ? ['day2Select', 'btnGetJianying'] : [`day${day}`]) await tester.tap(name)
  await tester.wait(1000)
}

async function backToLobby(): Promise<void> {
  closeScreens()
  await tester.wait(1000)
  // The picture of a new role or skin goes with a tap.
  if (readScreen().has('CommHint/SkinHintCom')) await tap({ x: 0.5, y: 0.95 })
}

/** The page stays open, and the device sleeps. */
async function sleepUntilTomorrow(): Promise<void> {
  ports.clock.setWall(ports.clock.wall() + DAY_MS)
  server.game.drop(player)
  await tester.until(() => !server.game.isOnline(player))
  await tester.until(() => server.game.isOnline(player))
  await tester.wait(2000)
  await backToLobby()
}

it('on each evening, every icon of the lobby opens its own screen', async () => {
  const opened = new Set<string>()
  const wrong: string[] = []
  await tester.wait(2000)
  for (let evening = 1; evening <= EVENINGS; evening++) {
    for (const { name, module } of icons()) {
      // They move up when one of them goes.
      const icon = icons().find((one) => one.name === name)
      if (!icon) continue
      await tap(icon)
      if (ModuleMgr.moduleIsOpen(module)) opened.add(name)
      else wrong.push(`evening ${evening}: ${name}`)
      if (module === GIFT) await takeGift(evening)
      await backToLobby()
    }
    await sleepUntilTomorrow()
  }
  expect(wrong).toEqual([])
  expect([...opened]).toEqual(expect.arrayContaining([GIFT, UIDefine.NewPlayerTask, UIDefine.ActivityCenter2].map((id) => `${id}IconMediator`)))
  expect(client.errors).toEqual([])
})
