import { beforeEach, describe, expect, it, vi } from 'vitest'
import { Config } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { TestBundles } from '#framework/module/testing'
import { component, startModules } from '#framework/module/testing'
import { Toasts } from '#framework/ui/Toasts'
import { assets } from '#platform/engine/assets/assets'
import { Gone } from '#platform/engine/assets/Gone'
import { current } from '#platform/engine/current'
import { timers } from '#platform/engine/time'
import { fuiConfig } from '#platform/ui/config'
import { closeIfOpen } from '#session/closeIfOpen'
import { DataConfigMgr } from '#tables/DataConfigMgr'

/** What the rest of the client sees, in order. */
const heard: string[] = []
const errors: unknown[] = []
const popups: number[] = []
/** The modules that the player has left. */
const left: string[] = []
/** Modules whose window is under construction, or has been. */
const making = new Set<string>()
/** What happens after a module's window was constructed and before it gets its content. */
const meanwhile = new Map<string, () => void>()

const ids = ['A', 'B', 'C', 'D', 'E', 'Static', 'Late', 'Tables', 'Broken', 'NoClass', 'NoWindow', 'BadWindow']
const bundles: TestBundles = Object.fromEntries(ids.map((id) => [id, { Main: component(), Second: component(), Third: component() }]))
bundles.NoWindow = {}
const ports = startModules(bundles)
const { clock } = ports
current.report = (error) => errors.push(error)
vi.spyOn(console, 'error').mockImplementation((...parts) => errors.push(parts))
const toast = vi.spyOn(Toasts, 'show').mockReturnValue(null)
// A step for each frame, so that tests can come in between.
fuiConfig.asyncBuildBudget = 0

interface Params {
  page?: string
}

class TestWindow extends ModuleWindow {
  override doAni = false

  override initComponents(): void {
    making.add(this.contentPkgName)
    const act = meanwhile.get(this.contentPkgName)
    if (act) timers.once(act)
    meanwhile.delete(this.contentPkgName)
  }

  override initView(): void {
    if (this.contentPkgName === 'BadWindow') throw new Error('no such child')
  }

  override onStartUp(params?: Params): void {
    heard.push(`${this.moduleMediator.moduleName} starts ${params?.page ?? ''}`)
    if (params?.page === 'nothing to show') ModuleMgr.closeModule(this.moduleMediator.moduleName)
  }
}

class TestMediator extends BaseModuleMediator<Params> {
  override startModule(params?: Params, isPreload = false): void {
    super.startModule(params, isPreload)
    this.openModuleWindow(TestWindow, 'Main', { ready: () => this.dispatchModuleOpenComplete(), showLoading: true, startArgs: [params] })
  }

  protected override onLeave(): void {
    left.push(this.moduleName)
  }
}

const types: Record<string, new () => BaseModuleMediator> = {
  Static: class extends TestMediator {
    override staticModule = true
  },
  Late: class extends TestMediator {
    override onClose(): void {
      if (!this.delayClose) super.onClose()
    }
  },
  Tables: class extends TestMediator {
    override configFiles = ['faq.csv']
  },
  Broken: class extends TestMediator {
    override startModule(): void {
      throw new Error('broken')
    }
  },
}
for (const id of ids) {
  const register = () => ModuleMgr.registerModule(id, types[id] ?? TestMediator)
  assets.registerCode(id, async () => ({ register: id === 'NoClass' ? () => {} : register }))
}

const words = { [MainNotes.MODULE_OPEN_COMPLETE]: 'open', [MainNotes.MODULE_CLOSED]: 'closed', [MainNotes.MODULE_DISPOSED]: 'disposed' }
for (const [note, word] of Object.entries(words)) {
  MVCMgr.facade.subscribe(note, { context: heard, notify: ({ body }) => heard.push(`${body} ${word}`) })
}
Object.assign(MVCMgr, { delayProxy: { delDelayNotice: (cookie: number) => popups.push(cookie) } })

/** Tables come when a test says so. */
let tablesReady: (() => void) | null = null
DataConfigMgr.loadConfig = async (_names, done) => {
  tablesReady = done ?? null
}

/** Waits until nothing moves any more. */
async function settle(): Promise<void> {
  for (let i = 0; i < 12; i++) {
    clock.advance(50)
    await new Promise((done) => setImmediate(done))
  }
}

async function hear(): Promise<string[]> {
  await settle()
  return heard.splice(0)
}

const { openModule, closeModule, disposeModule } = ModuleMgr

const openWith = (id: string, page: string) => openModule(id, true, { page })
const preload = (id: string) => openModule(id, false, undefined, true)

