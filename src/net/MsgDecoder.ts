import { BodyReader } from '#net/BodyReader'
import type { Description, ParsedProtos, ProtoField } from '#net/Parser'
import { fieldsOf, findMessage, isSimpleType } from '#net/protoTypes'

type Body = Record<string, unknown>

/** Reads the fields of one message, up to the offset `end`. */
type Decode = (reader: BodyReader, end: number) => Body

const READERS = new Map<string, keyof BodyReader>([
  ['uInt32', 'unsigned'],
  ['sInt32', 'signed'],
  ['int32', 'signed'],
  ['boolean', 'boolean'],
  ['float', 'float'],
  ['double', 'double'],
  ['string', 'text'],
  ['object', 'json'],
])

/** Bytes to records, after the descriptions of what the servers send. A broken body gives nothing, whatever is wrong with it. */
export class MsgDecoder {
  private _protos: ParsedProtos = {}
  private readonly _decoders = new Map<Description, Decode>()
  /** Description of the innermost message that is being read, which is reported when reading fails. */
  private _current: Description | undefined

  constructor(private readonly _report: (description: Description) => void) {}

  init(protos: ParsedProtos): void {
    this._protos = protos
    this._decoders.clear()
  }

  decode(route: string, bytes: Uint8Array): Body | undefined {
    if (!Object.hasOwn(this._protos, route)) return undefined
    try {
      return this._message(this._protos[route], new BodyReader(bytes), bytes.length)
    } catch {
      this._report(this._current as Description)
      return undefined
    }
  }

  private _message(description: Description, reader: BodyReader, end: number): Body {
    const outer = this._current
    this._current = description
    const body = (this._decoders.get(description) ?? this._compile(description))(reader, end)
    this._current = outer
    return body
  }

  /**
   * A function of its own for each kind of message, made when the first one comes: one loop for all kinds spends most of
   * its time on finding out where a name belongs in a record. Of the description only numbers and quoted names enter it.
   */
  private _compile(description: Description): Decode {
    const inner: Description[] = []
    const cases = fieldsOf(description).map(([name, field]) => {
      const method = READERS.get(field.type)
      if (method) return fieldCase(name, field, `reader.${method}()`)
      const type = findMessage(this._protos, description, field.type)
      return type ? fieldCase(name, field, `message(inner[${inner.push(type) - 1}], reader, reader.end())`) : ''
    })
    const source = `return (reader, end) => {
      const body = {}
      while (reader.offset < end) switch (reader.tag()) {
        ${cases.join('\n')}
        default: throw new Error('a field of unknown tag or type')
      }
      return body
    }`
    const decode: Decode = new Function('message', 'inner', source)(this._message.bind(this), inner)
    this._decoders.set(description, decode)
    return decode
  }
}

/** `value`: the expression that reads one. */
function fieldCase(name: string, { option, type, tag }: ProtoField, value: string): string {
  const field = `body[${JSON.stringify(name)}]`
  if (option !== 'repeated') return `case ${Number(tag)}: ${field} = ${value}; break`
  const count = isSimpleType(type) ? 'reader.count()' : '1'
  return `case ${Number(tag)}: ${field} ??= []; for (let left = ${count}; left > 0; left--) ${field}.push(${value}); break`
}
