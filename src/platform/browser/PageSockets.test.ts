/*
 * Expects `allowedFrom` to turn `ws:` into `wss:` for a page that came by `https:`, except when
 * the address is localhost.
 */
import { expect, it } from 'vitest'
import { allowedFrom } from '#platform/browser/PageSockets'

it.each([
  ['https:', 'ws://203.0.113.7:3010', 'wss://203.0.113.7:3010'],
  ['https:', 'ws://localhost:3010', 'ws://localhost:3010'],
  ['http:', 'ws://gate.example.org:3010', 'ws://gate.example.org:3010'],
])('a page that came by %s reaches %s as %s', (protocol, address, opened) => {
  expect(allowedFrom(protocol, address)).toBe(opened)
})
