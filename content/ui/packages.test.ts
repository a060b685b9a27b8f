/*
 * Builds the UI packages on a headless engine and checks their layout in numbers. One setup boots
 * the engine, collects errors and registers the packages' data; the tests rely on that and cannot
 * run without it. The first test opens the components and compares the addresses gathered during
 * setup with the registered items. The others show one component at a time on the shared root,
 * change its size, words or value, and measure where its parts end up.
 */
import { beforeAll, describe, expect, it, test } from 'vitest'
import '#content/ui/content'
import { packageData } from '#content/ui/content'
import { packages, writePackage } from '#content/ui/kit/uiPackage'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { fuiHooks } from '#platform/ui/hooks'
import '#platform/ui/all'

const ports = headlessPorts()
const problems: string[] = []
/** Items that packages name, also on pages that nobody opens here, each with a package that does. */
const addresses = new Map<string, string>()

/**
 * A step that finds nothing passes null on through the remaining steps, so the error names the
 * whole path and not the step that failed.
 */
function find<T extends FuiObject = FuiObject>(within: FuiObject | null, path: string): T {
  const found = path.split('/').reduce<FuiObject | null>((part, name) => (part as FuiComponent | null)?.getChild(name) ?? null, within)
  if (!found) throw new Error(`no child "${path}"`)
  return found as T
}

/**
 * Empties the root first, so a component from an earlier call is no longer on it and should not be
 * measured after the next call.
 */
function show(name: string, item: string): FuiComponent {
  FuiRoot.inst.removeChildren(0, -1, true)
  return FuiRoot.inst.addChild(FuiPackage.create<FuiComponent>(name, item) as FuiComponent)
}

beforeAll(() => {
  registerScene('packages', () => {})
  app.boot(ports, 'packages')
  ports.clock.frame()
  FuiRoot.create()
  // Set before the packages are added, so that errors while adding them count too.
  fuiHooks.log = (level, ...parts) => {
    if (level === 'error') problems.push(parts.join(' '))
  }
  app.onScriptError = (_file, _line, message) => problems.push(message)
  for (const source of packages.values()) {
    const data = packageData(writePackage(source))
    for (const [, address] of JSON.stringify(data).matchAll(/"ui:\/\/([^"]+)"/g)) addresses.set(address, source.name)
    FuiPackage.fuiAddData(data, `${source.folder}/${source.name}`)
  }
})

describe('every package', () => {
  it('builds all its components, and all that they name is there', () => {
    for (const { name, items } of packages.values()) {
      for (const item of Object.keys(items)) if (FuiPackage.get(name)?.item(item)?.kind === 'component') show(name, item)
    }
    ports.clock.advance(500)
    // Splits at the first slash: "a/b/c" is item "b/c" of package "a". This waits until all
    // packages are registered, because one may name items of a later one.
    const lost = [...addresses].filter(([address]) => !FuiPackage.get(address.split('/')[0])?.item(address.slice(address.indexOf('/') + 1)))
    expect([problems, lost]).toEqual([[], []])
  })
})

describe('the login screen', () => {
  it('ticks the consent by its words too, and keeps its parts at the edges of a wide window', () => {
    const screen = show('Agreement', 'AgreeUI')
    const box = find<FuiButton>(screen, 'btnCheck')
    ports.clock.frame()
    // Taps 4 inside the right edge, away from the left end of the button.
    ports.input.tap(box.x + box.width - 4, box.y + box.height / 2)
    expect(box.selected).toBe(true)

    const version = find(screen, 'labVer')
    screen.setSize(1600, 720)
    expect(version.x + version.width).toBe(1600 - 24)
    expect(find(screen, 'comClick').x).toBe(800 - 150)
    expect(find<FuiLoader>(screen, 'bgLoader').component?.width).toBe(1600)
  })
})

test.for([
  ['Friend', 'FriendUI', ['lstFollow', 'lstRecommend']],
  ['Thanks', 'MainUI', ['lstItem']],
] as const)('the lists of %s reach down to the lower edge of a high window', ([name, item, lists]) => {
  const screen = show(name, item)
  screen.setSize(1280, 960)
  for (const list of lists) expect(find(screen, list).y + find(screen, list).height, list).toBe(960 - 24)
})

describe('common windows', () => {
  it('an alert grows with its message and centres the buttons it shows', () => {
    const alert = show('commui', 'AlertManager')
    const body = find<FuiComponent>(alert, 'uiCom')
    const message = find(body, 'txtContent')
    const sure = find(body, 'sureBtn')
    body.getController('btnType')?.onChanged(() => {})
    // `buttons` is the index of the controller's page, not a number of buttons.
    const say = (text: string, buttons: number) => {
      message.text = text
      ;(body.getController('btnType') as { selectedIndex: number }).selectedIndex = buttons
      // The layout must catch up with the new text before anything is measured.
      alert.ensureSize()
      // The gaps between message and button, and between button and the body's lower edge; both
      // must stay the same however long the message is.
      const [above, below] = [sure.y - message.y - message.height, body.height - sure.y - sure.height]
      return { height: body.height, middle: body.y + body.height / 2, sure: sure.x + sure.width / 2, above, below }
    }
    const short = say('要走了吗？', 1)
    const long = say('队友正在等你一起出发。\n现在离开，本次匹配会被取消。\n真的要走吗？', 3)
    expect(short).toMatchObject({ middle: 360, sure: 300, above: 32, below: 40 })
    expect(long).toMatchObject({ middle: 360, above: 32, below: 40 })
    expect(long.height - short.height).toBeGreaterThan(60)
    expect(long.sure).toBe(300 + 126)
  })

  it('a toast is as wide as its words, around its place', () => {
    const toast = show('commui', 'BlackTipsLobby')
    toast.setPosition(640, 100)
    const words = find(toast, 'txtContent')
    for (const text of ['好', '已为队友点亮三盏灯，继续前进吧']) {
      words.text = text
      toast.ensureSize()
      // Words 200 wide give a toast of 74 + 200 + 38 = 312; centred on 640 it starts at 484, and
      // its words at 558.
      expect(toast.width).toBe(74 + words.width + 38)
      expect(words.localToGlobal().x).toBe(640 - toast.width / 2 + 74)
    }
    // In battles it leaves the voice buttons free, which end here.
    const inBattle = show('commui', 'BlackTipsGame')
    inBattle.setPosition(640, 100)
    find(inBattle, 'txtContent').text = '灯'.repeat(30)
    inBattle.ensureSize()
    expect(inBattle.localToGlobal().x).toBeGreaterThan(308)
  })

  it('the five figures walk at the end of the loading bar', () => {
    const bar = find<FuiProgressBar>(show('MainLoading', 'Prime'), 'progressBar')
    const last = bar.children[bar.children.length - 1]
    // Measured anew at each call, because the bar's end moves with its value.
    const tip = () => find(bar, 'bar').x + find(bar, 'bar').width
    const distance = last.x - tip()
    bar.value = 40
    expect(last.x - tip()).toBeCloseTo(distance)
    // The distance alone would also hold if the bar stood still.
    expect(tip()).toBeLessThan(300)
  })
})
