/*
 * These tests check the binary format of message bodies by encoding plain objects, comparing the
 * bytes as hex and decoding them again. Most go through `codec`, which parses field descriptions
 * into a `Protobuf` serving both directions on one route. Bytes that don't fit a description must
 * give undefined rather than an exception, and the description concerned lands in the shared
 * `faults`. Tests that look at `faults` empty it first. The later tests feed in damaged, oversized
 * and deeply nested data, and descriptions whose names contain code.
 */
import { expect, test } from 'vitest'
import { Message } from '#net/Message'
import { Package } from '#net/Package'
import type { Description, ProtoSource } from '#net/Parser'
import { Parser } from '#net/Parser'
import { Protobuf } from '#net/Protobuf'

const ROUTE = 'a.b.c'
/**
 * The largest length that fits into the three length bytes of a package head.
 */
const LARGEST_PACKAGE = 2 ** 24 - 1
const faults: Description[] = []

/**
 * `shared` adds top-level entries such as `message Node` beside the route, where `findMessage`
 * looks after the types declared inside a description.
 */
function codec(fields: ProtoSource, shared: Record<string, ProtoSource> = {}): Protobuf {
  const protos = Parser.parse({ [ROUTE]: fields, ...shared })
  const protobuf = new Protobuf((description) => faults.push(description))
  protobuf.init({ encoderProtos: protos, decoderProtos: protos })
  return protobuf
}

/**
 * Undefined passes through, so a table row can expect that nothing was encoded.
 */
const hex = (bytes?: Uint8Array) => bytes && Buffer.from(bytes).toString('hex')

// In the expected bytes a head is tag * 8 + wire type, and integers and booleans carry 2 there. So
// `name` with tag 2 starts with 12, and `id` with tag 1 is 0a followed by ac02, because 300 = 44 +
// 2 * 128. The last column is needed only where reading gives something other than what was
// written, such as 300 for '300'.
test.each<[string, ProtoSource, object, string | undefined, object?]>([
  ['fields in the order of the record', { 'required uInt32 id': 1, 'optional string name': 2 }, { name: 'ab', id: 300 }, '120261620aac02'],
  ['a counted list', { 'repeated uInt32 l': 3 }, { l: [1, 2, 3] }, '1a03010203'],
  ['a list of texts', { 'repeated string l': 4 }, { l: ['a', 'b'] }, '220161220162'],
  ['an empty list', { 'repeated uInt32 l': 3 }, { l: [] }, undefined],
  ['a negative number', { 'optional sInt32 n': 1 }, { n: -3 }, '0a05'],
  [
    'numbers around the ends of the quick ways',
    { 'repeated sInt32 l': 1 },
    { l: [-(2 ** 27), 2 ** 27, -(2 ** 30), -(2 ** 31)] },
    '0a04ffffff7f8080808001ffffffff07ffffffff0f',
  ],
  ['a true value', { 'optional boolean b': 1 }, { b: true }, '0a01'],
  ['an object', { 'optional object o': 1 }, { o: { a: 1 } }, '0f077b2261223a317d'],
  ['a number beyond 32 bits', { 'optional uInt32 n': 1 }, { n: 2 ** 53 - 1 }, '0affffffffffffff0f'],
  ['numbers that the client keeps as text', { 'optional uInt32 id': 1, 'optional sInt32 n': 2 }, { id: '300', n: '-3' }, '0aac021205', { id: 300, n: -3 }],
  ['floats', { 'optional float f': 1, 'optional double d': 2 }, { f: 0.5, d: -0.1 }, '0d0000003f119a9999999999b9bf'],
  [
    'values that their type cannot carry',
    { 'optional double d': 1, 'required uInt32 n': 2, 'optional uInt64 x': 3, 'optional uInt32 t': 4 },
    { d: Number.NaN, n: -1, x: 5, t: '' },
    undefined,
  ],
  ['only the first of two fields with one tag', { 'optional uInt32 a': 1, 'optional uInt32 b': 1 }, { a: 1, b: 2 }, '0a01', { a: 1 }],
])('writes and reads %s', (_name, fields, message, wire, read = message) => {
  const protobuf = codec(fields)
  const bytes = protobuf.encode(ROUTE, message)
  expect(hex(bytes)).toBe(wire)
  if (bytes) expect(protobuf.decode(ROUTE, bytes)).toEqual(read)
})

