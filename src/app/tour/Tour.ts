/** Visits screens in a fixed order, taps everything on them, and notes what the screen says after each tap. */
import { openableModules } from '#app/evening/openableModules'
import type { Spot } from '#app/monkey/spots'
import { spots } from '#app/monkey/spots'
import type { OnlineClient } from '#app/testing'
import { closeScreens, TOAST_MS } from '#app/tour/closeScreens'
import { Notebook } from '#app/tour/Notebook'
import { CHOSEN, clocksOf, LOBBY_WINDOW, readScreen, readWords, TOASTS, untilScreenRests } from '#app/tour/readScreen'
import { SameStart } from '#app/tour/SameStart'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { FuiWindow } from '#platform/ui/FuiWindow'
import type { Player } from '#server/Player'

const LOBBY = UIDefine.HudMain
const MAX_TAPS = 80
const SECOND_MS = 1100
const CORNER_MS = 1500
const MAX_TAPS_AT_ONCE = 8
const MAX_POPUPS = 5
const MAX_PULLS = 6
const SETTLE_MS = 100
const MAX_SETTLE_MS = 3000
const BACK_BUTTONS = /close|back|exit|return|skip/i
const TYPED = '晚上好'
/** They lead into a match, or out of the game. */
const LEAVING_BUTTONS = /^\/FuiRoot(?:\/\w+Layer)?$|btnLook|btnAudience|btnReplay|btnLogout|btnNoAgree/
const CANCEL_BUTTONS = /cancel|canle|cancle/i

/** Popups that say so close when something beside them is tapped. */
const CORNER: Spot = { path: 'a corner', x: 0.02, y: 0.98, hasMore: false }

export class Tour {
  private readonly notebook = new Notebook()
  private readonly start: SameStart
  private visited = ''
  /** For each spot, the tap that has brought it. */
  private readonly firstSeen = new Map<string, number>()
  private steps = 0

  constructor(private readonly client: OnlineClient & { player: Player }) {
    this.start = new SameStart(client)
  }

  /** Opens the module with each of these start records, and returns the notes. If it opens another module, nothing is tapped there. */
  async visit(id: string, startsOf: (id: string) => readonly unknown[]): Promise<string> {
    await this.start.renew()
    await this.backToLobby()
    const starts = startsOf(id)
    this.notebook.begin()
    this.client.tester.asides()
    this.visited = id
    this.firstSeen.clear()
    // The second time shows whether a screen remembers too much or too little.
    for (const isSecond of [false, true]) {
      const tried = new Set<string>()
      for (const start of starts) await this.explore(id, start, tried, isSecond)
    }
    // Last, because waiting would change what the notes before say.
    for (const start of starts) await this.checkClocks(id, start)
    return this.notebook.tearOut()
  }

  private async explore(id: string, start: unknown, tried: Set<string>, isSecond: boolean): Promise<void> {
    await this.open(id, start)
    const atFirst = spots()
    let triedBefore = -1
    let next: Spot | undefined
    for (let taps = 0; ; taps++) {
      if (taps === MAX_TAPS) {
        this.notebook.add(`stopped after ${MAX_TAPS} taps`)
        break
      }
      if (!ModuleMgr.moduleIsOpen(id)) await this.open(id, start)
      const last = next
      next = this.next(tried, isSecond) ?? CORNER
      if (next === last) {
        // A dialog whose buttons were all tried before may cover what is left.
        const reached = new Set([...tried, ...spots().map(({ path }) => path)])
        if (tried.size === triedBefore || atFirst.every(({ path }) => reached.has(path))) break
        triedBefore = tried.size
        await this.close()
        next = undefined
        continue
      }
      tried.add(next.path)
      // Popups that close in this way do so only after a moment.
      if (next === CORNER) await this.client.tester.wait(CORNER_MS)
      if (next.hasMore) await this.pull(next)
      else await this.tapOften(next)
      const cancel = spots().find(({ path }) => CANCEL_BUTTONS.test(path) && !tried.has(path))
      if (cancel && this.others().length === 0) {
        tried.add(cancel.path)
        await this.tap(cancel)
        if (spots().some(({ path }) => path === next?.path)) await this.tap(next)
      }
      for (const other of this.others()) await this.close(other)
    }
    await this.close()
  }

  private async open(id: string, start: unknown): Promise<void> {
    if (id !== LOBBY) ModuleMgr.openModule(id, true, start as object)
    this.note(`open ${id}`, await untilScreenRests(this.client.tester, SETTLE_MS, MAX_SETTLE_MS))
  }

  /** The notes leave out seconds, so this tells which clocks stand still. */
  private async checkClocks(id: string, start: unknown): Promise<void> {
    if (id !== LOBBY) ModuleMgr.openModule(id, true, start as object)
    await untilScreenRests(this.client.tester, SETTLE_MS, MAX_SETTLE_MS)
    const clocks = readClocks()
    if (clocks.length === 0) return
    await this.client.tester.wait(SECOND_MS)
    const stopped = readClocks().filter((clock) => clocks.includes(clock))
    if (stopped.length > 0) this.notebook.add(`clocks that stand still: ${stopped.join(', ')}`)
  }

