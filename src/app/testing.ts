/** Starts the whole client for tests, without a browser. Each test file can start it once. */
// Imported here, because loading it only with the first battle would take longer than the simulated clock waits.
import '#services/preload/run/PreloadRun'
import '#modules/GmModule/tools/pages'
import { moduleCodes } from '#app/client'
import { Config } from '#common/Config'
import { PRIVILEGE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { START_UP } from '#framework/load/loadingViews'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { withClockStopped } from '#platform/headless/activity'
import type { HeadlessOptions, HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Sight } from '#platform/ui/sights'
import { findSight, sightsUnder, wordsOf } from '#platform/ui/sights'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Player } from '#server/Player'

/** Nearly every button has it. */
const BUTTON_SOUND = 'buttonSound'

/** Reads and taps the screen like a player. Objects are named as for `findSight`. */
export class Tester {
  /** How many sounds `asides` has told. */
  private heard = 0

  constructor(private readonly ports: HeadlessPorts) {}

  sees(names: string): boolean {
    return findSight(this.sights(), names) !== undefined
  }

  /** How many objects of that name are on the screen. */
  count(name: string): number {
    return this.sights().filter(({ path }) => path.at(-1) === name).length
  }

  textOf(names: string): string | undefined {
    return findSight(this.sights(), names)?.text
  }

  /** Whether a tick, a switch or a tab is on. */
  isOn(names: string): boolean {
    return findSight(this.sights(), names)?.isOn === true
  }

  /** All texts on the screen, or only those inside the objects of that name. */
  words(within?: string): string {
    return wordsOf(this.sights().filter(({ path }) => !within || path.includes(within)))
  }

  /** What plays on and on, and how loud. */
  music(): string[] {
    return this.ports.audio.playing.flatMap(({ clip, loop, volume }) => (loop ? `${clip} ${Math.round(100 * volume)}%` : []))
  }

  /** Sounds that have begun since the last call, and text that was copied. Nothing on the screen tells of them. */
  asides(): string {
    const { audio, page } = this.ports
    const sounds = audio.log.slice(this.heard).flatMap(({ clip }) => (clip === BUTTON_SOUND ? [] : clip))
    this.heard = audio.log.length
    const copied = page?.copied
    if (page) page.copied = null
    return (sounds.length > 0 ? ` ♪ ${sounds.sort().join(', ')}` : '') + (copied ? `, copied "${copied}"` : '')
  }

  /** Lets frames pass until the condition is true. The error after the time limit contains the texts on the screen. */
  async until(done: () => boolean, limitMs?: number, what = () => String(done)): Promise<void> {
    try {
      await this.ports.clock.until(done, limitMs)
    } catch (cause) {
      throw new Error(`${(cause as Error).message}\nwaiting for ${what()}\nthe screen says:\n${this.words()}`, { cause })
    }
  }

  async wait(ms: number): Promise<void> {
    const end = this.ports.clock.now() + ms
    await this.until(() => this.ports.clock.now() >= end, 2 * ms + 100)
  }

  reads(text: string): Promise<void> {
    return this.until(() => this.words().includes(text))
  }

  /**
   * Waits until the object is there and doesn't move, then taps its place. If something covers the object, it gets the tap instead. Rows beyond the edge
   * of their list don't count.
   */
  async tap(names: string): Promise<void> {
    let spot: Sight | undefined
    const isThere = () => {
      const before = spot
      spot = findSight(
        this.sights().filter(({ isCutOff }) => !isCutOff),
        names,
      )
      return spot !== undefined && spot.x === before?.x && spot.y === before.y
    }
    await this.until(isThere, undefined, () => this.whereIs(names))
    await this.lookAt(spot!)
    const { width, height } = app.getCanvasSize()
    this.ports.input.tap(spot!.x * width, spot!.y * height)
    await this.wait(1)
  }

