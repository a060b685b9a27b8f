/** One field of a message: required, optional or repeated. */
export interface ProtoField {
  option: string
  type: string
  tag: number
}

/** Field name to field; beside them the types that are declared inside, and the names by their tags. */
export interface Description {
  __messages: Record<string, Description>
  __tags: Record<number, string>
  [field: string]: ProtoField | Record<string, Description> | Record<number, string>
}

/** Routes, and "message" with the name of a type that all descriptions may use. */
export type ParsedProtos = Record<string, Description>

/** A description as it is written: "required uInt32 id": 1, "message Item": { … }. */
export interface ProtoSource {
  [key: string]: number | ProtoSource
}

const OPTIONS = new Set(['required', 'optional', 'repeated'])

export class Parser {
  /** `file` comes as JSON and is as good as its author. */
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
