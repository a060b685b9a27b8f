/** One field of a message: required, optional or repeated. */
export interface ProtoField {
  option: string
  type: string
  tag: number
}

/** A message's fields by name, and besides them the types that it declares and its field names by tag. */
export interface Description {
  __messages: Record<string, Description>
  __tags: Record<number, string>
  [field: string]: ProtoField | Record<string, Description> | Record<number, string>
}

/** By route. Keys such as "message Item" are types that all descriptions may use. */
export type ParsedProtos = Record<string, Description>

/** A description in its file: "required uInt32 id": 1, "message Item": { … }. */
export interface ProtoSource {
  [key: string]: number | ProtoSource
}

const OPTIONS = new Set(['required', 'optional', 'repeated'])

export class Parser {
  /** `file`: the parsed JSON of one of our own files. Lines that aren't understood are skipped. */
  static parse(file: Record<string, unknown>): ParsedProtos {
    return Object.fromEntries(Object.entries(file).map(([key, source]) => [key, describe(source as ProtoSource)]))
  }
}

function describe(source: ProtoSource): Description {
  const description: Description = { __messages: {}, __tags: {} }
  for (const [key, value] of Object.entries(source)) {
    const words = key.split(' ')
    if (typeof value === 'object') {
      if (words.length === 2 && words[0] === 'message') description.__messages[words[1]] = describe(value)
      continue
    }
    const [option, type, name] = words
    // The first field with a tag keeps it.
    if (words.length !== 3 || !OPTIONS.has(option) || value in description.__tags) continue
    description[name] = { option, type, tag: value }
    description.__tags[value] = name
  }
  return description
}
