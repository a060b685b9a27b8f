import { readFile } from 'node:fs/promises'
import type { Server } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { Browser, Page } from 'playwright-core'
import { settings } from '#common/settings'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Player } from '#server/Player'
import { launchBrowser } from './findBrowser'
import { openPage, Visitor } from './Visitor'

export const FOLDER = process.env.SITE ?? 'dist'
/** What a web host would compress. */
const TEXT_TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.css': 'text/css',
  '.txt': 'text/plain',
}

/** The strictest policy under which the page works (`docs/online.md`), so no journey needs more. */
const POLICY = "default-src 'self'; connect-src *; img-src 'self' data: blob:; media-src *; frame-src *; worker-src blob:; object-src 'none'; base-uri 'none'"

interface Sent {
  path: string
  bytes: number
}

/** The built site on a web host, a game server of its own and a browser, all on free ports. */
export class Site {
  private constructor(
    readonly server: LocalServer,
    /** Every file that the web host has sent, with its size on the wire. */
    readonly sent: readonly Sent[],
    /** Files that the host answers with wrong content, once each. */
    readonly damaged: RegExp[],
    private readonly host: Server,
    private readonly browser: Browser,
  ) {}

  static async open(options: ServerOptions = {}): Promise<Site> {
    const server = await startLocalServer({ port: 0, host: '127.0.0.1', seed: 1, log: () => {}, ...options })
    const sent: Sent[] = []
    const damaged: RegExp[] = []
    const host = await serveFiles(sent, damaged)
    // The build isn't changed: the browser maps the gate's usual address to this server.
    const rules = `MAP ${settings.gateHost}:${settings.gatePort} 127.0.0.1:${server.ports.gate}`
    return new Site(server, sent, damaged, host, await launchBrowser([`--host-resolver-rules=${rules}`]))
  }

  /**
   * Somebody on a device of their own, who has just opened the page. It is small, so that it is drawn sooner. `prepare` runs before it loads; with
   * `bypassCSP` it may bring scripts of its own.
   */
  async visit({
    width = 640,
    height = 360,
    query = '',
    bypassCSP = false,
    prepare = async (_page: Page): Promise<unknown> => undefined,
  } = {}): Promise<Visitor> {
    const page = await openPage(this.browser, { viewport: { width, height }, bypassCSP })
    const visitor = new Visitor(page)
    await prepare(page)
    await page.goto(`http://localhost:${(this.host.address() as AddressInfo).port}/${query}`)
    return visitor
  }

  /** The same person in another tab. */
  async visitAgain({ page }: Visitor): Promise<Visitor> {
    const visitor = new Visitor(await page.context().newPage())
    await visitor.page.goto(page.url())
    return visitor
  }

  /** Waits until no file has been sent for a second, and then for a frame, because a busy page asks late: screens load more in the background. */
  async waitForDownloads(visitor: Visitor): Promise<void> {
    for (let count = -1; count !== this.sent.length; await visitor.sights()) {
      count = this.sent.length
      await visitor.page.waitForTimeout(1000)
    }
  }

  /** The server's record of a visitor who is in the lobby. */
  async playerOf(visitor: Visitor): Promise<Player> {
    const { text: name } = await visitor.find('playerCom/nameTxt')
    const player = this.server.game.players.find(({ userInfo }) => userInfo.userName === name)
    if (!player) throw new Error(`the server knows nobody called ${name}`)
    return player
  }

  async close(): Promise<void> {
    await this.browser.close()
    this.host.closeAllConnections()
    this.host.close()
    await this.server.close()
  }
}

async function serveFiles(sent: Sent[], damaged: RegExp[]): Promise<Server> {
  const host = createServer(async (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://site')
    const file = join(FOLDER, pathname === '/' ? 'index.html' : pathname)
    const fault = damaged.findIndex((files) => files.test(pathname))
    const bytes = damaged.splice(fault, fault < 0 ? 0 : 1).length > 0 ? Buffer.from('{}garbage') : await readFile(file).catch(() => null)
    const type = TEXT_TYPES[extname(file)]
    if (!bytes) {
      response.writeHead(404).end()
      return
    }
    const body = type ? gzipSync(bytes) : bytes
    sent.push({ path: pathname, bytes: body.length })
    const headers = { 'Content-Security-Policy': POLICY, ...(type && { 'Content-Type': type, 'Content-Encoding': 'gzip' }) }
    response.writeHead(200, headers).end(body)
  })
  await new Promise<void>((resolve) => host.listen(0, '127.0.0.1', resolve))
  return host
}
