/*
 * Checks the small value helpers: stored callbacks, bit flags in numbers and texts, byte records,
 * values merged from several sources, geometry, versions, object copies, lists, a queue and a
 * shake. Nearly all tests build their own objects and compare the results with values worked out
 * by hand. The exceptions are the stored calls, which are kept under a key, and the comparison
 * with server samples, which boots the app to catch its alerts. Where chance plays a part,
 * Math.random is fixed to 0.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { ArrayUtil } from '#common/ArrayUtil'
import { ByteTool } from '#common/ByteTool'
import { CallBackVo } from '#common/CallBackVo'
import { CBitOperation } from '#common/CBitOperation'
import { CharBitOperation } from '#common/CharBitOperation'
import { MathUtil } from '#common/MathUtil'
import { MulNumber } from '#common/MulNumber'
import { MyBoolean } from '#common/MyBoolean'
import { ObjUtil } from '#common/ObjUtil'
import { ShakeTask } from '#common/ShakeTask'
import { DelayCallVo } from '#common/unopened/DelayCallVo'
import { ForwardLoopLinkedList } from '#common/unopened/ForwardLoopLinkedList'
import { MyByteArray } from '#common/unopened/MyByteArray'
import { WeightFloat } from '#common/WeightFloat'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'

afterEach(() => {
  // Spies on console and Math.random would otherwise reach into the tests that follow.
  vi.restoreAllMocks()
})

describe('callbacks', () => {
  it('keep the latest arguments', () => {
    const owner = { sum: (...args: number[]) => args.reduce((a, b) => a + b, 0) }
    const callback = new CallBackVo(owner.sum, owner, 1, 2)
    // Arguments given to apply replace the stored ones: 1 + 2 is 3, then 5 is kept and used again
    // by the call without arguments.
    expect([callback.apply(), callback.apply(5), callback.apply()]).toEqual([3, 5, 5])
    callback.free()
    expect(callback.apply(1)).toBeUndefined()
  })

  it('wait for their object, which may be another one by then', () => {
    const shown: number[] = []
    const early = {}
    const late = { alpha: 1, show: (n: number) => shown.push(n) }
    DelayCallVo.addDelayCall('skin', early, 'show', 5)
    // The later call moves the whole record to the new object, so show runs on it as well. alpha
    // isn't a function there, so it is assigned.
    DelayCallVo.addDelayCall('skin', late, 'alpha', 0.5)
    DelayCallVo.apply('skin')
    // The first apply has removed the record, so this does nothing and 5 is shown once.
    DelayCallVo.apply('skin')
    expect([shown, late.alpha, early]).toEqual([[5], 0.5, {}])
  })
})

describe('flags', () => {
  it('in numbers', () => {
    // 5 has bits 0 and 2 set. Bit 31 is the sign bit of a 32-bit number, and reading it must still
    // give 1, not -1. Negative and undefined start values become 0.
    const bits = new CBitOperation(5)
    bits.SetBit(31)
    bits.ClrBit(2)
    expect([0, 1, 2, 31].map((n) => bits.GetBit(n))).toEqual([1, 0, 0, 1])
    expect([new CBitOperation(-3).number, new CBitOperation(undefined).number]).toEqual([0, 0])
  })

  // Positions count from 1, starting at the highest bit of the first byte: 1 is 0x80, 8 is 0x01,
  // and 9 is the highest bit of the second byte. A text that is too short is filled up with zero
  // bytes.
  it.each([
    ['', 1, 1, '\x80'],
    ['', 9, 1, '\0\x80'],
    ['', 8, 1, '\x01'],
    ['\xff', 1, 0, '\x7f'],
    // A character that stands for two bytes is written back as two characters.
    ['\u0100', 1, 1, '\x81\0'],
  ])('in texts: %j, position %i to %i', (text, position, value, expected) => {
    const changed = ByteTool.setBytesBit(text, position, value)
    expect(changed).toBe(expected)
    expect(ByteTool.getBytesBit(changed, position)).toBe(value)
  })

  it('in texts, by index', () => {
    // Here the index counts from 0, so 0 is the bit that ByteTool calls position 1. Setting 9
    // lengthens the text, and reading past its end gives 0.
    const flags = new CharBitOperation('\x80')
    flags.SetBit(9)
    expect([0, 1, 9, 100].map((index) => flags.GetBit(index))).toEqual([1, 0, 1, 0])
  })

  it('in texts, several as one number', () => {
    // Field 2 of width 6 covers positions 7 to 12. Writing 000101 there turns 11111111 into
    // 11111100 01010000; the four bits from position 5 are then 1100.
    const text = ByteTool.setBytesField('\xff', 2, 6, 0b101)
    expect([text, ByteTool.getBytesField(text, 2, 6), ByteTool.getBytesNumber(text, 5, 4)]).toEqual(['\xfc\x50', 0b101, 0b1100])
  })

  it('in texts ignore invalid changes', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    // Position 0 lies before the first bit, and 2 isn't a bit value. The text comes back
    // unchanged, the read gives 0, and each of the three calls warns once.
    expect([ByteTool.setBytesBit('\x80', 0, 1), ByteTool.setBytesBit('\x80', 1, 2), ByteTool.getBytesBit('\x80', 0)]).toEqual(['\x80', '\x80', 0])
    expect(warn).toHaveBeenCalledTimes(3)
  })
})

it('records are read byte by byte, up to their end', () => {
  const record = new MyByteArray(Uint8Array.of(0x80, 0, 0, 1, 2, 7, 8))
  // The high byte 0x80 must not make the number negative. The next byte is 2, and only 1 counts as
  // true.
  expect([record.readUint32(), record.readBoolean(), record.readAvailable]).toEqual([2 ** 31 + 1, false, 2])
  // The length is checked before the position moves, so the failed read loses nothing and both
  // bytes can be read next.
  expect(() => record.readBytes(3)).toThrow('可读取uint8长度不够')
  expect([...record.readBytes(2)]).toEqual([7, 8])
  expect(record.readBytes(0)).toHaveLength(0)
  expect(() => record.readUint8()).toThrow('可读取uint8长度不够')
  // Reading at 5 leaves the position at 6, where only the 8 is left. It becomes the high byte, and
  // the three missing bytes count as 0.
  expect([record.readUint8(5), record.readUint32()]).toEqual([7, 8 * 2 ** 24])
})

it('records are written where reading stands, and grow', () => {
  const record = new MyByteArray(Uint8Array.of(9, 9, 9))
  // Moves the position to 1, so the first 9 stays, the other two are overwritten, and the array
  // grows to 8 bytes.
  record.readUint8()
  record.writeUint32(2 ** 31 + 1)
  record.writeBoolean(true)
  record.writeBytes([7, 8])
  expect([...record.bytes]).toEqual([9, 0x80, 0, 0, 1, 1, 7, 8])
})

describe('values with several sources', () => {
  it('a flag returns to its default when the last reason is removed', () => {
    const flag = new MyBoolean(true)
    // While at least one reason is held, the value is the opposite of the default. Removing a
    // reason that was never set changes nothing.
    expect([flag.flag('A'), flag.flag('B'), flag.unflag('A'), flag.unflag('B'), flag.unflag('C')]).toEqual([false, false, false, true, true])
    flag.setFlagValue('X', false)
    expect([flag.hasFlag('X'), flag.value]).toEqual([true, false])
    // The assignment changes the default, not the result: X is still held, so the value is the
    // opposite of false.
    flag.value = false
    expect(flag.value).toBe(true)
  })

  it('a number has the smallest of the values', () => {
    const volume = new MulNumber(1, true)
    // The return value tells whether the entry of that name changed, not whether the result did:
    // 0.8 gives true although 0.5 remains the smallest.
    const read = [volume.setFlagValue('Global', 0.5), volume.setFlagValue('Self', 0.8), volume.setFlagValue('Self', 0.8), volume.value]
    expect(read).toEqual([true, true, false, 0.5])
    volume.unflag('Global')
    expect(volume.value).toBe(0.8)
    // The default of 1 takes part in the comparison, so no entry can raise the result above it.
    volume.setFlagValue('Self', 2)
    expect(volume.value).toBe(1)
  })

  it('an average is closest to the value with the largest weight', () => {
    const offset = new WeightFloat()
    // The small weight hardly pulls on the average, (0 × 0.01 + 5 × 10) / 10.01 ≈ 4.995, but
    // leaves a value to return to once the shake is removed.
    offset.setValue('basic', 0, 0.01)
    offset.setValue('shake', 5, 10)
    expect(offset.value).toBeCloseTo(50 / 10.01)
    offset.removeValue('shake')
    expect(offset.value).toBe(0)
  })
})

describe('geometry', () => {
  it('rectangles around paths', () => {
    // The ranges x 2 to 10 and y 5 to 9 are widened by 1 on each side, in whatever order the two
    // points are given.
    const corners = MathUtil.getPathAreaPoly({ x: 10, y: 5 }, { x: 2, y: 9 }, 1).pointList.map(({ x, y }) => [x, y])
    expect(corners).toEqual([
      [1, 4],
      [11, 4],
      [11, 10],
      [1, 10],
    ])
  })

  it('rotation from x to y', () => {
    // The second point is the centre: the offset (1, 0) turns into (0, 1), which gives (1, 2).
    const turned = MathUtil.rotatePoint({ x: 2, y: 1 }, { x: 1, y: 1 }, 90)
    expect([turned.x, turned.y]).toEqual([expect.closeTo(1), expect.closeTo(2)])
  })

  // Slopes are rounded, 1/7 to 0, while a line as steep as 7 has none and gives null.
  it.each([
    [[0, 0, 1, 7], null],
    [[0, 0, 7, 1], 0],
    [[0, 0, 2, 4], 2],
  ])('slopes of %j', (line, slope) => {
    expect(MathUtil.calcStraightSlopeRound(...(line as [number, number, number, number]))).toBe(slope)
  })
})

// Parts are compared as numbers, so 20 is above 3, and missing parts count as 0. Equal versions
// give 1.
it.each([
  ['1.0.20', '1.0.3', 1],
  ['1.0.20', '1.0.20', 1],
  ['1.0.3', '1.0.20', 0],
  ['1.2', '1.2.0', 1],
  ['1', '1.2', 0],
  ['', '1.2', 0],
])('version "%s" is at least "%s": %i', (a, b, expected) => {
  expect(MathUtil.compareVersion(a, b)).toBe(expected)
})

describe('objects', () => {
  it('are copied with all their nested objects', () => {
    class Role {
      skins: { id: number }[] = []
    }
    const source = { skins: [{ id: 1 }], none: null }
    const copy = ObjUtil.deepCopy(source, Role as unknown as new () => typeof source)
    copy.skins[0].id = 2
    expect([source.skins[0].id, copy instanceof Role, copy.none]).toEqual([1, true, null])
    // A class gives the same name as its objects. Values that are not objects give their typeof,
    // which is "object" for null.
    expect([copy, Role, 5, null].map((value) => ObjUtil.getQualifiedClassName(value))).toEqual(['Role', 'Role', 'number', 'object'])
    class Ghost extends Role {}
    expect([new Ghost(), Ghost, copy, {}, 5].map((value) => ObjUtil.getBaseClassName(value))).toEqual(['Role', 'Role', 'Object', 'Object', 'number'])
  })

  it('of the server are compared with samples', () => {
    registerScene('empty', () => {})
    const ports = headlessPorts()
    app.boot(ports, 'empty')
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const check = (reply: unknown, sample: unknown) => ObjUtil.checkServerDataValid('route', reply, sample)
    // Null on either side, extra or missing fields, an empty sample list and plain values instead
    // of objects all pass without an alert.
    expect([
      check({ uid: null, extra: 1, list: [5, 'a'] }, { uid: 'x', list: ['a'], missing: 1 }),
      check({ list: [{ uid: 1 }] }, { list: [{ uid: null }] }),
      check({ list: [{ uid: 1 }] }, { list: [] }),
      check('text', 'other'),
    ]).toEqual([true, true, true, true])
    expect(ports.page?.alerts).toEqual([])
    // Every entry of the list is held against the one sample entry: the text passes, but the
    // number in the second does not.
    expect(check({ list: [{ uid: 'a' }, { uid: 1 }] }, { list: [{ uid: 'x' }] })).toBe(false)
    expect(ports.page?.alerts[0]).toContain('(字段：uid)\nroute:')
  })
})

it('lists are sorted by a field, and shuffling them keeps all entries', () => {
  const rows = [{ id: 2 }, { id: 10 }, { id: 1 }]
  expect([...rows].sort(ArrayUtil.compareArrEsc('id')).map((row) => row.id)).toEqual([1, 2, 10])
  expect([...rows].sort(ArrayUtil.compareArrDesc('id')).map((row) => row.id)).toEqual([10, 2, 1])
  vi.spyOn(Math, 'random').mockReturnValue(0)
  // With 0 each step swaps with the first entry, going from the end: 4231, 3241, 2341.
  expect(ArrayUtil.shuffleArray([1, 2, 3, 4])).toEqual([2, 3, 4, 1])
})

it('a queue keeps the order while it grows and wraps around', () => {
  // With two slots the queue has already wrapped around when the push of 3 makes it grow, so
  // growing has to start copying at the oldest entry. One value leaves for every three pushed, and
  // the loop below takes the remaining 13.
  const queue = new ForwardLoopLinkedList<number>(2)
  const out: (number | undefined)[] = []
  for (let i = 0; i < 20; i++) {
    queue.push(i)
    if (i % 3 === 0) out.push(queue.shift())
  }
  while (queue.length > 0) out.push(queue.shift())
  expect(out).toEqual(Array.from({ length: 20 }, (_, i) => i))
  expect([queue.shift(), queue.length]).toEqual([undefined, 0])
})

it('a shake becomes stronger until it ends', () => {
  const shake = new ShakeTask('global', 0.1, 8, 0, { x: 3, y: 4 })
  shake.setClamp(-1, 1)
  // closeTo also accepts -0, which toEqual would tell apart from 0.
  expect(shake.getV2()).toEqual({ x: expect.closeTo(0), y: expect.closeTo(0) })
  // The third step would reach 0.12 s; the time stops at the duration of 0.1 and the shake reports
  // its end.
  expect([0.04, 0.04, 0.04].map((dt) => shake.addCurrentTime(dt))).toEqual([false, false, true])
  vi.spyOn(Math, 'random').mockReturnValue(0)
  // A random 0 picks the lower clamp of -1, and at the end the full strength of 8 is scaled by
  // sin(1), about -6.73.
  expect([shake.curTime, shake.getV2().x, shake.originPos]).toEqual([0.1, expect.closeTo(-8 * Math.sin(1)), { x: 3, y: 4 }])
})
