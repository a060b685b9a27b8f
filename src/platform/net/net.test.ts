/*
 * Runs sockets, web requests and the zip reader on the headless ports, the first two against a
 * local server in this process. The ports are booted while the module loads, before a test opens a
 * socket or sends a request. The address is known only once the server listens, so the tests read
 * it inside their bodies. Results come in later turns, which is why the tests wait on the clock
 * for a condition.
 */
import type { Server } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { zipSync } from 'fflate'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocketServer } from 'ws'
import { app } from '#platform/engine/App'
import { headlessPorts } from '#platform/headless/index'
import { Socket } from '#platform/net/Socket'
import { web } from '#platform/net/web'
import { openZip } from '#platform/net/zip'

const ports = headlessPorts()
const { clock } = ports
app.boot(ports, 'none')
app.onScriptError = () => {}

let server: Server
let address = ''
const received: number[][] = []

beforeAll(async () => {
  server = createServer((request, reply) => {
    // Never answered, so a request for this path can end only by its timeout or an abort.
    if (request.url === '/silent') return
    reply.statusCode = request.url === '/missing' ? 404 : 200
    reply.end(`got ${request.url}`)
  })
  new WebSocketServer({ server }).on('connection', (peer) => {
    peer.on('message', (data: Buffer) => {
      received.push([...data])
      peer.send(data)
    })
  })
  await new Promise<void>((resolve) => {
    // Port 0 lets the system pick a free one, which is read back below.
    server.listen(0, '127.0.0.1', resolve)
  })
  address = `127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => server.close())

test('a socket sends exactly the bytes of a view, closes once and is silent when told', async () => {
  const log: string[] = []
  const socket = new Socket(`ws://${address}`)
  // Still connecting, so this is dropped, and 9 must not show up in what the server received.
  socket.send(new Uint8Array([9]))
  // The view covers 4 bytes of a buffer of 8. Sending the whole buffer would give the server 0 to
  // 7 instead of 2 to 5.
  socket.onopen = () => socket.send(new Uint8Array([0, 1, 2, 3, 4, 5, 6, 7]).subarray(2, 6))
  socket.onmessage = (e) => {
    log.push(`message ${e.data.byteLength}`)
    socket.close()
    // The second call finds the socket closing and returns. The close event comes in a later task,
    // hence after the line logged next.
    socket.close()
    log.push('after close')
  }
  socket.onclose = (e) => log.push(`closed ${JSON.parse(JSON.stringify(e)).type}`)
  await clock.until(() => log.length === 3)
  expect(received).toEqual([[2, 3, 4, 5]])
  expect(log).toEqual(['message 4', 'after close', 'closed close'])

  const silent = new Socket(`ws://${address}`)
  silent.onclose = () => log.push('heard')
  await clock.until(() => silent.readyState === Socket.OPEN)
  // Cleared while the socket is open. The state still reaches CLOSED, so the wait below ends
  // although nothing is logged.
  silent.onclose = null
  silent.close()
  await clock.until(() => silent.readyState === Socket.CLOSED)
  expect(log).toHaveLength(3)
})

test.each(['ws://127.0.0.1:1', 'no address at all'])('a socket to %s fails on a later turn, then closes', async (url) => {
  const log: string[] = []
  const socket = new Socket(url)
  socket.onerror = () => log.push('error')
  socket.onclose = () => log.push('close')
  // Nothing may fail inside the constructor, because handlers can be set only after it returns.
  expect(log).toEqual([])
  await clock.until(() => socket.readyState === Socket.CLOSED)
  expect(log).toEqual(['error', 'close'])
})

test('requests answer with their status, time out, fail and can be called off', async () => {
  const replies: unknown[] = []
  const note = (reply: { status: number; ok: boolean; text: string; failure: string }) => replies.push([reply.status, reply.ok, reply.text, reply.failure])
  web.request({ url: `http://${address}/a` }, note)
  await clock.until(() => replies.length === 1)
  web.request({ url: `http://${address}/missing` }, note)
  await clock.until(() => replies.length === 2)
  web.request({ url: `http://${address}/silent`, timeout: 2000 }, note)
  await clock.until(() => replies.length === 3)
  web.request({ url: 'http://127.0.0.1:1/' }, note)
  await clock.until(() => replies.length === 4)
  // Aborting marks the request as over, so no fifth reply is noted, even while the next line waits
  // for another answer.
  web.request({ url: `http://${address}/a` }, note).abort()
  await expect(web.getText(`http://${address}/missing`)).rejects.toThrow('404')
  expect(replies).toEqual([
    [200, true, 'got /a', ''],
    [404, false, 'got /missing', ''],
    [0, false, '', 'timeout'],
    [0, false, '', 'network'],
  ])
})

test('an archive lists its entries and reads them when asked; what is no archive is refused', async () => {
  const bytes = zipSync({ 'a/': new Uint8Array(), 'a/表.txt': new TextEncoder().encode('钥匙'), b: new Uint8Array([1]) })
  const entries = await openZip(bytes)
  expect(entries.map((entry) => [entry.name, entry.isFolder])).toEqual([
    ['a/', true],
    ['a/表.txt', false],
    ['b', false],
  ])
  expect(new TextDecoder().decode(await entries[1].read())).toBe('钥匙')
  await expect(openZip(bytes.subarray(0, 40))).rejects.toThrow()

  const altered = zipSync({ b: new Uint8Array([77]) }, { level: 0 })
  // The local header takes 30 bytes and the name one, so the stored content is at index 31. It
  // turns from 77 into 78, which leaves the directory readable and shows only in the checksum on
  // reading.
  altered[31]++
  await expect((await openZip(altered))[0].read()).rejects.toThrow('"b" of the zip archive is damaged')
})
