/*
 * Checks packages, messages and texts against their exact bytes, written as hex, and reads them
 * back. The expected bytes are spelled out because a mistake made alike in encoding and decoding
 * would pass a mere round trip.
 */
import { expect, test } from 'vitest'
import { Message } from '#net/Message'
import { Package } from '#net/Package'
import { MessageType, PackageType, Protocol } from '#net/Protocol'

const { TYPE_REQUEST, TYPE_NOTIFY, TYPE_RESPONSE, TYPE_PUSH } = MessageType
const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex')
/**
 * Copied out of the `Buffer`, so that `toEqual` compares two plain `Uint8Array`s.
 */
const bytes = (text: string) => new Uint8Array(Buffer.from(text.replaceAll(' ', ''), 'hex'))
const entry = 'connector.entryHandler.entry'

test('a frame carries packages one after another; a last one that was cut off is filled up', () => {
  const frame = bytes(`${hex(Package.encode(PackageType.TYPE_HEARTBEAT))}${hex(Package.encode(PackageType.TYPE_DATA, bytes('0102')))}`)
  // One byte of type, three of length, then the body: 04, 000002, 0102.
  expect(hex(frame)).toBe('03000000040000020102')
  expect(Package.decode(frame)).toEqual([{ type: 3 }, { type: 4, body: bytes('0102') }])
  // Claims four bytes but brings one, so three zeros are added.
  expect(Package.decode(bytes('04000004 07'))).toEqual([{ type: 4, body: bytes('07000000') }])
  expect(Package.encode(PackageType.TYPE_DATA, new Uint8Array(0x012345)).slice(0, 4)).toEqual(bytes('04012345'))
})

// The first byte holds the type from bit 1 on, the route flag in bit 0 and the gzip flag in bit 4:
// a packed push is 0x06 + 0x10 = 0x16. The notify loses its id 9, as its type carries none. Id 300
// is 2 * 128 + 44, written as ac 02.
test.each<[string, Parameters<typeof Message.encode>, string, object]>([
  ['request', [5, TYPE_REQUEST, false, entry, bytes('7b7d')], `00051c${Buffer.from(entry).toString('hex')}7b7d`, { id: 5, route: entry }],
  ['notify by code', [9, TYPE_NOTIFY, true, 513, bytes('7b7d')], '0302017b7d', { id: 0, route: 513, compressRoute: 1 }],
  ['response', [300, TYPE_RESPONSE, false, null, bytes('7b7d')], '04ac027b7d', { id: 300 }],
  ['push without a route', [0, TYPE_PUSH, false, '', bytes('7b7d')], '06007b7d', { id: 0, route: '' }],
  ['packed push', [0, TYPE_PUSH, false, 'a', bytes('7b7d'), true], '1601617b7d', { route: 'a', compressGzip: 1 }],
])('a %s there and back', (_name, args, wire, fields) => {
  expect(hex(Message.encode(...args))).toBe(wire)
  expect(Message.decode(bytes(wire))).toMatchObject({ type: args[1], ...fields, body: bytes('7b7d') })
})

// 65536 and 256 are each the first value too large for their field of two bytes and one byte.
test.each<[string, Parameters<typeof Message.encode>]>([
  ['error flag for number route!', [1, TYPE_REQUEST, true, 'a.b']],
  ['route number is overflow', [1, TYPE_REQUEST, true, 65536]],
  ['route maxlength is overflow', [1, TYPE_REQUEST, false, 'x'.repeat(256)]],
  ['unkonw message type: 4', [1, 4 as MessageType, false, 'a']],
])('refuses with "%s"', (message, args) => {
  expect(() => Message.encode(...args)).toThrow(message)
})

// The emoji becomes two surrogates of three bytes each, where standard UTF-8 has four bytes in
// all. The leading byte order mark must survive decoding.
test('texts are encoded in 16-bit units', () => {
  for (const [text, wire] of [
    ['\u00e9', 'c3a9'],
    ['\u4e2d', 'e4b8ad'],
    ['\u{1f600}', 'eda0bdedb880'],
    ['\ufeffa', 'efbbbf61'],
    [`${'钥匙'.repeat(9000)}\u{1f600}`, null],
  ] as const) {
    if (wire) expect(hex(Protocol.strencode(text))).toBe(wire)
    expect(Protocol.strdecode(Protocol.strencode(text))).toBe(text)
  }
})
