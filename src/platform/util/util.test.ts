/*
 * Checks the emitter, digest, byte reader, colours and matrix with vitest. No test shares state
 * with another, so their order doesn't matter. The digests are compared with those of Node's
 * crypto module.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { ByteArray } from '#platform/util/ByteArray'
import { Color } from '#platform/util/Color'
import { Emitter } from '#platform/util/Emitter'
import { Matrix } from '#platform/util/Matrix'
import { md5 } from '#platform/util/md5'

test('a listener that removes itself and adds another during an emission disturbs nobody', () => {
  const bus = new Emitter()
  const log: string[] = []
  const first = () => {
    log.push('first')
    bus.off('x', first)
    bus.on('x', () => log.push('added'))
  }
  bus.on('x', first)
  bus.on('x', () => log.push('second'))
  bus.emit('x')
  // "added" is missing here, because an emission stops at the length that the list had when it
  // began.
  expect(log).toEqual(['first', 'second'])
  bus.emit('x')
  expect(log).toEqual(['first', 'second', 'second', 'added'])
})

test('the same listener added twice counts once and goes with one removal', () => {
  const bus = new Emitter()
  const owner = {}
  let calls = 0
  const fn = () => calls++
  bus.on('x', fn, owner)
  bus.on('x', fn, owner)
  bus.emit('x')
  bus.off('x', fn, owner)
  bus.emit('x')
  expect(calls).toBe(1)
  expect(bus.has('x')).toBe(false)
})

test('md5 of texts around the block size', () => {
  // The character takes three bytes in UTF-8, so 64 of them make 192 bytes, exactly three blocks,
  // and the padding needs a fourth.
  for (const length of [0, 1, 55, 56, 63, 64, 65, 200]) {
    const text = '钥'.repeat(length)
    expect(md5(text)).toBe(createHash('md5').update(text).digest('hex'))
  }
})

test('a byte array reads in both orders and refuses to read past its end', () => {
  // The subarray begins at offset 1, so a reader that ignored `byteOffset` would start with the 9.
  const bytes = new Uint8Array([9, 0x01, 0x02, 0, 3, 0xe9, 0x92, 0xa5, 0xff]).subarray(1)
  const data = new ByteArray(bytes)
  // The text is stored as the length 0, 3 and then three bytes; the final 0xff is -1 as a signed
  // byte. That uses up all eight bytes, so the next read must throw.
  expect([data.readUnsignedShort(), data.readUTF(), data.readByte()]).toEqual([0x0102, '钥', -1])
  expect(() => data.readInt()).toThrow(RangeError)
  data.position = 0
  data.endian = 'little'
  expect(data.readShort()).toBe(0x0201)
})

test('colours read with and without hash and alpha', () => {
  expect(Color.fromHex('1e3444').toHex()).toBe('#1e3444')
  expect(Color.fromHex('#FFF').toHex()).toBe('#ffffff')
  expect(Color.fromHex('#00000080').a).toBe(128)
})

test('a matrix undone by its inverse', () => {
  const m = new Matrix().compose(10, -20, 30, 2, 0.5)
  const back = new Matrix().copy(m).invert()
  // `Object.values` gives x before y, as the literal lists them, which fits the first two
  // parameters of `apply`.
  const p = back.apply(...(Object.values(m.apply(3, 4, { x: 0, y: 0 })) as [number, number]), { x: 0, y: 0 })
  expect(p.x).toBeCloseTo(3)
  expect(p.y).toBeCloseTo(4)
})
