/*
 * Drives module windows, built from a small made-up package, through opening, taps, notifications,
 * requests, timers, the finger and closing. Before each test the modules are disposed, Shop is
 * opened afresh into the shared `shop`, and `heard` is emptied. Handlers write to `heard`, so a
 * test can check which ones ran and in what order. Time passes through `clock`, so a test has to
 * run frames before it looks at anything that a frame update changes.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller, Notification } from '#framework/module/bindings'
import { FingerState } from '#framework/module/FingerTips'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { moduleHooks } from '#framework/module/moduleHooks'
import { Tween } from '#framework/module/Tween'
import { child, component, fade, pages, startModules } from '#framework/module/testing'
import { tap } from '#framework/ui/testing'
import { current } from '#platform/engine/current'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { missingNames } from '#platform/ui/missingNames'
import type { Vec2 } from '#platform/util/geometry'

/**
 * The positions and order matter to the tests below. `btnBuy` lies inside `row` at 100, 0 and
 * `n2nd` in `Main` at 200, 100, from which the finger's places follow. `Counter` has two children
 * named `tab`, at x 100 and 150.
 */
const items = {
  Place: component(),
  Button: component({ as: 'button', size: [40, 40] }),
  Row: component({ controllers: [pages('state', 'off', 'on')], children: [child('btnBuy', 'Button', { at: [100, 0] }), child('n7', 'Button')] }),
  Dialog: component({ transitions: [fade('hide', 1, 0)] }),
  Counter: component({ children: ['amount', 'picture', 'tab', 'tab'].map((name, i) => child(name, 'Button', { at: [50 * i, 0] })) }),
  Shelf: component({
    children: [
      child('btnBuy', 'Button'),
      { is: 'list', name: 'goods', at: [0, 100], size: [400, 400], rows: [child('row', 'Row'), child('tab', 'Button')] },
      child('tab', 'Button', { at: [50, 0] }),
    ],
  }),
  Main: component({ children: [child('$windowFrame', 'Place'), child('row', 'Row'), child('n2nd', 'Button', { at: [200, 100] })] }),
}
/**
 * The lobby gets the same items and later the same mediator, so that closing the last window can
 * really open it.
 */
const ports = startModules({ Shop: items, [UIDefine.HudMain]: items })
const { clock } = ports
const heard: unknown[] = []

class PriceWindow extends MyModuleWindow {
  btnBuy!: FuiObject
  @Controller('state', 'row') state!: FuiController

  /**
   * Only the base method is decorated. `ShopWindow` overrides it without repeating the decorators,
   * and both the tap and the notification must still reach the override.
   */
  @Click('btnBuy')
  @Notification('BOUGHT')
  onBuy(): void {
    heard.push('never: a subclass has its own')
  }

  $PRICE(body: number): void {
    heard.push(`price ${body}`)
  }
}

class ShopWindow extends PriceWindow {
  n2nd!: FuiObject
  /**
   * A field works as a handler too: `handleNotification` reads the property from the instance and
   * only asks whether it is a function.
   */
  $STOCK = (body: number) => heard.push(`stock ${body}`)

  override onBuy(): void {
    heard.push('buy')
  }

  /**
   * Unbound on purpose of the lookup: `handleNotification` passes the window with `call`. The
   * initialiser reads the overriding `onBuy`, so SOLD is heard as "buy".
   */
  $SOLD = this.onBuy

  buyLamp(request: () => Promise<boolean>): Promise<void> {
    return this.closeAfter('lamp', request)
  }
}

class ShopMediator extends MyModuleMediator {
  override startModule(): void {
    super.startModule()
    this.openModuleWindow(ShopWindow, 'Main', { ready: () => this.dispatchModuleOpenComplete() })
  }
}
for (const id of ['Shop', UIDefine.HudMain]) ModuleMgr.registerModule(id, ShopMediator)

/**
 * Also used while Shop is open or hidden, where it stands for opening the same window again.
 */
async function openShop(): Promise<ShopWindow> {
  ModuleMgr.openModule('Shop')
  const opened = () => ModuleMgr.getOpenedModule('Shop')?.mainWin as ShopWindow
  await clock.until(() => !!opened())
  clock.frame()
  return opened()
}

