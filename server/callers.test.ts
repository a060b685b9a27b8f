/*
 * Runs one real server on free ports and talks to it over WebSockets whose origin, headers and
 * cookies the tests choose. A client logs in at the gate, takes the token from there to the
 * connector, and keeps that lobby line open until the test ends. A cookie that comes with one
 * handshake is sent with the next, so the order in which a client opens its lines matters. The
 * tests share the server and its accounts, but no connections.
 */
import { hostname } from 'node:os'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { Message } from '#net/Message'
import { Package } from '#net/Package'
import { MessageType, PackageType, Protocol } from '#net/Protocol'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Endpoint } from '#server/Peer'

let server: LocalServer
const lines: WebSocket[] = []
const logged: string[] = []

beforeAll(async () => {
  server = await startLocalServer({ port: 0, log: (line) => logged.push(line) })
})
afterAll(() => server.close())
// Emptying the shared list leaves the next test without old lines. Refused ones are in it too,
// since they are added before the handshake ends.
afterEach(() => {
  for (const line of lines.splice(0)) line.terminate()
})

type Ask = (route: string, body?: Body) => Promise<Reply>

/** What a server gets to see of a browser: the origin of its page, and its cookies. Without an origin it is a program. */
class Client {
  cookie = ''
  setCookie = ''
  lobby!: Ask

  constructor(
    readonly origin?: string,
    private readonly headers: Record<string, string> = {},
  ) {}

  /**
   * Rejects if the server refuses the handshake. One that brings no cookie clears setCookie, but
   * the kept cookie stays.
   */
  async open(endpoint: Endpoint): Promise<Ask> {
    const { origin, cookie } = this
    const line = new WebSocket(`ws://localhost:${server.ports[endpoint]}`, { headers: { ...this.headers, ...(cookie && { Cookie: cookie }) }, origin })
    lines.push(line)
    line.on('upgrade', ({ headers }) => {
      this.setCookie = headers['set-cookie']?.[0] ?? ''
      if (this.setCookie) this.cookie = this.setCookie.split(';')[0]
    })
    await new Promise((resolve, reject) => line.on('open', resolve).on('error', reject))
    return (route, body = {}) =>
      new Promise((resolve) => {
        // All requests have the id 1, and this listener takes the first response on the line, so
        // requests on one line must wait for each other. Older listeners hear later responses too,
        // but their promises are settled.
        line.on('message', (frame) => {
          const [{ type, body: bytes }] = Package.decode(frame as Buffer)
          const message = Message.decode(bytes ?? new Uint8Array())
          if (type === PackageType.TYPE_DATA && message.type === MessageType.TYPE_RESPONSE) resolve(JSON.parse(Protocol.strdecode(message.body)))
        })
        line.send(Package.encode(PackageType.TYPE_DATA, Message.encode(1, MessageType.TYPE_REQUEST, false, route, Protocol.strencode(JSON.stringify(body)))))
      })
  }

  /** Returns the player's record, or why he can't come in. */
  async logIn(uid = ''): Promise<Body> {
    const gate = await this.open('gate')
    const entered = await gate('gate.gateHandler.entry', { uid })
    if (entered.code !== 0) return entered
    const { token } = await gate('gate.gateHandler.loginConnector')
    this.lobby = await this.open('connector')
    return (await this.lobby('connector.entryHandler.entry', { token })).userInfo
  }
}

const PAGE = 'http://localhost:5173'

test('a guest is only who has his cookie, not who knows the account on his card', async () => {
  const browser = new Client(PAGE)
  const { uid, userID } = await browser.logIn()
  expect((await browser.logIn()).userID).toBe(userID)
  expect((await browser.logIn(uid)).userID).toBe(userID)

  // The thief has no cookie, one with the account alone, or one with a secret that the browser
  // wasn't given. Naming the account then gets him code 1, and naming none makes him another
  // player.
  const cookies = ['', `wispwoldGuest=${uid}`, `wispwoldGuest=${uid}.${'0'.repeat(32)}`]
  for (const origin of [PAGE, undefined]) {
    for (const cookie of cookies) {
      const thief = Object.assign(new Client(origin), { cookie })
      expect(await thief.logIn(uid), `${origin} ${cookie}`).toMatchObject({ code: 1 })
      expect((await thief.logIn()).userID).not.toBe(userID)
    }
  }
  expect((await browser.logIn()).userID).toBe(userID)
  // Whoever names an account of his own needs no cookie.
  expect((await new Client().logIn('lin')).userID).toBe((await new Client(PAGE).logIn('lin')).userID)
})