  /** To be called before each tap. A player takes a moment to see what has just come to the place of the last one, and the game ignores quicker taps. */
  async lookAt(spot: { x: number; y: number }): Promise<void> {
    const root = FuiRoot.inst
    const [x, y] = [spot.x * root.width, spot.y * root.height]
    const isNew = () => root.input.fuiIsStray({ id: 0, x, y: root.height - y, time: this.ports.clock.now() }, root.fuiHit(x, y) ?? root)
    // A battle's own controls get every tap.
    if (root.touchable) await this.until(() => !isNew())
  }

  /** Taps a row of a list, or something `inside` it. Rows have no names, so it gets one for a moment. */
  async tapRow(row: FuiObject, inside = ''): Promise<void> {
    row.name = 'wanted'
    await this.tap(inside ? `wanted/${inside}` : 'wanted')
    row.name = ''
  }

  /** Replaces what a field says. */
  async type(field: string, words: string): Promise<void> {
    const { edit } = this.ports
    await this.tap(field)
    await this.until(() => edit.focused)
    edit.replace(words)
    edit.blur()
  }

  /** For the error of a tap that waits in vain. */
  private whereIs(names: string): string {
    const called = this.sights().filter(({ path }) => path.at(-1) === names.split('/').at(-1))
    const places = called.map(({ path, isCutOff }) => `${path.join('/')}${isCutOff ? ' (beyond the edge of its list)' : ''}`)
    return `"${names}" to tap; of that name there is ${places.join(', ') || 'nothing'}`
  }

  private sights(): Sight[] {
    return sightsUnder(app.scene.root)
  }
}

export interface StartedClient {
  ports: HeadlessPorts
  tester: Tester
  /** Uncaught errors. Tests have to check that there are none. */
  errors: unknown[]
}

/** Starts with the entry scene and waits until the loading view has closed. The first module is open then. */
export function startClient(options: Partial<HeadlessOptions> = {}): Promise<StartedClient> {
  return startWithPorts(returningDevice(options))
}

/** A device on which the privacy policy was accepted. On a new one, the policy would cover everything. */
function returningDevice(options: Partial<HeadlessOptions>): HeadlessPorts {
  return headlessPorts({ ...options, storage: { loginTime: '1', ...options.storage } })
}

async function startWithPorts(ports: HeadlessPorts, firstScene?: string): Promise<StartedClient> {
  const client = await beginStart(ports, firstScene)
  await client.tester.until(() => FullViewLoading.getLoadItemData(START_UP) === undefined)
  return client
}

const laterCode = import.meta.glob(['../battle/extras/*/index.ts', '../services/preload/run/PreloadRun.ts', '../modules/GmModule/tools/pages.ts'])

/** For runs that must be equal: code that is loaded on the way takes real time, while the stepped clock goes on. */
export async function loadAllCode(): Promise<void> {
  // Kept, because importing it again takes longer in some versions of Node than in others, and icons and windows would come in another order.
  const keep = async (code: (typeof moduleCodes)[number]) => {
    const loaded = await code.load()
    code.load = async () => loaded
  }
  await Promise.all([...moduleCodes.map(keep), ...Object.values(laterCode).map((load) => load())])
}

/** Starts the client and returns when the start-up begins to load. */
export async function beginStart(ports: HeadlessPorts, firstScene = 'gameEntrance'): Promise<StartedClient> {
  // The clock stops while code is loaded, because this takes real time.
  for (const { id, load } of moduleCodes) assets.registerCode(id, () => withClockStopped(load()))
  const errors: unknown[] = []
  app.boot(ports, firstScene)
  await ports.clock.until(() => FullViewLoading.getLoadItemData(START_UP) !== undefined)
  const report = app.onScriptError
  app.onScriptError = (file, line, message, error) => {
    errors.push(error)
    report?.(file, line, message, error)
  }
  return { ports, errors, tester: new Tester(ports) }
}

// --- with a game server

export interface OnlineOptions extends Partial<HeadlessOptions> {
  server?: ServerOptions
  /** With "main", phones skip the check for patches. */
  firstScene?: string
  /** true: the popup with login rewards and the tip about an invitation stay open. */
  isGreeted?: boolean
  /** Replaces the client's connection to the server. */
  connect?(ports: HeadlessPorts, server: LocalServer): void
  /** Called before the client starts. */
  prepare?(server: LocalServer): void
}

