/*
 * Boots the client headless and compares the addresses that `serverAddress` builds for a socket
 * and for a request, over a table of page protocols and hosts.
 */
import { expect, it } from 'vitest'
import { serverAddress } from '#common/hosts'
import { settings } from '#common/settings'
import { app } from '#platform/engine/App'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts()
app.boot(ports, '')

it.each([
  ['http', 'gate.example.org', 'ws://gate.example.org:2001', 'http://gate.example.org:2001'],
  ['http', 'gate.example.com', 'wss://gate.example.com:2001', 'https://gate.example.com:2001'],
  ['http', settings.testApiHost, `ws://${settings.testApiHost}:2001`, `http://${settings.testApiHost}:2001`],
  ['https', '203.0.113.7', 'wss://203.0.113.7:2001', 'https://203.0.113.7:2001'],
  ['https', 'localhost', 'ws://localhost:2001', 'http://localhost:2001'],
])('a page that came by %s asks %s with encryption if it has to, sockets and requests alike', (protocol, host, ...addresses) => {
  ports.facts.isPageSecure = protocol === 'https'
  expect([serverAddress('ws', host, 2001), serverAddress('http', host, 2001)]).toEqual(addresses)
})
