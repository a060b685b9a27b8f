/*
 * Runs the startup load on headless ports and checks its order, progress and retry, then the touch
 * ripples. A wrapped `readText` records which bundle indexes are requested and can make the common
 * one fail, while `prepare` turns the static callbacks into one list. The second test relies on
 * the first, whose successful load registers the touch listener and the package that ripples are
 * made from.
 */
import { expect, it } from 'vitest'
import { GlobalValue } from '#common/GlobalValue'
import { StartupResPrepareMgr } from '#framework/load/StartupResPrepareMgr'
import { bindToCommUi, bindToKind } from '#framework/load/uiClasses'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'

class GameButton extends FuiButton {}
class Backdrop extends FuiComponent {}

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
ports.clock.frame()
const root = FuiRoot.create()

const { readText } = ports.assets
const asked: string[] = []
let isOffline = true
ports.assets.readText = (url) => {
  // The folder right before `/index.json` is the bundle's name. For other addresses `name` stays
  // undefined and nothing is recorded.
  const [, name] = /([^/]+)\/index\.json$/.exec(url) ?? []
  if (name) asked.push(name)
  return isOffline && name === 'commui' ? Promise.reject(new Error('offline')) : readText.call(ports.assets, url)
}

/** The fractions that were reported; a failure ends them. */
async function prepare(): Promise<(number | string)[]> {
  const log: (number | string)[] = []
  let over = false
  const end = (word: string) => {
    log.push(word)
    over = true
  }
  StartupResPrepareMgr.progressCallback = (fraction) => log.push(fraction)
  StartupResPrepareMgr.completeCallback = () => end('complete')
  StartupResPrepareMgr.failCallback = (error) => end(error.message)
  StartupResPrepareMgr.startLoad()
  await ports.clock.until(() => over)
  return log
}

it('loads the common package, then one bundle after another, and can be started again after a failure', async () => {
  // Bound before the load, because `initFui` reads these classes as soon as the common package has
  // been added.
  bindToKind('button', GameButton)
  bindToCommUi(Backdrop, 'ModalLayer')
  expect(await prepare()).toEqual(['offline'])
  isOffline = false
  // Drops the `commui` that the failed attempt recorded.
  asked.length = 0

  const log = await prepare()
  expect(log.at(-1)).toBe('complete')
  // The weights add up to 20 + 7 × 5 = 55. The slice leaves out the fractions reported while the
  // common folder loads and the closing 'complete'.
  const steps = log.slice(log.indexOf(20 / 55), -1) as number[]
  expect(steps.map((step) => Math.round(step * 55))).toEqual([20, 25, 30, 35, 40, 45, 50, 55])
  expect(asked).toEqual(['commui', 'itemIcon', 'skill', 'skinImg', 'bgImg', 'music', 'db', 'frameUi'])

  expect(FuiPackage.create('commui', 'ModalLayer')).toBeInstanceOf(Backdrop)
  const frame = FuiPackage.create<FuiComponent>('commui', 'WindowFrame')
  expect(frame?.children.find((child) => child instanceof FuiButton)).toBeInstanceOf(GameButton)
})

it('marks every touch outside battles until its ripple has run out', () => {
  const before = root.numChildren
  const press = (x: number, y: number) => ports.input.release(ports.input.press(x, y))
  press(300, 200)
  press(500, 100)
  expect(root.children.slice(before).map(({ x, y, touchable }) => [x, y, touchable])).toEqual([
    [300, 200, false],
    [500, 100, false],
  ])
  // The ripple's single play ends within this time, and its callback disposes of it.
  ports.clock.advance(3000)
  expect(root.numChildren).toBe(before)
  GlobalValue.isInBattle = true
  press(300, 200)
  expect(root.numChildren).toBe(before)
})