/** Leaves nothing to hear. */
async function open(...modules: string[]): Promise<void> {
  for (const id of modules) openModule(id)
  await hear()
}

async function openAndClose(...modules: string[]): Promise<void> {
  for (const id of modules) {
    openModule(id)
    await settle()
    closeModule(id)
  }
}

function whileMaking(id: string, act: () => void): void {
  meanwhile.set(id, act)
  openModule(id)
}

async function beginTables(): Promise<void> {
  openModule('Tables')
  await clock.until(() => tablesReady !== null)
}

beforeEach(async () => {
  Config.useModuleCache = false
  ModuleMgr.disposeAllModule()
  await settle()
  Config.useModuleCache = true
  for (const list of [heard, popups, left, errors]) list.length = 0
  toast.mockClear()
  making.clear()
  tablesReady = null
})

type Case = [name: string, act: () => unknown, heard: string[]]

const cases: Record<string, Case[]> = {
  'a module opens': [
    ['with its parameters', () => openWith('A', 'x'), ['A starts x', 'A open']],
    ['once for two requests, as the later one wants it', () => [openWith('A', 'x'), openWith('A', 'y')], ['A starts y', 'A open']],
    ['once when it is asked for again while its window is made', () => whileMaking('A', () => openWith('A', 'y')), ['A starts y', 'A open']],
    ['anew when it is open', () => open('A').then(() => openWith('A', 'y')), ['A starts y', 'A open']],
    ['anew when it is kept closed', () => openAndClose('A').then(() => openWith('A', 'y')), ['A starts ', 'A open', 'A closed', 'A starts y', 'A open']],
    [
      'after its tables, as the latest request wants it',
      async () => {
        await beginTables()
        openWith('Tables', 'y')
        tablesReady?.()
      },
      ['Tables starts y', 'Tables open'],
    ],
    ['behind the scenes in a preload', () => preload('A'), []],
    ['when it is preloaded twice while its bundle loads', () => [preload('A'), preload('A')], []],
    ['behind a loading view in a preload that asks for one', () => openModule('A', true, undefined, true), []],
    ['when it is asked for during a preload', () => [preload('A'), openWith('A', 'y')], ['A starts y', 'A open']],
    ['when it is asked for after a preload', () => [preload('A'), settle().then(() => openWith('A', 'y'))][1], ['A starts y', 'A open']],
    ['as it was asked for when a preload comes second', () => [openWith('A', 'x'), preload('A')], ['A starts x', 'A open']],
  ],
  'a module closes': [
    ['before its bundle has come', () => [openModule('A'), closeModule('A')], []],
    ['before its bundle has come, and opens again', () => [openModule('A'), closeModule('A'), openWith('A', 'y')], ['A starts y', 'A open']],
    [
      'before its tables have come',
      async () => {
        await beginTables()
        closeModule('Tables')
        tablesReady?.()
      },
      [],
    ],
    ['while its window is made', () => whileMaking('A', () => closeModule('A')), ['A closed']],
    ['when it finds nothing to show', () => openWith('A', 'nothing to show'), ['A starts nothing to show', 'A closed']],
    [
      'and opens again for somebody who hears of it',
      async () => {
        await open('A')
        const context = {}
        const notify = () => {
          MVCMgr.facade.unsubscribe(MainNotes.MODULE_CLOSED, context)
          openWith('A', 'y')
        }
        MVCMgr.facade.subscribe(MainNotes.MODULE_CLOSED, { context, notify })
        disposeModule('A')
      },
      ['A closed', 'A disposed', 'A starts y', 'A open'],
    ],
  ],
}

describe.each(Object.entries(cases))('%s', (_group, rows) => {
  it.each(rows)('%s', async (_name, act, expected) => {
    await act()
    expect(await hear()).toEqual(expected)
    expect([...FullViewLoading.loadings.keys()]).toEqual([])
  })
})