/**
 * `Own` here has a text, while the shared `Own` of the next test has a number, so picking the
 * wrong one would lose `t`.
 */
const tree = { 'required uInt32 id': 1, 'repeated Node children': 2, 'optional Own own': 3, 'message Own': { 'optional string t': 1 } }

test('types inside a description take precedence over shared ones and may contain themselves', () => {
  const protobuf = codec({ 'required Node root': 1 }, { 'message Node': tree, 'message Own': { 'optional uInt32 other': 1 } })
  const message = {
    root: {
      id: 1,
      children: [
        { id: 2, own: { t: '\u{1f600}' } },
        { id: 3, children: [{ id: 4 }] },
      ],
    },
  }
  expect(protobuf.decode(ROUTE, protobuf.encode(ROUTE, message)!)).toEqual(message)
  // A required field missing deep inside, here the child's `id`, voids the whole message.
  expect(protobuf.encode(ROUTE, { root: { id: 1, children: [{}] } })).toBeUndefined()
  expect(protobuf.encode(ROUTE, {})).toBeUndefined()
})

// The wires in order: tag 3 isn't described, `{{` isn't JSON, a varint keeps its continuation bit
// set, a text claims 2^28 - 1 bytes but has one, and a list announces three values but holds two.
test.each([
  ['an unknown tag', '1a01'],
  ['a broken object', '0f027b7b'],
  ['a number that never ends', '12ffffffffffffffffffffff'],
  ['a text longer than the message', '22ffffff7f61'],
  ['a list shorter than its count', '2a030102'],
])('%s leaves no body and names the description', (_name, wire) => {
  faults.length = 0
  const protobuf = codec({ 'optional object o': 1, 'optional uInt32 n': 2, 'optional string t': 4, 'repeated uInt32 l': 5 })
  expect(protobuf.decode(ROUTE, Buffer.from(wire, 'hex'))).toBeUndefined()
  // Exactly one report per failed body, recognized by its map from tags to names.
  expect(faults.map((fault) => fault.__tags)).toEqual([{ 1: 'o', 2: 'n', 4: 't', 5: 'l' }])
})

test('an error names the message in which it is, not the surrounding one', () => {
  faults.length = 0
  const protobuf = codec({ 'optional Own own': 1, 'message Own': { 'optional uInt32 n': 2 } })
  // In the first wire the unknown head 1a lies within the two bytes of `own`; in the second it
  // follows them, so the outer description is at fault.
  for (const wire of ['0a021a01', '0a0212011a01']) expect(protobuf.decode(ROUTE, Buffer.from(wire, 'hex'))).toBeUndefined()
  expect(faults.map((fault) => fault.__tags)).toEqual([{ 2: 'n' }, { 1: 'own' }])
})

/** Every number, text, list and record inside. */
function valuesIn(value: unknown): number {
  return typeof value === 'object' && value !== null ? Object.values(value).reduce((sum: number, inner) => sum + 1 + valuesIn(inner), 0) : 0
}

