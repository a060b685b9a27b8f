/** Visits screens in a fixed order, taps everything on them, and notes what the screen says after each tap. */
import { openableModules } from '#app/evening/openableModules'
import type { Spot } from '#app/monkey/spots'
import { spots } from '#app/monkey/spots'
import type { OnlineClient } from '#app/testing'
import { Notebook } from '#app/tour/Notebook'
import { CHOSEN, readScreen } from '#app/tour/readScreen'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { app } from '#platform/engine/App'
import { SeededRandom } from '#server/battle/SeededRandom'

const LOBBY = UIDefine.HudMain
const LOBBY_WINDOW = `${LOBBY}/HudMainUI`
const MAX_TAPS = 80
const SETTLE_MS = 100
const MAX_SETTLE_MS = 3000
/** Longer than a toast. */
const TOAST_MS = 2200
const BACK_BUTTONS = /close|back|exit|return|skip/i
/** They lead into a match, or out of the game. */
const LEAVING_BUTTONS = /^\/*(?:FuiRoot\/*)?$|btnLook|btnWatch|btnBattle|startBtn|btnLogout/i
const CANCEL_BUTTONS = /cancel|canle|cancle/i

export class Tour {
  private readonly notebook = new Notebook()
  private visited = ''
  private readonly noon: number

  constructor(private readonly client: OnlineClient) {
    this.noon = client.ports.clock.wall()
  }

  static seed(): void {
    const dice = new SeededRandom(1)
    Math.random = () => dice.next()
  }

  /** Opens the module with each of these start records, and returns the notes. If it opens another module, nothing is tapped there. */
  async visit(id: string, starts: readonly unknown[]): Promise<string> {
    // Every visit begins at the same time of day, so that a longer one doesn't change the countdowns of the next.
    this.client.ports.clock.setWall(this.noon)
    Tour.seed()
    this.notebook.begin()
    this.visited = id
    const tapped = new Set<string>()
    for (const [i, start] of starts.entries()) {
      const open = async () => {
        if (id !== LOBBY) ModuleMgr.openModule(id, true, start as object)
        await this.settle()
        this.note(`open ${id}${i > 0 ? ` (${i + 1})` : ''}`)
      }
      await open()
      for (let taps = 0; taps < MAX_TAPS; taps++) {
        if (!ModuleMgr.moduleIsOpen(id)) await open()
        const next = this.next(tapped)
        if (!next) break
        tapped.add(next.path)
        await this.tap(next)
        const cancel = spots().find(({ path }) => CANCEL_BUTTONS.test(path))
        if (cancel) {
          await this.tap(cancel)
          await this.tap(next)
        }
        for (const other of this.others()) await this.close(other)
      }
      await this.close()
    }
    return this.notebook.tearOut()
  }

  /** Buttons that close something come last. */
  private next(tapped: ReadonlySet<string>): Spot | undefined {
    const all = spots().filter(({ path }) => path.includes(LOBBY) === (this.visited === LOBBY) && !LEAVING_BUTTONS.test(path))
    const free = all.filter(({ path }) => !tapped.has(path) && !all.some((other) => other.path.startsWith(`${path}/`)))
    return free.find(({ path }) => !BACK_BUTTONS.test(path)) ?? free[0]
  }

  /** Closes one module, or everything above the lobby. */
  private async close(id?: string): Promise<void> {
    if (id) {
      ModuleMgr.disposeModule(id)
      await this.settle()
    } else {
      ModuleMgr.disposeAllModule([LOBBY])
      GameTextTipsMgr.getInstance().clearAllAlert()
      MVCMgr.delayProxy.delDelayNoticeByState('STATE_NORMAL')
      await this.client.tester.wait(TOAST_MS)
    }
    this.note(`close ${id ?? 'all'}`)
  }

  /** Other modules with a window of their own. Those that are pages of the visited one belong to it. */
  private others(): string[] {
    const packages = [...readScreen().keys()].map((name) => name.split('/')[0])
    return openableModules.filter((id) => id !== this.visited && packages.includes(id))
  }

  private note(title: string): void {
    const windows = readScreen()
    // The lobby stands behind everything else, and what it says changes by itself.
    if (this.visited !== LOBBY && windows.size > 1) windows.delete(LOBBY_WINDOW)
    // Another module has notes of its own, so it is enough to see where the tap has led.
    for (const id of this.others())
      for (const [name, lines] of windows)
        if (name.startsWith(`${id}/`))
          windows.set(
            name,
            lines.filter((line) => line.startsWith(CHOSEN)),
          )
    this.notebook.note(title, windows)
  }

  private async tap({ path, x, y }: Spot): Promise<void> {
    const { width, height } = app.getCanvasSize()
    this.client.ports.input.tap(x * width, y * height)
    await this.settle()
    this.note(`tap ${path.replace(/^.*Layer\/+/, '')}`)
  }

  /** Waits until the screen rests. */
  private async settle(): Promise<void> {
    let before = ''
    for (let waited = 0; waited < MAX_SETTLE_MS; waited += SETTLE_MS) {
      await this.client.tester.wait(SETTLE_MS)
      const now = JSON.stringify([...readScreen()])
      if (now === before) return
      before = now
    }
  }
}