describe('a module that fails to load', () => {
  it.each([
    ['there is no such bundle', 'Nowhere', []],
    ['its bundle has no class', 'NoClass', []],
    ['its start fails', 'Broken', []],
    ['its package lacks the window', 'NoWindow', ['NoWindow closed']],
    ['its window fails with its content', 'BadWindow', ['BadWindow closed']],
  ])('%s: nobody waits, and the player reads it', async (_name, id, expected) => {
    const outcomes: boolean[] = []
    for (const one of [id, 'B']) ModuleMgr.afterOpening(one, (isOpen) => outcomes.push(isOpen))
    ModuleMgr.syncOpenModule(id).syncOpenModule('B')
    expect(await hear()).toEqual([...expected, 'B starts ', 'B open'])
    expect(outcomes).toEqual([false, true])
    expect([...FullViewLoading.loadings.keys()]).toEqual([])
    expect(toast).toHaveBeenCalledOnce()
    // Popups fail without a message, because nobody has asked for them.
    openModule(id, false, { delayCookie: 7 })
    await settle()
    expect(popups).toEqual([7])
    expect(toast).toHaveBeenCalledOnce()
  })

  it('and that was to replace the only screen leaves that open until it is closed itself, whatever else closes', async () => {
    await open('A')
    ModuleMgr.syncOpenModule('BadWindow').syncCloseModule('A')
    await settle()
    await openAndClose('B', 'C', 'D', 'E')
    expect(ModuleMgr.moduleIsOpen('A')).toBe(true)
    closeModule('BadWindow')
    expect(ModuleMgr.moduleIsOpen('A')).toBe(false)
  })

  it('can be opened the next time, unless a new release has taken its files away: the player is asked about that at his tap', async () => {
    const asked = vi.spyOn(moduleHooks, 'offerRestart').mockReturnValue()
    const read = vi.spyOn(ports.assets, 'readBytes').mockRejectedValueOnce(new Error('offline'))
    openModule('A')
    expect(await hear()).toEqual(['A closed'])
    expect(asked).not.toHaveBeenCalled()
    read.mockRejectedValueOnce(new Gone('404'))
    openModule('A')
    expect(await hear()).toEqual(['A closed'])
    expect(asked).toHaveBeenCalledOnce()
    openModule('A')
    expect(await hear()).toEqual(['A starts ', 'A open'])
  })
})

describe('further windows of a module', () => {
  const openWindow = (item: string) => ModuleMgr.getOpenedModule('A')?.openModuleWindow(TestWindow, item, { showLoading: true, startArgs: [{ page: item }] })

  it.each<[name: string, act: () => unknown, heard: string[]]>([
    ['gives way to a newer one', () => openWindow('Third'), ['A starts Third']],
    ['never comes when the module is disposed', () => disposeModule('A'), ['A closed', 'A disposed']],
  ])('one that is loading %s, and takes its loading view along', async (_name, act, expected) => {
    await open('A')
    openWindow('Second')
    expect([...FullViewLoading.loadings.keys()]).toEqual(['openModule_A_A_Second'])
    act()
    expect(await hear()).toEqual(expected)
    expect([...FullViewLoading.loadings.keys()]).toEqual([])
  })

  it('keep it open until the last of them is disposed', async () => {
    await open('A')
    openWindow('Second')
    await hear()
    const [first, second] = ModuleMgr.getOpenedModule('A')?.relatedViews ?? []
    first.dispose()
    second.hide()
    expect(heard).toEqual([])
    second.dispose()
    expect(heard).toEqual(['A closed'])
  })
})

describe('closed modules', () => {
  const disposed = () => heard.splice(0).filter((line) => line.endsWith('disposed'))

  it.each<[name: string, act: () => unknown, gone: string[]]>([
    ['go when four others have closed after them', () => openAndClose('A', 'B', 'C', 'D', 'E'), ['A disposed']],
    ['stay for as long again after each opening', () => openAndClose('A', 'B', 'C', 'A', 'D', 'E'), ['B disposed']],
    ['that are static stay', () => openAndClose('Static', 'A', 'B', 'C', 'D').then(() => disposeModule('Static')), []],
    [
      'go at once on small devices, static ones as well',
      () => {
        Config.useModuleCache = false
        return openAndClose('A', 'Static')
      },
      ['A disposed', 'Static disposed'],
    ],
  ])('%s', async (_name, act, gone) => {
    await act()
    expect(disposed()).toEqual(gone)
  })

  it('are all disposed before a battle, except the given one if it is open', async () => {
    await openAndClose('A', 'Static')
    await open('B', 'C')
    ModuleMgr.disposeAllModule(['C'])
    expect(disposed()).toEqual(['A disposed', 'B disposed'])
    expect(ModuleMgr.moduleIsOpen('C')).toBe(true)
    closeModule('C')
    ModuleMgr.disposeAllModule(['C'])
    expect(disposed()).toEqual(['C disposed'])
  })
})

