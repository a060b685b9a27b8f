import { BodyReader } from '#net/BodyReader'
import type { Description, ParsedProtos } from '#net/Parser'
import { fieldsOf, findMessage, isSimpleType } from '#net/protoTypes'

type Body = Record<string, unknown>
type Read = (reader: BodyReader) => unknown

interface Field {
  name: string
  read: Read
  isList: boolean
  /** Of a list: one head counts all values that follow. Otherwise each value has a head of its own. */
  isCounted: boolean
}

const READERS = new Map<string, Read>([
  ['uInt32', (reader) => reader.unsigned()],
  ['sInt32', (reader) => reader.signed()],
  ['int32', (reader) => reader.signed()],
  ['boolean', (reader) => reader.boolean()],
  ['float', (reader) => reader.float()],
  ['double', (reader) => reader.double()],
  ['string', (reader) => reader.text()],
  ['object', (reader) => reader.json()],
])

/** Decodes binary bodies by the descriptions of the servers' messages. A body that can't be decoded is reported and gives undefined. */
export class MsgDecoder {
  private protos: ParsedProtos = {}
  /** The fields of each message by tag. */
  private readonly fields = new Map<Description, Field[]>()
  /** Description of the innermost message that is being read, which is reported when reading fails. */
  private current: Description | undefined

  constructor(private readonly report: (description: Description) => void) {}

  init(protos: ParsedProtos): void {
    this.protos = protos
    this.fields.clear()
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
    const fields = this.fields.get(description) ?? this.fieldsByTag(description)
    const body: Body = {}
    while (reader.offset < end) {
      // Throws for a field of unknown tag or type.
      const { name, read, isList, isCounted } = fields[reader.tag()]
      if (!isList) {
        body[name] = read(reader)
        continue
      }
      body[name] ??= []
      for (let left = isCounted ? reader.count() : 1; left > 0; left--) (body[name] as unknown[]).push(read(reader))
    }
    this.current = outer
    return body
  }

  private fieldsByTag(description: Description): Field[] {
    const fields: Field[] = []
    for (const [name, { option, type, tag }] of fieldsOf(description)) {
      const inner = findMessage(this.protos, description, type)
      const read = READERS.get(type) ?? (inner && ((reader) => this.message(inner, reader, reader.end())))
      if (read) fields[tag] = { name, read, isList: option === 'repeated', isCounted: isSimpleType(type) }
    }
    this.fields.set(description, fields)
    return fields
  }
}
