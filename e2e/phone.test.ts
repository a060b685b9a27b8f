/*
 * Runs the game in a browser page that passes for an Android app, with the local server behind it.
 * Scripts injected before the page's own put a minimal host and a datagram class on the window,
 * and both note their calls in one list, `asked`. The tests play the player and the app at once,
 * then read that list to learn what the game has requested. They share one site, and two of them
 * also share the same preparation of the page.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { BATTLE_STATUS, GameModeID, ScoketType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { HostRequest } from '#platform/host/WebViewHost'
import type { KcpEndpoint } from '#platform/ports'
import { sendIntoBattle } from '#server/battles'
import { Site } from './Site'
import { VISITOR_TIMEOUT_MS } from './Visitor'

/**
 * Only a type for code that is evaluated in the page, where app() puts the real list on the
 * window.
 */
declare const asked: string[]

let site: Site
beforeAll(async () => {
  site = await Site.open()
})
afterAll(() => site.close())

/** Runs in the page: the least of an Android app. */
function app(): void {
  const answers: Record<string, unknown> = { getVersion: '{"code":9,"name":"1.9"}', getChannel: 1, checkPermission: true, getNetworkType: 'lan' }
  const asked: string[] = []
  const call = (text: string) => {
    const { method } = JSON.parse(text) as HostRequest
    asked.push(method)
    // A method without an answer gives undefined, which JSON leaves out: getChannel returns
    // `{"value":1}`, but initApp returns `{}`.
    return JSON.stringify({ value: answers[method] })
  }
  // An own property on navigator hides the getter of its prototype, so the page reads this text
  // instead of the browser's.
  Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 14) Mobile' })
  Object.assign(window, { asked, WispwoldHost: { call } })
}

/** Runs in the page: an app's datagrams, carried by a websocket so that the local server can answer them. */
function datagrams(): void {
  class Kcp implements KcpEndpoint {
    onmessage: KcpEndpoint['onmessage'] = null
    private socket!: WebSocket
    private opened!: Promise<unknown>
    /**
     * Messages wait here until the game calls recv; nothing is delivered on arrival.
     */
    private readonly arrived: ArrayBuffer[] = []

    setContext(host: string, port: number): number {
      asked.push('setContext')
      // Without this binaryType the socket would deliver Blobs instead of ArrayBuffers.
      this.socket = Object.assign(new WebSocket(`ws://${host}:${port}`), { binaryType: 'arraybuffer' })
      this.socket.onmessage = ({ data }) => this.arrived.push(data)
      // send may be called before the socket is open, and waits for this promise.
      this.opened = new Promise((resolve) => this.socket.addEventListener('open', resolve))
      return 40_000
    }
    nodelay(): void {
      asked.push('nodelay')
    }
    recv(): void {
      // splice empties the list before the first delivery, so each message is handed over once,
      // and one that arrives later waits for the next recv.
      for (const data of this.arrived.splice(0)) this.onmessage?.({ data })
    }
    send(bytes: Uint8Array): void {
      // Sending is put off until the socket is open, and the caller may have reused its buffer by
      // then, hence the copy.
      const copy = bytes.slice()
      this.opened.then(() => this.socket.send(copy))
      // A sign of life: the client tries anew when it has heard nothing for two seconds, in which a busy page may not even have sent this.
      this.onmessage?.({ data: new ArrayBuffer(0) })
    }
    dispose(): void {
      asked.push('dispose')
      this.socket.close()
    }
  }
  Object.assign(window, { Kcp })
}

/**
 * Injected functions travel to the page as source text and run again at each load, so they can use
 * nothing from this file but its types.
 */
async function prepare(page: Page): Promise<void> {
  await page.addInitScript(app)
  await page.addInitScript(datagrams)
  // This build needs no patch, and the resource host has nothing else to say.
  await page.route(/example\.com|version_mark/, (route) => route.fulfill({ json: { android: [9] } }))
}

test('inside of an app the page runs as a phone build and takes a spoken line through it', async () => {
  const player = await site.visit({ prepare })
  await player.tap('btnCloseWeb')
  // The recognised text goes into `asked` as well, so a single list shows both the calls to the
  // app and the result.
  await player.page.evaluate('OpenTarnApi.speechToText(15, (text) => asked.push(text)).then(() => {})')
  await player.tap('btnComplete')
  await player.waitForText('正在辨认')
  // The host recognises nothing, so the test itself reports the text, in the place of the app.
  await player.page.evaluate('TXAudioHelper.onSpeechToText("东边有钥匙", 0)')
  await player.tap('btnSend')
  const calls = ['keepScreenAwake', 'initApp', 'StartRecording', 'StopRecordingAndToText', '东边有钥匙']
  // The calls come in their own time, hence the poll; other calls in between and the order don't
  // matter.
  await expect.poll(() => player.page.evaluate(() => asked)).toEqual(expect.arrayContaining(calls))
  expect(player.errors).toEqual([])
  await player.page.close()
})

test('a phone that can’t read the code of patches starts the game without one', async () => {
  const prepare = async (page: Page) => {
    await page.addInitScript(app)
    // Both the resource host and the script whose name has `HotPatch-` answer 404, and the start
    // screen must come up all the same.
    await page.route(/example\.com|HotPatch-/, (route) => route.fulfill({ status: 404 }))
  }
  const player = await site.visit({ prepare })
  await player.find('btnCloseWeb')
  await player.page.close()
})

test("a battle server is reached through the app's datagrams", async () => {
  const { game } = site.server
  const visitor = await site.visit({ prepare })
  await visitor.logIn()
  const player = game.players.at(-1)!
  // The spy has to be in place before the player is sent into battle, or the entry could be
  // missed.
  const answer = vi.spyOn(game, 'answer')
  const battleData = { mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL, battleStatus: BATTLE_STATUS.WAIT_USER_REQUEST_START }
  sendIntoBattle(player, { battleData, way: { clientType: ScoketType.udp } }, game)
  // The push below goes out over the battle connection, so the client must have entered through it
  // first.
  await vi.waitUntil(() => answer.mock.calls.some(([, route]) => route === 'WispwoldBattle.battleHandler.entry'), VISITOR_TIMEOUT_MS)
  game.push(player, 'tipConfirm', { type: TypeDefine.TIP_CONFIRM_TYPE_SURE, content: '天黑请点灯' }, 'battle')
  await visitor.waitForText('天黑请点灯')
  const calls = await visitor.page.evaluate(() => asked)
  // No dispose means that the first connection held and the client never had to give it up.
  expect([calls.includes('setContext'), calls.includes('dispose'), visitor.errors]).toEqual([true, false, []])
})