test("a browser's cookie from before, without a secret, is taken once", async () => {
  const account = 'guest0123456789abcdef'
  const before = () => Object.assign(new Client(PAGE), { cookie: `wispwoldGuest=${account}` })
  const [browser, tab] = [before(), before()]
  // Both tabs connect before either logs in. The secret is derived from the account, so they get
  // the same cookie; with random secrets, the two would differ. After the login, the bare account
  // leads to another player.
  const gates = [await browser.open('gate'), await tab.open('gate')]
  expect(gates.length && browser.cookie).toBe(tab.cookie)
  const { uid, userID } = await browser.logIn()
  expect(uid).toBe(account)
  expect((await tab.logIn()).userID).toBe(userID)
  expect((await before().logIn()).userID).not.toBe(userID)
})

test('a hero belongs to the client that is in the lobby: to its cookie, or to its address if it has none', async () => {
  const joins = async (client: Client, userID: string) => (await (await client.open('battle'))('WispwoldBattle.battleHandler.connect', { userID })).code === 0
  const browser = new Client(PAGE)
  const { userID } = await browser.logIn()
  const other = new Client(PAGE)
  await other.logIn()
  const program = new Client()
  const { userID: plain } = await program.logIn('lin')
  const elsewhere = new Client(undefined, { 'X-Forwarded-For': '192.0.2.7' })
  // As isSame compares: the other browser has a different secret, and the program has none where
  // the hero's owner has one. Where neither side has a secret, the address decides, and the
  // forwarded header changes it for the last client, although it runs on the same computer.
  const heroes: [Client, string][] = [
    [browser, userID],
    [other, userID],
    [program, userID],
    [program, plain],
    [elsewhere, plain],
  ]
  const joined: boolean[] = []
  for (const [client, hero] of heroes) joined.push(await joins(client, hero))
  expect(joined).toEqual([true, false, false, true, false])
})

// As isForeign decides: an HTTPS name or a bare address must equal a host that the request names,
// and a plain HTTP name fails even then unless it is the server's own. The origin null can't be
// parsed and counts as foreign.
test.each<[origin: string | undefined, headers: Record<string, string>, isLetIn: boolean]>([
  [undefined, {}, true],
  ['http://127.0.0.1:8080', {}, true],
  [`http://${hostname()}.local:5173`, {}, true],
  ['http://192.0.2.1:5173', { Host: '192.0.2.1:2001' }, true],
  ['https://game.example.com', { Host: 'game.example.com:2001' }, true],
  ['https://game.example.com', { 'X-Forwarded-Host': 'game.example.com' }, true],
  ['http://play.example.net', {}, true],
  ['https://example.com', {}, false],
  ['http://192.0.2.1', {}, false],
  ['null', {}, false],
  // A name whose owner lets it lead to this computer.
  ['http://example.com:2001', { Host: 'example.com:2001' }, false],
])('a page at %s that asks with %o is let in: %s', async (origin, headers, isLetIn) => {
  // The server is already running, so this name must be read when a page asks, not at the start.
  process.env.WISPWOLD_HOSTS = 'play.example.net'
  for (const endpoint of ['gate', 'connector', 'battle'] as const) {
    const opened = new Client(origin, headers).open(endpoint).then(
      () => true,
      () => false,
    )
    expect(await opened, endpoint).toBe(isLetIn)
  }
  logged.length = 0
  // The body holds an escape character and a right-to-left override. Neither may reach the log,
  // and what follows the line break is indented, so that it can't pass for an entry of its own.
  const reply = await fetch(`http://127.0.0.1:${server.ports.gate}/serverApi/clientLog`, {
    method: 'POST',
    headers: { ...(origin && { origin }) },
    body: 'a\n\u001b[2J\u202eb',
  })
  // `fetch` sets the host itself.
  if (!headers.Host && !headers['X-Forwarded-Host']) expect([reply.status, logged]).toEqual(isLetIn ? [200, ['client: a\n   [2J b']] : [403, []])
  delete process.env.WISPWOLD_HOSTS
})

test('behind HTTPS, the cookie also lasts in a frame of another site, and the server tells addresses that such a page may open', async () => {
  const { game, ports } = server
  for (const [host, address] of [
    ['game.example.com', 'https://game.example.com'],
    ['localhost', 'http://localhost'],
  ]) {
    const browser = new Client(`https://${host}`, { Host: `${host}:2001` })
    const { userID } = await browser.logIn()
    // Browsers let an HTTPS page open plain HTTP on localhost, but not on other names.
    expect(game.webAddressOf(game.findPlayer(userID)!)).toBe(`${address}:${ports.gate}`)
    // setCookie holds what the last handshake brought, and the login ended at the connector, so
    // the gate is asked once more.
    await browser.open('gate')
    expect(browser.setCookie).toContain('SameSite=None; Secure; Partitioned')
  }
})