let shop: ShopWindow
beforeEach(async () => {
  ModuleMgr.disposeAllModule()
  shop = await openShop()
  // Emptied after the opening, so that nothing heard during it counts. The array itself stays the
  // same, because the handlers hold on to it.
  heard.length = 0
})

it('has its named children, controllers and clicks, also those that a base class declares', () => {
  expect([shop.btnBuy.name, shop.n2nd.name, 'n7' in shop, shop.state.selectedPage, shop.width]).toEqual(['btnBuy', 'n2nd', false, 'off', 1280])
  tap(ports, shop.btnBuy)
  expect(heard).toEqual(['buy'])
})

it('keeps its state from children of the same name: they fill only fields without an initialiser', () => {
  // Of the two children named `tab` the one at x 150 ends up in the field. `amount` stays null: an
  // initial null counts as a value, unlike a field that was only declared.
  class Counter extends MyModuleWindow {
    tab!: FuiObject
    amount: number | null = null
    picture: FuiObject = shop
  }
  // Made by hand and related to no mediator, so the test has to dispose it itself.
  const window = new Counter('Shop', 'Counter')
  window.createContent(null, false)
  expect([window.tab.x, window.amount, window.picture]).toEqual([150, null, shop])
  window.dispose()
})

it('has its own button, whatever a sample row of its package has', () => {
  class Shelf extends MyModuleWindow {
    btnBuy!: FuiObject
    tab!: FuiObject
    row!: FuiComponent
  }
  const window = new Shelf('Shop', 'Shelf')
  window.createContent(null, false)
  const { btnBuy, tab, row, contentPane } = window
  // The list's sample row holds a `btnBuy` and a `tab` as well, and the parents show that the
  // window's own ones were taken. `row` exists only in the list, and is still found there.
  expect([btnBuy.parent, tab.parent, row.name]).toEqual([contentPane, contentPane, 'row'])
  window.dispose()
})

it('reports each name that its package lacks, with the item, unless it is optional', () => {
  class Misspelt extends MyModuleWindow {
    btnBy!: FuiObject
    btnExtra?: FuiObject
    @Controller('stat', 'row') state!: FuiController
    @Controller('state', 'shelf') shelf!: FuiController
    @Controller('extra', 'row', { optional: true }) extra?: FuiController

    @Click('btnSell')
    @Click('btnExtra', { optional: true })
    onSell(): void {}

    protected override initEvent(): void {
      // Runs within `createContent` after the members are bound, so its name comes last in the
      // list. `findTransition` accepts a missing name silently, `getTransition` reports it.
      this.getTransition('shwo')
      this.findTransition('extra')
    }
  }
  const report = vi.spyOn(current, 'report').mockImplementation(() => {})
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const window = new Misspelt('Shop', 'Main')
  window.createContent(null, false)
  expect([...missingNames]).toEqual([
    'ui://Shop/Row has no controller "stat"',
    'ui://Shop/Main has no child "shelf"',
    'ui://Shop/Main has no child "btnSell"',
    'ui://Shop/Main has no child "btnBy"',
    'ui://Shop/Main has no transition "shwo"',
  ])
  // A missing button isn't reported to the operators.
  expect(report).toHaveBeenCalledTimes(4)
  expect(log.mock.calls).toEqual([['组件 row 的控制器 stat 不存在'], ['组件 shelf 不存在']])
  vi.restoreAllMocks()
  // The collection is shared by all windows, and the names would otherwise stay in it after this
  // test.
  missingNames.clear()
  window.dispose()
})

it('receives notifications only while it is shown', async () => {
  const send = (body: number) => {
    for (const name of ['PRICE', 'STOCK', 'SOLD', 'BOUGHT']) MVCMgr.facade.sendNotification(name, body)
    // Returns what was heard and empties the list, so that each expectation sees its own round
    // only.
    return heard.splice(0)
  }
  expect(send(1)).toEqual(['price 1', 'stock 1', 'buy', 'buy'])
  shop.hide()
  expect(send(2)).toEqual([])
  await openShop()
  // A second opening of the shown window must not register its handlers twice: "price 3" is
  // expected once.
  await openShop()
  expect(send(3)).toEqual(['price 3', 'stock 3', 'buy', 'buy'])
  ModuleMgr.closeModule('Shop')
  expect(send(4)).toEqual([])
})