/** A manager who has seen the lobby's popups. The guest "manager" meets them all anew, and one of them could take a tap. */
export const seasonedManager: OnlineOptions = {
  server: { guest: 'seasoned' },
  prepare({ game }) {
    const signIn = game.signIn.bind(game)
    game.signIn = (...login) => Object.assign(signIn(...login), { privilege: PRIVILEGE.G_MANAGE })
  },
}

export interface OnlineClient extends StartedClient {
  server: LocalServer
  /** Lines that the server has logged: unknown routes, its own errors, and error reports of the client, except routine ones. */
  serverLog: string[]
  /** Stops client and server. */
  close(): Promise<void>
}

/** The seats of each loading screen, members who are ready already, and who leaves a room during its battle or while its screen is open. */
const ROUTINE_REPORT = /^client: .*("p3":"12"|"p1":"[245]".*"p3":"7")\}$/

/** Starts a local server too. It listens on free ports and uses the client's clock. */
export async function reachLoginScreen({
  server: serverOptions,
  connect = redirectToServer,
  prepare,
  firstScene,
  ...options
}: OnlineOptions = {}): Promise<OnlineClient> {
  const ports = returningDevice(options)
  const serverLog: string[] = []
  const log = (line: string) => void (ROUTINE_REPORT.test(line) || serverLog.push(line))
  const server = await startLocalServer({ port: 0, host: '127.0.0.1', file: '', seed: 1, now: () => ports.clock.wall(), log, ...serverOptions })
  server.game.background.pause = (ms) => new Promise((over) => ports.clock.setTimer(over, ms))
  connect(ports, server)
  prepare?.(server)
  const client = await startWithPorts(ports, firstScene)
  await client.tester.until(() => client.tester.sees('btnAge'))
  const close = () => {
    app.restart()
    return server.close()
  }
  return { ...client, server, serverLog, close }
}

/** Replaces the gate's usual address by this server's. */
function redirectToServer(ports: HeadlessPorts, server: LocalServer): void {
  const { sockets, web } = ports
  const redirect = (url: string) => url.replace(`//${settings.gateHost}:${settings.gatePort}`, `//127.0.0.1:${server.ports.gate}`)
  ports.sockets = { open: (url, protocols, on) => sockets.open(redirect(url), protocols, on) }
  ports.web = { request: (request, done) => web.request({ ...request, url: redirect(request.url) }, done) }
}

/** Accepts the terms if necessary and presses the start button. */
export async function pressStart(tester: Tester): Promise<void> {
  if (!app.ports.storage.getItem('proxyCheck')) await tester.tap('btnCheck')
  await tester.tap('comClick')
}

/** Logs in and waits until the lobby is open. `player` is the server's record of the player. */
export async function enterLobby(options: OnlineOptions = {}): Promise<OnlineClient & { player: Player }> {
  const client = await reachLoginScreen(options)
  const { tester, server } = client
  // With a tester's password, the login doesn't switch the console off, so that tests can print errors.
  Config.pwd ||= 'tester'
  await pressStart(tester)
  await tester.until(() => !FullViewLoading.instance)
  await pressStart(tester)
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.Agreement) && !FullViewLoading.instance)
  if (!options.isGreeted) await closeGreeting(tester)
  return { ...client, player: server.game.findPlayer(GlobalValue.userInfo.userID)! }
}

/** Closes the popup with login rewards, which opens shortly after the lobby. */
async function closeGreeting(tester: Tester): Promise<void> {
  if (!GlobalValue.userInfo.hasNewSevenDaysReward) return
  for (let waited = 0; waited < 2000 && !ModuleMgr.moduleIsOpen(UIDefine.SevenDaysLogin); waited += 50) await tester.wait(50)
  ModuleMgr.disposeModule(UIDefine.SevenDaysLogin)
  // Closed too, because the tip about an invitation would cover buttons at the upper edge.
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
}