describe('the player leaves a module once for each opening', () => {
  const closeLate = async () => {
    await open('Late')
    const mediator = ModuleMgr.getOpenedModule('Late')!
    ModuleMgr.delayCloseModule('Late')
    closeModule('Late')
    expect(left).toEqual([])
    return mediator
  }

  it.each<[name: string, act: () => unknown, left: string[]]>([
    ['that is closed and then dropped', () => openAndClose('A').then(() => disposeModule('A')), ['A']],
    ['that is closed twice', () => openAndClose('A').then(() => closeModule('A')), ['A']],
    ['that is disposed while it is open', () => open('A').then(() => disposeModule('A')), ['A']],
    ['that is closed before its window is there', () => whileMaking('A', () => closeModule('A')), ['A']],
    ['that is only preloaded: never', () => [preload('A'), settle().then(() => disposeModule('A'))][1], []],
    ['that is opened again while it is open', () => open('A', 'A').then(() => closeModule('A')), ['A']],
    ['that is opened again after it was closed', () => openAndClose('A', 'A'), ['A', 'A']],
    [
      'that closes later than it is asked to',
      async () => {
        const mediator = await closeLate()
        mediator.delayClose = false
        closeModule('Late')
      },
      ['Late'],
    ],
    ['that is dropped before it could close', () => closeLate().then(() => disposeModule('Late')), ['Late']],
  ])('%s', async (_name, act, expected) => {
    await act()
    await settle()
    expect(left).toEqual(expected)
  })
})

describe('queued operations', () => {
  it('wait for one another', async () => {
    await open('A')
    ModuleMgr.syncOpenModule('B', true, { page: 'x' }).syncDisposeModule('A').syncCloseModule('B')
    expect(heard).toEqual([])
    expect(await hear()).toEqual(['B starts x', 'B open', 'A closed', 'A disposed', 'B closed'])
  })

  it.each<[name: string, act: () => unknown]>([
    ['is closed while its bundle loads', () => closeModule('A')],
    ['is closed while its window is made', () => clock.until(() => making.has('A')).then(() => closeModule('A'))],
    ['is only preloaded, and open already', () => settle().then(() => ModuleMgr.syncOpenModule('A', false, undefined, true))],
  ])('go on after a module that %s', async (_name, act) => {
    ModuleMgr.syncOpenModule('A')
    await act()
    ModuleMgr.syncOpenModule('B')
    expect((await hear()).slice(-2)).toEqual(['B starts ', 'B open'])
  })
})

/** Runs once, in the middle of that notification. */
function during(note: string, act: () => unknown): void {
  const context = {}
  const notify = () => {
    MVCMgr.facade.unsubscribe(note, context)
    act()
  }
  MVCMgr.facade.subscribe(note, { context, notify })
}

it('a module that is opened again leaves the cache, also while its own closing makes room there', async () => {
  await openAndClose('A', 'B', 'C', 'D')
  await open('D', 'E')
  closeModule('D')
  await open('D')
  during(MainNotes.MODULE_DISPOSED, () => openModule('E'))
  closeModule('E')
  for (let i = 0; i < 3; i++) await openAndClose('A', 'B', 'C')
  expect(['D', 'E'].map(ModuleMgr.moduleIsOpen)).toEqual([true, true])
})

it('a module still counts as open while its closing is announced', async () => {
  await open('A')
  const seen: boolean[] = []
  during(MainNotes.MODULE_CLOSED, () => seen.push(ModuleMgr.moduleIsOpen('A')))
  closeModule('A')
  expect([...seen, ModuleMgr.moduleIsOpen('A')]).toEqual([true, false])
})

it('a module that closes while its tables load stays in the cache, and waits for them when it is opened again', async () => {
  await beginTables()
  ModuleMgr.delayCloseModule('Tables')
  closeModule('Tables')
  openModule('Tables')
  expect(await hear()).toEqual([])
  tablesReady?.()
  expect([await hear(), ModuleMgr.getOpenedModule('Tables')?.delayClose]).toEqual([['Tables starts ', 'Tables open'], true])
})

it('an opening can be cancelled while files or tables load; a preload goes on', async () => {
  for (const id of ['A', 'B']) preload(id)
  openModule('B')
  openModule('C')
  await beginTables()
  openModule('D')
  const ids = ['A', 'B', 'C', 'D', 'Tables']
  expect(ids.map(ModuleMgr.moduleWillOpen)).toEqual([false, false, false, true, true])
  expect(ids.map(ModuleMgr.isWanted)).toEqual([false, true, true, true, true])
  closeIfOpen(...ids)
  tablesReady?.()
  await settle()
  expect(ids.map(ModuleMgr.moduleIsOpen)).toEqual([false, false, false, false, false])
})

it('popups end with the module that they opened, however often it is opened meanwhile', async () => {
  openModule('A', false, { delayCookie: 1 })
  openModule('A', false, { delayCookie: 2 })
  await settle()
  openModule('A', false, { delayCookie: 3, delDelayOnOpened: true })
  expect(popups).toEqual([3])
  openWith('A', 'x')
  closeModule('A')
  expect(popups.slice(1).sort()).toEqual([1, 2, 3])
})