it('an answer knows whether the window is still open for what was asked', async () => {
  const first = shop.rememberOpening()
  // It starts with something else while it is open.
  await openShop()
  const second = shop.rememberOpening()
  expect([first(), second()]).toEqual([false, true])
  shop.hide()
  expect(second()).toBe(false)
  await openShop()
  expect([first(), second(), shop.rememberOpening()()]).toEqual([false, false, true])
})

it('sends the same request once at a time, and others beside it', async () => {
  class Asking extends MyModuleWindow {
    buy(name: string, answer: Promise<string>): Promise<string | undefined> {
      return this.guarded(name, () => answer)
    }
  }
  const window = new Asking()
  // Replaced by the promise's `reject` in the next statement, since a promise runs its executor at
  // once.
  let cut = (_error: Error) => {}
  const lost = window.buy('lamp', new Promise((_, reject) => (cut = reject)))
  expect([await window.buy('lamp', Promise.resolve('again')), await window.buy('key', Promise.resolve('key'))]).toEqual([undefined, 'key'])
  cut(new Error('cut'))
  await expect(lost).rejects.toThrow('cut')
  // The failure reached the caller, but the name was released in `finally`, so "lamp" can be sent
  // again.
  expect(await window.buy('lamp', Promise.resolve('later'))).toBe('later')
  window.dispose()
})

it.each<[name: string, answer: boolean, meanwhile: (tapAgain: () => void) => unknown, closed: number]>([
  ['accepted', true, () => {}, 1],
  ['refused', false, () => {}, 0],
  ['accepted after a second tap', true, (tapAgain) => tapAgain(), 1],
  ['accepted after it was closed', true, () => shop.hide(), 0],
  ['accepted after it was opened again', true, () => openShop(), 0],
])('closes after its request, which is %s', async (_name, answer, meanwhile, closed) => {
  const close = vi.spyOn(shop, 'closeWindow')
  const replies: ((isAccepted: boolean) => void)[] = []
  // The request starts synchronously, so its reply function is in `replies` as soon as `buy`
  // returns, and stays unanswered until `meanwhile` is over.
  const buy = () => shop.buyLamp(() => new Promise((answered) => replies.push(answered)))
  const done = buy()
  await meanwhile(buy)
  for (const reply of replies) reply(answer)
  await done
  // One request in every case: the second tap finds "lamp" under way, gets undefined and so closes
  // nothing.
  expect([replies.length, close.mock.calls.length]).toEqual([1, closed])
})

it('runs timers with its frames: a late call delays the following ones, and a timer with a duration is called once more after its end', () => {
  const repeat = vi.fn()
  shop.schedule(repeat, 500)
  shop.hide()
  clock.advance(1200)
  shop.show()
  clock.advance(400)
  // Due after 500 ms, the timer is overdue when the window is shown again. It runs once in the
  // first frame and then counts 500 ms from there, so 400 ms bring no second call.
  expect(repeat).toHaveBeenCalledOnce()
  // Removes nothing, because the timer was added without an object; the second call during the
  // next 200 ms proves it.
  shop.unschedule(repeat, {})
  clock.advance(200)
  shop.unschedule(repeat)
  const say = (word: string) => () => void heard.push(word)
  shop.scheduleUpdate(say('turn'), 100, undefined, say('end'))
  clock.advance(1000)
  expect(repeat).toHaveBeenCalledTimes(2)
  // The due frame removes the entry, calls `endcb` and then the callback once more, hence "end
  // turn" at the end. The number of turns before depends on how the frames fall into the 100 ms.
  expect(heard.join(' ')).toMatch(/^(?:turn ){5,7}end turn$/)
})

