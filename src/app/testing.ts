/** Starts the whole client without a page. One call for each test file. */
// Imported here, although the client imports it with its first battle: translating it takes longer than a stepped clock waits.
import '#services/preload/run/PreloadRun'
import '#modules/GmModule/tools/pages'
import { moduleCodes } from '#app/client'
import { Config } from '#common/Config'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { withClockStopped } from '#platform/headless/activity'
import type { HeadlessOptions, HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'
import type { Sight } from '#platform/ui/sights'
import { findSight, sightsUnder, wordsOf } from '#platform/ui/sights'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Player } from '#server/Player'

/** A player in front of the headless screen. Objects are named as `findSight` takes them. */
export class Tester {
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

  /** Every text on the screen, or only those within the objects of that name. */
  words(within?: string): string {
    return wordsOf(this.sights().filter(({ path }) => !within || path.includes(within)))
  }

  /** Lets frames pass; a failure says what stood on the screen. */
  async until(done: () => boolean, limitMs?: number): Promise<void> {
    try {
      await this.ports.clock.until(done, limitMs)
    } catch (cause) {
      throw new Error(`${(cause as Error).message}\nwaiting for ${done}\nthe screen says:\n${this.words()}`, { cause })
    }
  }

  async wait(ms: number): Promise<void> {
    const end = this.ports.clock.now() + ms
    await this.until(() => this.ports.clock.now() >= end, 2 * ms + 100)
  }

  reads(text: string): Promise<void> {
    return this.until(() => this.words().includes(text))
  }

  /** A real touch, once the object is there and stands still: what covers it takes the touch. */
  async tap(names: string): Promise<void> {
    let spot: Sight | undefined
    await this.until(() => {
      const before = spot
      spot = findSight(this.sights(), names)
      return spot !== undefined && spot.x === before?.x && spot.y === before.y
    })
    const { width, height } = app.getCanvasSize()
    this.ports.input.tap(spot!.x * width, spot!.y * height)
    await this.wait(1)
  }

  private sights(): Sight[] {
    return sightsUnder(app.scene.root)
  }
}

export interface StartedClient {
  ports: HeadlessPorts
  tester: Tester
  /** Errors that nobody caught; a test that expects none checks that it is empty. */
  errors: unknown[]
}

/** From the entry scene until the loading view has gone: the first module is open. */
export function startClient(options: Partial<HeadlessOptions> = {}): Promise<StartedClient> {
  return startOn(knownDevice(options))
}

/** A device on which the privacy policy was accepted already; otherwise it would open over everything. */
function knownDevice(options: Partial<HeadlessOptions>): HeadlessPorts {
  return headlessPorts({ ...options, storage: { loginTime: '1', ...options.storage } })
}

async function startOn(ports: HeadlessPorts, firstScene?: string): Promise<StartedClient> {
  const client = await beginStart(ports, firstScene)
  await client.tester.until(() => FullViewLoading.getLoadItemData('mainStartup') === undefined)
  return client
}

/** Only until the start-up has begun to load. */
export async function beginStart(ports: HeadlessPorts, firstScene = 'gameEntrance'): Promise<StartedClient> {
  // Imported before, because translating the sources would take real time while the stepped clock runs.
  for (const { id, load } of moduleCodes) assets.registerCode(id, () => withClockStopped(load()))
  const errors: unknown[] = []
  app.boot(ports, firstScene)
  await ports.clock.until(() => FullViewLoading.getLoadItemData('mainStartup') !== undefined)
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
  /** "main" takes a phone past its patches. */
  firstScene?: string
  /** The popup of the login rewards and the tip of an invitation, which greet a seasoned guest, stay. */
  isGreeted?: boolean
  /** Leads the client to the server, in place of real sockets. */
  connect?(ports: HeadlessPorts, server: LocalServer): void
  /** Sets the server up before the client starts. */
  prepare?(server: LocalServer): void
}

export interface OnlineClient extends StartedClient {
  server: LocalServer
  /** What the server has logged: unknown routes, its own failures, the client's error reports. */
  serverLog: string[]
  /** Ends client and server. */
  close(): Promise<void>
}

/** The local server listens on free ports and runs on the client's clock. */
export async function reachLoginScreen({
  server: serverOptions,
  connect = leadToServer,
  prepare,
  firstScene,
  ...options
}: OnlineOptions = {}): Promise<OnlineClient> {
  const ports = knownDevice(options)
  const serverLog: string[] = []
  const log = (line: string) => serverLog.push(line)
  const server = await startLocalServer({ port: 0, host: '127.0.0.1', file: '', seed: 1, now: () => ports.clock.wall(), log, ...serverOptions })
  connect(ports, server)
  prepare?.(server)
  const client = await startOn(ports, firstScene)
  await client.tester.until(() => client.tester.sees('btnAge'))
  const close = () => {
    app.restart()
    return server.close()
  }
  return { ...client, server, serverLog, close }
}

/** The build isn't changed: the gate's usual address leads to this server. */
function leadToServer(ports: HeadlessPorts, server: LocalServer): void {
  const { sockets, web } = ports
  const lead = (url: string) => url.replace(`//${settings.gateHost}:${settings.gatePort}`, `//127.0.0.1:${server.ports.gate}`)
  ports.sockets = { open: (url, protocols, on) => sockets.open(lead(url), protocols, on) }
  ports.web = { request: (request, done) => web.request({ ...request, url: lead(request.url) }, done) }
}

/** Agrees and presses start. */
export async function pressStart(tester: Tester): Promise<void> {
  if (!app.ports.storage.getItem('proxyCheck')) await tester.tap('btnCheck')
  await tester.tap('comClick')
}

/** Logs in as a player does; the lobby is open and the login screen gone. `player` is the server's side of him. */
export async function enterLobby(options: OnlineOptions = {}): Promise<OnlineClient & { player: Player }> {
  const client = await reachLoginScreen(options)
  const { tester, server } = client
  // With a tester's password the login leaves the console alone, which tells why a test has failed.
  Config.pwd ||= 'tester'
  await pressStart(tester)
  await tester.until(() => !FullViewLoading.instance)
  await pressStart(tester)
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.Agreement) && !FullViewLoading.instance)
  if (!options.isGreeted) await sendGreetingAway(tester)
  return { ...client, player: server.game.findPlayer(GlobalValue.userInfo.userID)! }
}

/** The greeting comes a moment after the lobby, unless other popups are before it. */
async function sendGreetingAway(tester: Tester): Promise<void> {
  if (!GlobalValue.userInfo.hasNewSevenDaysReward) return
  for (let waited = 0; waited < 2000 && !ModuleMgr.moduleIsOpen(UIDefine.SevenDaysLogin); waited += 50) await tester.wait(50)
  ModuleMgr.disposeModule(UIDefine.SevenDaysLogin)
  // Closed, because a resident's invitation would take the taps at the upper edge.
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
}
