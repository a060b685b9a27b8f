/*
 * Turns records into binary bodies, field by field, by the description of their route. `init` has
 * to come first: until then no route is known and `encode` gives undefined. `encode` goes over the
 * record twice: `checkMsg` looks for missing required fields before a byte is written, then
 * `message` writes what fits. Both descend into nested messages, `message` by way of `value`,
 * which picks a writer by type. A value that its writer refuses is left out without failing the
 * record.
 */
import type { Description, ParsedProtos, ProtoField } from '#net/Parser'
import { ProtobufCodec } from '#net/ProtobufCodec'
import { Protocol } from '#net/Protocol'
import { fieldsOf, findMessage, isSimpleType, TYPES } from '#net/protoTypes'

type Fields = Record<string, unknown>
type Write = (value: never) => Uint8Array | undefined

/** Encoders by type. They return undefined for a value that doesn't fit the type. */
const WRITERS: Record<string, Write> = {
  uInt32: (value: unknown) => (isFiniteNumber(value) && value >= 0 ? ProtobufCodec.encodeUInt32(Math.trunc(value)) : undefined),
  sInt32: signed,
  int32: signed,
  // Infinity passes here, unlike in the integer writers, since floating-point numbers can hold it;
  // among numbers only NaN is refused.
  float: (value: unknown) => (isNumber(value) ? ProtobufCodec.encodeFloat(value) : undefined),
  double: (value: unknown) => (isNumber(value) ? ProtobufCodec.encodeDouble(value) : undefined),
  boolean: (value: unknown) => ProtobufCodec.encodeUInt32(value ? 1 : 0),
  // 5 is written as the text "5". `JSON.stringify` gives undefined for a function, and `text`
  // passes that on, so the field is left out.
  string: (value: unknown) => text(typeof value === 'string' ? value : JSON.stringify(value)),
  object: (value: unknown) => text(JSON.stringify(value)),
}

/** Types for which texts are converted to numbers. Ids of users, for instance, are text in the client. */
const NUMBERS = new Set(['uInt32', 'sInt32', 'int32', 'float', 'double'])

/** Encodes records by the descriptions of the client's messages. */
export class MsgEncoder {
  private protos: ParsedProtos = {}

  init(protos: ParsedProtos): void {
    this.protos = protos
  }

  /** undefined for an unknown route, for a record that lacks required fields and for one without any described field. */
  encode(route: string, message: object): Uint8Array | undefined {
    const description = Object.hasOwn(this.protos, route) ? this.protos[route] : undefined
    if (!description || !this.checkMsg(message as Fields, description)) return undefined
    const bytes = this.message(message as Fields, description)
    return bytes.length > 0 ? bytes : undefined
  }

  /**
   * A simple value counts as present whatever its type; only nested messages are looked into, each
   * item of a list included. A list field that holds no array counts as an empty list and passes.
   */
  checkMsg(message: Fields, description: Description): boolean {
    for (const [name, { option, type }] of fieldsOf(description)) {
      const value = message[name]
      if (isAbsent(value)) {
        if (option !== 'required') continue
        console.warn('no property exist for required!', name)
        return false
      }
      const inner = findMessage(this.protos, description, type)
      if (!inner) continue
      const messages = option === 'repeated' ? list(value) : [value]
      if (messages.some((item) => !isRecord(item) || !this.checkMsg(item, inner))) {
        console.warn('inner proto error!', name)
        return false
      }
    }
    return true
  }

  /** Writes the fields in the order of the record. */
  private message(message: Fields, description: Description): Uint8Array {
    const out = new GrowingBytes()
    for (const [name, value] of Object.entries(message)) {
      if (name.startsWith('__') || !Object.hasOwn(description, name) || isAbsent(value)) continue
      const { option, type, tag } = description[name] as ProtoField
      // The low three bits hold the type number, the rest the tag: tag 3 with number 2 gives 3 * 8
      // + 2 = 26.
      const head = ProtobufCodec.encodeUInt32(tag * 8 + (TYPES[type] || 2))
      const items = option === 'repeated' ? list(value) : [value]
      // Refused values go before the count is taken, so that it equals the number of values
      // written: ['7', 'x', 9] as uInt32 leaves 7 and 9, with a count of 2.
      const values = items.map((item) => this.value(item, type, description)).filter((bytes) => bytes !== undefined)
      if (values.length === 0) continue
      if (option === 'repeated' && isSimpleType(type)) {
        out.add(head)
        out.add(ProtobufCodec.encodeUInt32(values.length))
        for (const bytes of values) out.add(bytes)
        continue
      }
      for (const bytes of values) {
        out.add(head)
        out.add(bytes)
      }
    }
    return out.done()
  }

  private value(value: unknown, type: string, description: Description): Uint8Array | undefined {
    // '12' becomes 12. Empty text is turned into NaN because `Number('')` is 0, which would be
    // sent as a real value; the number writers all refuse NaN.
    if (typeof value === 'string' && NUMBERS.has(type)) return this.value(value ? Number(value) : Number.NaN, type, description)
    if (Object.hasOwn(WRITERS, type)) return WRITERS[type](value as never)
    const inner = findMessage(this.protos, description, type)
    return inner && isRecord(value) ? withLength(this.message(value, inner)) : undefined
  }
}

class GrowingBytes {
  private bytes = new Uint8Array(64)
  private length = 0

  add(bytes: Uint8Array): void {
    const length = this.length + bytes.length
    if (length > this.bytes.length) {
      // With 60 bytes held and 10 to add, 64 grows to 128; a piece of 200 needs 260, more than
      // double, and gets exactly that.
      const larger = new Uint8Array(Math.max(length, 2 * this.bytes.length))
      larger.set(this.bytes)
      this.bytes = larger
    }
    this.bytes.set(bytes, this.length)
    this.length = length
  }

  done(): Uint8Array {
    return this.bytes.subarray(0, this.length)
  }
}

function signed(value: unknown): Uint8Array | undefined {
  return isFiniteNumber(value) ? ProtobufCodec.encodeSInt32(Math.trunc(value)) : undefined
}

function isNumber(value: unknown): value is number {
  return typeof value === 'number' && !Number.isNaN(value)
}

function isFiniteNumber(value: unknown): value is number {
  return typeof value === 'number' && Number.isFinite(value)
}

function isAbsent(value: unknown): boolean {
  return value === undefined || value === null
}

function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null
}

function list(value: unknown): unknown[] {
  return Array.isArray(value) ? value : []
}

function text(value: string | undefined): Uint8Array | undefined {
  return value === undefined ? undefined : withLength(Protocol.strencode(value))
}

function withLength(bytes: Uint8Array): Uint8Array {
  const length = ProtobufCodec.encodeUInt32(bytes.length)
  const both = new Uint8Array(length.length + bytes.length)
  both.set(length)
  // The length may itself take several bytes, so the content starts after as many as it took.
  both.set(bytes, length.length)
  return both
}