test('random and incomplete bytes cause no exception, no endless loop and no large allocation', () => {
  const protobuf = codec(
    {
      'required Node root': 1,
      'repeated uInt32 many': 2,
      'repeated float floats': 3,
      'repeated boolean flags': 4,
      'optional object o': 5,
      'repeated string texts': 6,
    },
    { 'message Node': tree },
  )
  const message = { root: { id: 1, children: [{ id: 2 }] }, many: [1, 2, 300], floats: [1, 2], flags: [true], o: { a: [1] }, texts: ['a', '中'] }
  const whole = Message.encode(1, 0, false, ROUTE, protobuf.encode(ROUTE, message))
  let seed = 1
  // A fixed seed makes each run repeat the same bytes. The product stays below 2^47, so it is
  // exact.
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647
    return seed % below
  }
  let decoded = 0
  for (let round = 0; round < 20_000; round++) {
    // Even rounds cut a valid message anywhere, from empty to whole; `slice` copies, so the flips
    // below leave `whole` intact.
    const bytes = round % 2 === 0 ? whole.slice(0, random(whole.length + 1)) : new Uint8Array(random(200)).map(() => random(256))
    for (let flips = random(4); flips > 0 && bytes.length > 0; flips--) bytes[random(bytes.length)] = random(256)
    const body = protobuf.decode(ROUTE, Message.decode(bytes).body)
    if (body) decoded++
    // Each value takes at least one byte on the wire, so more values than bytes would mean that a
    // count was believed without data behind it.
    expect(valuesIn(body ?? {})).toBeLessThanOrEqual(bytes.length)
    // One package may be filled up to its claimed length, which is costly, so only every 101st
    // round tries it. The odd step reaches both kinds of input.
    if (round % 101 > 0) continue
    const held = Package.decode(bytes).reduce((sum, one) => sum + (one.body?.length ?? 0), 0)
    expect(held).toBeLessThanOrEqual(bytes.length + LARGEST_PACKAGE)
  }
  // Some of the bodies could be read, and some could not.
  expect(decoded).toBeGreaterThan(1000)
  expect(decoded).toBeLessThan(19_000)
})

test('wrong lengths and extreme nesting in received data do no harm', () => {
  const protobuf = codec({ 'repeated uInt32 many': 2, 'optional Node root': 3 }, { 'message Node': { 'optional Node next': 1 } })
  // Twelve million values in a package that claims to be the largest and ends after nine bytes.
  const [{ body: filledUp }] = Package.decode(Buffer.from('04ffffff1280808006', 'hex'))
  // Messages inside messages, deeper than any stack.
  const nested = Buffer.from(`1a02${'0a02'.repeat(200_000)}0a00`, 'hex')
  // The count 80808006 is 6 * 128^3 = 12,582,912. In `nested` each level claims two bytes although
  // far more follow.
  for (const bytes of [filledUp!, nested]) expect(protobuf.decode(ROUTE, bytes)).toBeUndefined()
  // The same instance still reads an ordinary list after those failures.
  expect(protobuf.decode(ROUTE, Buffer.from('120107', 'hex'))).toEqual({ many: [7] })
})

test('texts in a description are never run as code', () => {
  const run = 'globalThis.ran=1'
  // Each name would close a string, comment, line or template and set `ran` if it were pasted into
  // source text.
  const names = [`"]=${run};body["`, `'];${run};//`, `\\"];${run};//`, `a\n${run}\u2028`, `\${${run}}`]
  const fields = Object.fromEntries(names.map((name, i) => [`${i % 2 ? 'repeated' : 'optional'} uInt32 ${name}`, i + 1]))
  const protobuf = codec({ ...fields, 'optional uInt32 tagged': `(${run})` as never, [`optional unsigned(${run}); typed`]: 9, 'optional constructor odd': 10 })
  const message = Object.fromEntries(names.map((name, i) => [name, i % 2 ? [i] : i]))
  // `odd` is dropped: its type `constructor` is not declared, and a name inherited from
  // Object.prototype must not count as a declaration.
  expect(protobuf.decode(ROUTE, protobuf.encode(ROUTE, { ...message, odd: 1 })!)).toEqual(message)
  // 4a is the head of tag 9, whose type is no known one.
  expect(protobuf.decode(ROUTE, Buffer.from('4a01', 'hex'))).toBeUndefined()
  expect(globalThis).not.toHaveProperty('ran')
})
