import { deepStrictEqual } from 'node:assert'
import protobuf from 'protobufjs'
import type { ProtoSource } from '#net/Parser'
import { Parser } from '#net/Parser'
import { Protobuf } from '#net/Protobuf'
import type { Pair } from './measure'

/** Field name to type; "[]" behind a type makes a list. */
type Fields = Record<string, string>

const Buff: Fields = { id: 'uInt32', endFrame: 'uInt32' }

const hero: Fields = { frameID: 'uInt32', userID: 'string', x: 'sInt32', y: 'sInt32', angle: 'float' }
const numbers = (names: string, type = 'uInt32'): Fields => Object.fromEntries(names.split(' ').map((name) => [name, type]))

/** Several kinds of pushes with 20 fields each, as in a battle: a decoder that only ever gets one kind looks faster than it is. */
const pushes: Record<string, Fields> = {
  Move: {
    ...hero,
    ...numbers('speed moveState power seq layer areaID startFrame'),
    ...numbers('dx dy toX toY', 'sInt32'),
    ...numbers('isRun isCrawl isDive', 'boolean'),
    time: 'double',
  },
  Status: {
    ...hero,
    ...numbers('hp maxHp shield power maxPower oxygen state camp element speed'),
    ...numbers('isDown isSeen', 'boolean'),
    name: 'string',
    items: 'uInt32[]',
    buffs: 'Buff[]',
  },
  Skill: {
    ...hero,
    ...numbers('skillID level phase cd charges itemID effectID range duration'),
    ...numbers('targetX targetY', 'sInt32'),
    targetID: 'string',
    isCancelled: 'boolean',
    scale: 'float',
    path: 'sInt32[]',
  },
  Hit: {
    ...hero,
    ...numbers('skillID damage hp shield score combo stunTime effectID'),
    ...numbers('pushX pushY scoreChange', 'sInt32'),
    attackerID: 'string',
    ...numbers('isBlocked isLast', 'boolean'),
    buff: 'Buff',
  },
}

const samples: Record<string, (seed: number) => unknown> = {
  uInt32: (seed) => seed % [7, 100, 5000, 200_000][seed % 4],
  sInt32: (seed) => (seed % 6000) - 3000,
  boolean: (seed) => seed % 2 === 0,
  float: (seed) => (seed % 720) / 2,
  double: (seed) => 1_768_000_000_000 + seed,
  string: (seed) => (seed % 4 === 0 ? `灯客${seed % 1000}` : String(10_000_000 + seed)),
  Buff: (seed) => record(Buff, seed),
}

function record(fields: Fields, seed: number): object {
  const value = (type: string, i: number): unknown =>
    type.endsWith('[]') ? [0, 1, 2].map((k) => value(type.slice(0, -2), i + k)) : samples[type]((seed * 7919 + i * 104_729) % 1_000_003)
  return Object.fromEntries(Object.entries(fields).map(([name, type], i) => [name, value(type, i)]))
}

/** "optional uInt32 id" and its tag: both sides write a field alike. */
function declarations(fields: Fields): [string, number][] {
  return Object.entries(fields).map(([name, type], i) => [`${type.endsWith('[]') ? 'repeated' : 'optional'} ${type.replace('[]', '')} ${name}`, i + 1])
}

const ourSource = (fields: Fields): ProtoSource => Object.fromEntries(declarations(fields))
const theirSource = (name: string, fields: Fields) =>
  `message ${name} { ${declarations(fields)
    .map(([field, tag]) => `${field.replace('Int32', 'int32').replace('boolean', 'bool')} = ${tag};`)
    .join(' ')} }`

const protos = Parser.parse({ 'message Buff': ourSource(Buff), ...Object.fromEntries(Object.entries(pushes).map(([route, one]) => [route, ourSource(one)])) })
const codec = new Protobuf(() => {})
codec.init({ encoderProtos: protos, decoderProtos: protos })
const { root } = protobuf.parse(['syntax = "proto3";', ...Object.entries({ Buff, ...pushes }).map((type) => theirSource(...type))].join('\n'))

const routes = Object.keys(pushes)
const burst = Array.from({ length: 1000 }, (_, i) => {
  const route = routes[i % routes.length]
  const content = record(pushes[route], i)
  const type = root.lookupType(route)
  // Plain bytes, as a socket hands them over.
  const ours = Uint8Array.from(codec.encode(route, content) as Uint8Array)
  const theirs = Uint8Array.from(type.encode(content).finish())
  deepStrictEqual(codec.decode(route, ours), content)
  deepStrictEqual(type.toObject(type.decode(theirs)), content)
  return { route, ours, type, theirs }
})

/** Results are kept in a queue, as pushes are until their frame, so that the engine can't leave out unused work. */
const queue: unknown[] = []

export default [
  {
    name: 'codec: 1,000 battle pushes of 20 fields, beside protobufjs',
    // Theirs builds code for each message, which pages with a strict policy forbid.
    goal: 1.25,
    ours() {
      for (const { route, ours } of burst) queue.push(codec.decode(route, ours))
    },
    theirs() {
      for (const { type, theirs } of burst) queue.push(type.decode(theirs))
    },
    afterRun() {
      queue.length = 0
    },
  },
] satisfies Pair[]