it('the finger points at the most important visible target', () => {
  const finger = new FuiComponent()
  moduleHooks.createFinger = (parent) => parent.addChild(finger)
  // The finger is placed in the window's frame update, so a frame has to pass before its position
  // is read.
  const place = () => {
    clock.frame()
    return finger.visible && [finger.x, finger.y]
  }
  shop.addFingerTip(shop.btnBuy)
  shop.addFingerTip(shop.n2nd, 1)
  // The finger stands 28 to the right of the target and 20 below its top: 200 + 28 and 100 + 20.
  // For `btnBuy` at 100, 0 that gives 128, 20.
  expect(place()).toEqual([228, 120])
  shop.n2nd.visible = false
  expect(place()).toEqual([128, 20])
  shop.removeFingerTip(shop.btnBuy)
  expect(place()).toBe(false)

  // Row numbers as targets, placed by points of the screen in a container that stands at 30, 40.
  const container = shop.addChild(new FuiComponent())
  container.setPosition(30, 40)
  const onScreen = (row: number, out: Vec2) => {
    Object.assign(out, { x: 100, y: 100 * row })
    return row === 2 ? FingerState.HIDDEN : FingerState.SHOWN
  }
  shop.addFingerTip(2, 5, 1, container, onScreen)
  expect(place()).toBe(false)
  shop.addFingerTip(3, 0, 1, container, onScreen)
  // Row 3 is at 100, 300 on the screen; less the container's 30, 40 this is 70, 260.
  expect(place()).toEqual([70, 260])
  shop.addFingerTip(shop.btnBuy, 9, 1, null, (_button, out) => onScreen(2, out))
  expect(place()).toEqual([100, 200])

  // On another layer it leaves and comes back with the window.
  shop.addFingerTip(shop.btnBuy, 9, 1, FuiRoot.inst)
  const isSeen = [true, false, true].map((isShown) => {
    shop.visible = isShown
    return !!place()
  })
  expect(isSeen).toEqual([true, false, true])
})

it('opens the lobby when no other screen is left after closing', async () => {
  const isOpen = () => ['Shop', UIDefine.HudMain].map(ModuleMgr.moduleIsOpen)
  const second = new MyModuleWindow('Shop', 'Row')
  second.createContent(null, false)
  shop.moduleMediator.relateView(second, 'second')
  // `closeWindow` finds the other windows through its own mediator, so the window needs this link
  // as well as its place in the mediator's list.
  second.moduleMediator = shop.moduleMediator
  second.show()
  second.closeWindow()
  expect([second.isVisible(), ...isOpen()]).toEqual([false, true, false])
  shop.windowFrame!.btnClose!.emit(FuiEvents.CLICK)
  // The lobby opens first and Shop closes after it, so the window is still visible right after the
  // click.
  expect(shop.isVisible()).toBe(true)
  await clock.until(() => !shop.isVisible())
  expect(isOpen()).toEqual([false, true])
})

it('closes with its last window while another one is still fading out', async () => {
  const dialog = new MyModuleWindow('Shop', 'Dialog')
  dialog.createContent(null, false)
  shop.moduleMediator.relateView(dialog, 'dialog')
  dialog.moduleMediator = shop.moduleMediator
  dialog.show()
  // A second call for the same window doesn't count as the last one.
  for (const window of [dialog, dialog, shop]) {
    expect([dialog.isVisible(), ModuleMgr.moduleIsOpen('Shop')]).toEqual([true, true])
    window.closeWindow()
  }
  await clock.until(() => !ModuleMgr.moduleIsOpen('Shop'), 2000)
  expect(ModuleMgr.moduleIsOpen(UIDefine.HudMain)).toBe(true)
})

it('a tween starts where the step before has ended, and its callback comes a frame later', () => {
  const counter = { value: 0 }
  Tween.get(counter)
    .to({ value: 100 }, 500)
    .to({ value: 50 }, 500)
    .call(() => {
      heard.push(counter.value)
      counter.value = 0
    })
    .to({ value: 100 }, 500)
  clock.advance(750)
  // After 750 ms the second step is half done, from 100 towards 50. The precision of -1 allows a
  // deviation of less than 5, for the length of a frame.
  expect(counter.value).toBeCloseTo(75, -1)
  clock.advance(300)
  // The last step reads its start in its first frame, after the callback has set 0. With at most
  // about 50 of its 500 ms gone, the value is near 10; from a start of 50 it would be above 50.
  expect([heard, counter.value < 20]).toEqual([[50], true])
})
