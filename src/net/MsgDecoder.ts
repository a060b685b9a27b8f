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

/** Decodes binary bodies by the descriptions of the servers' messages. A body that can't be decoded is reported and gives undefined. */
export class MsgDecoder {
  private protos: ParsedProtos = {}
  private readonly decoders = new Map<Description, Decode>()
  /** Description of the innermost message that is being read, which is reported when reading fails. */
  private current: Description | undefined

  constructor(private readonly report: (description: Description) => void) {}

  init(protos: ParsedProtos): void {
    this.protos = protos
    this.decoders.clear()
  }

  decode(route: string, bytes: Uint8Array): Body | undefined {
    if (!Object.hasOwn(this.protos, route)) return undefined
    try {
      return this.message(this.protos[route], new BodyReader(bytes), bytes.length)
    } catch {
      this.report(this.current as Description)
      return undefined
    }
  }

  private message(description: Description, reader: BodyReader, end: number): Body {
    const outer = this.current
    this.current = description
    const body = (this.decoders.get(description) ?? this.compile(description))(reader, end)
    this.current = outer
    return body
  }

  /**
   * Generates a function for each kind of message when the first one comes. It is much faster than one loop for all
   * kinds, because engines know the fields of the records that it makes. Of the description, its source contains only
   * numbers and quoted names.
   */
  private compile(description: Description): Decode {
    const inner: Description[] = []
    const cases = fieldsOf(description).map(([name, field]) => {
      const method = READERS.get(field.type)
      if (method) return fieldCase(name, field, `reader.${method}()`)
      const type = findMessage(this.protos, description, field.type)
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
    const decode: Decode = new Function('message', 'inner', source)(this.message.bind(this), inner)
    this.decoders.set(description, decode)
    return decode
  }
}

/** The source that reads a field. `value`: the expression that reads one value. */
function fieldCase(name: string, { option, type, tag }: ProtoField, value: string): string {
  const field = `body[${JSON.stringify(name)}]`
  if (option !== 'repeated') return `case ${Number(tag)}: ${field} = ${value}; break`
  const count = isSimpleType(type) ? 'reader.count()' : '1'
  return `case ${Number(tag)}: ${field} ??= []; for (let left = ${count}; left > 0; left--) ${field}.push(${value}); break`
}
