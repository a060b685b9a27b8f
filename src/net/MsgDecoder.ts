import type { Description, ParsedProtos } from '#net/Parser'
import { ProtobufCodec } from '#net/ProtobufCodec'
import { fieldsOf, findMessage, isSimpleType } from '#net/protoTypes'

enum Kind {
  uInt32,
  sInt32,
  int32,
  float,
  double,
  boolean,
  string,
  object,
  MESSAGE,
  UNKNOWN,
}

/** A field as the decoder wants it. */
interface FieldPlan {
  name: string
  kind: Kind
  repeated: boolean
  /** A list with one head, a count and bare values. */
  counted: boolean
  message: Plan | undefined
}

interface Plan {
  description: Description
  /** By tag. */
  fields: FieldPlan[]
  /** A record for each order of fields that has come, see `_remember`. */
  shapes: Map<number, Body>
}

/** Records with more fields than this need a remembered shape to be fast. */
const SMALL_RECORD = 12
const MOST_SHAPES = 64

type Body = Record<string, unknown>

/** Bytes to records, after the descriptions of what the servers send. A broken body gives nothing, whatever is wrong with it. */
export class MsgDecoder {
  private _protos: ParsedProtos = {}
  private readonly _plans = new Map<Description, Plan>()
  private _bytes: Uint8Array = new Uint8Array()
  private _plan: Plan | undefined
  /** Also the cursor of `ProtobufCodec`. */
  offset = 0

  constructor(private readonly _report: (description: Description) => void) {}

  init(protos: ParsedProtos): void {
    this._protos = protos
    this._plans.clear()
  }

  decode(route: string, bytes: Uint8Array): Body | undefined {
    if (!Object.hasOwn(this._protos, route)) return undefined
    this._bytes = bytes
    this.offset = 0
    try {
      return this._message(this._planOf(this._protos[route]), bytes.length)
    } catch {
      this._report((this._plan as Plan).description)
      return undefined
    }
  }

  private _message(plan: Plan, end: number): Body {
    const body: Body = {}
    let order = 0
    let count = 0
    this._plan = plan
    while (this.offset < end) {
      // The lowest three bits say nothing: the description knows the type.
      const tag = this._number() >>> 3
      const field = plan.fields[tag]
      if (field === undefined) throw new Error('unknown tag')
      if (field.repeated) {
        body[field.name] ??= []
        this._list(field, body[field.name] as unknown[])
      } else {
        const value = this._value(field)
        if (value !== undefined) body[field.name] = value
      }
      if (field.message) this._plan = plan
      order = (31 * order + tag) | 0
      count++
    }
    if (count > SMALL_RECORD && !plan.shapes.has(order)) this._remember(plan, order, body)
    return body
  }

  /**
   * A large record that grows field by field ends as a slow hash table, unless one with the same fields in
   * the same order was made in one go before and is still alive.
   */
  private _remember(plan: Plan, order: number, body: Body): void {
    if (plan.shapes.size < MOST_SHAPES) plan.shapes.set(order, Object.fromEntries(Object.keys(body).map((name) => [name, undefined])))
  }

  /** The count comes from outside: only the bytes that are there bound it. */
  private _list(field: FieldPlan, list: unknown[]): void {
    const count = field.counted ? this._number() : 1
    for (let i = 0; i < count && this.offset < this._bytes.length; i++) {
      const value = this._value(field)
      if (value !== undefined) list.push(value)
    }
  }

  private _value(field: FieldPlan): unknown {
    switch (field.kind) {
      case Kind.uInt32:
        return this._number()
      case Kind.sInt32:
      case Kind.int32:
        return ProtobufCodec.unzigzag(this._number())
      case Kind.boolean:
        return this._number() !== 0
      case Kind.float:
        this.offset += 4
        return ProtobufCodec.decodeFloat(this._bytes, this.offset - 4)
      case Kind.double:
        this.offset += 8
        return ProtobufCodec.decodeDouble(this._bytes, this.offset - 8)
      case Kind.string:
        return this._text()
      case Kind.object:
        return JSON.parse(this._text())
      case Kind.MESSAGE:
        return this._message(field.message as Plan, this._end())
      default:
        throw new Error(`a field of unknown type: ${field.name}`)
    }
  }

  /** Most numbers have one byte. */
  private _number(): number {
    const byte = this._bytes[this.offset]
    if (byte < 128) {
      this.offset++
      return byte
    }
    return ProtobufCodec.decodeUInt32(this._bytes, this)
  }

  private _text(): string {
    const end = this._end()
    const text = ProtobufCodec.decodeStr(this._bytes, this.offset, end - this.offset)
    this.offset = end
    return text
  }

  /** Of a value that begins with its length. */
  private _end(): number {
    const end = this._number() + this.offset
    if (end > this._bytes.length) throw new RangeError('the message is cut off')
    return end
  }

  /** Made once for each description; types may contain themselves. */
  private _planOf(description: Description): Plan {
    let plan = this._plans.get(description)
    if (plan) return plan
    plan = { description, fields: [], shapes: new Map() }
    this._plans.set(description, plan)
    for (const [name, { option, type, tag }] of fieldsOf(description)) {
      const inner = type in Kind ? undefined : findMessage(this._protos, description, type)
      const kind = inner ? Kind.MESSAGE : ((Kind as unknown as Record<string, Kind>)[type] ?? Kind.UNKNOWN)
      const repeated = option === 'repeated'
      plan.fields[tag] = { name, kind, repeated, counted: repeated && isSimpleType(type), message: inner && this._planOf(inner) }
    }
    return plan
  }
}