  /** Lists are pulled up first. Then comes what the last taps have brought, and last the buttons that close something. */
  private next(tried: ReadonlySet<string>, isSecond: boolean): Spot | undefined {
    const all = spots().filter(({ path }) => path.includes(LOBBY) === (this.visited === LOBBY) && !LEAVING_BUTTONS.test(path))
    // Rows of a list have the same path. The first of them is tried the first time, the last one the second time.
    if (isSecond) all.reverse()
    for (const { path } of all) if (!this.firstSeen.has(path)) this.firstSeen.set(path, this.steps)
    const worth = ({ path, hasMore }: Spot) => (BACK_BUTTONS.test(path) ? -1 : hasMore ? Infinity : this.firstSeen.get(path)!)
    const isHolder = ({ path, hasMore }: Spot) => !hasMore && all.some((other) => other.path.startsWith(`${path}/`))
    return all.filter((one) => !tried.has(one.path) && !isHolder(one)).sort((a, b) => worth(b) - worth(a))[0]
  }

  /** Closes one module, or everything above the lobby. */
  private async close(id?: string): Promise<void> {
    if (id) {
      ModuleMgr.disposeModule(id)
      await untilScreenRests(this.client.tester, SETTLE_MS, MAX_SETTLE_MS)
    } else await this.backToLobby()
    this.note(`close ${id ?? 'all'}`)
  }

  /** What closes may let a further popup open. */
  private async backToLobby(): Promise<void> {
    for (let i = 0; i < MAX_POPUPS; i++) {
      closeScreens()
      const { windowLayer, gameMessageLayer, topBonusLayer } = MyLayerMgr.instance
      for (const { children } of [windowLayer, gameMessageLayer, topBonusLayer])
        for (const child of [...children]) if (child instanceof FuiWindow && child !== ModuleMgr.getOpenedModule(LOBBY)?.mainWin) child.hideNow()
      await this.client.tester.wait(TOAST_MS)
      if ([...readScreen().keys()].join() === LOBBY_WINDOW) return
    }
  }

  /** Other modules with a window of their own. Those that are pages of the visited one belong to it. */
  private others(windows = readScreen()): string[] {
    const packages = [...windows.keys()].map((name) => name.split('/')[0])
    return openableModules.filter((id) => id !== this.visited && packages.includes(id))
  }

  private note(title: string, windows = readScreen()): void {
    // The lobby stands behind everything else, and what it says changes by itself.
    if (this.visited !== LOBBY && windows.size > 1) windows.delete(LOBBY_WINDOW)
    // Another module has notes of its own, so it is enough to see where the tap has led.
    const others = this.others(windows)
    for (const [name, lines] of windows) {
      if (others.includes(name.split('/')[0]))
        windows.set(
          name,
          lines.filter((line) => line.startsWith(CHOSEN)),
        )
    }
    this.notebook.note(title + this.client.tester.asides(), windows)
  }

  /** Pulls a list up until its end, and once more, which loads further rows. */
  private async pull({ path, x, y }: Spot): Promise<void> {
    const { input } = this.client.ports
    const { width, height } = app.getCanvasSize()
    for (let i = 0; i < MAX_PULLS && spots().some((one) => one.path === path && one.hasMore); i++) {
      const finger = input.press(x * width, y * height)
      for (let moved = 0.1; moved <= 0.4; moved += 0.1) {
        input.move(finger, x * width, (y - moved) * height)
        await this.client.tester.wait(50)
      }
      input.release(finger)
      this.note(`pull ${shortName(path)}`, await untilScreenRests(this.client.tester, SETTLE_MS, MAX_SETTLE_MS))
    }
  }

  /** Taps until the screen looks as it did before, or until it changes no more: so limits are reached, and what is left runs out. */
  private async tapOften({ path, ...place }: Spot): Promise<void> {
    const before = new Set<string>()
    let spot: Spot | undefined = { path, ...place }
    while (spot && before.size < MAX_TAPS_AT_ONCE) {
      const windows = readScreen()
      const now = JSON.stringify([...windows].filter(([window]) => !TOASTS.test(window)))
      if (before.has(now) || this.others(windows).length > 0) return
      before.add(now)
      await this.tap(spot)
      spot = spots().find((one) => one.path === path)
    }
  }

  private async tap({ path, x, y }: Spot): Promise<void> {
    const { input, edit } = this.client.ports
    await this.client.tester.lookAt({ x, y })
    const { width, height } = app.getCanvasSize()
    const name = shortName(path)
    this.steps++
    const finger = input.press(x * width, y * height)
    const before = words()
    await this.client.tester.wait(SETTLE_MS)
    // Tips are only there while something is held.
    if (words().some((line) => !before.includes(line))) this.note(`hold ${name}`)
    input.release(finger)
    const windows = await untilScreenRests(this.client.tester, SETTLE_MS, MAX_SETTLE_MS)
    const isTyping = edit.focused
    if (isTyping) input.type(TYPED)
    if (edit.focused) edit.blur()
    this.note(`tap ${name}`, isTyping ? readScreen() : windows)
  }
}

const words = () => [...readWords().values()].flat()
const readClocks = () => [...readScreen(clocksOf).values()].flat()

function shortName(path: string): string {
  return path.replace(/^.*Layer\/+/, '')
}
