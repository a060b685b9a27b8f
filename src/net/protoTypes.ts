import type { Description, ParsedProtos, ProtoField } from '#net/Parser'

/** Types of fields to the wire type in their head; nobody reads it, the description tells the type. */
export const TYPES: Record<string, number> = {
  uInt32: 0,
  boolean: 0,
  sInt32: 0,
  int32: 0,
  double: 1,
  string: 2,
  message: 2,
  float: 5,
  object: 7,
}

const SIMPLE = new Set(['uInt32', 'sInt32', 'int32', 'uInt64', 'sInt64', 'float', 'double', 'boolean', 'object'])

/** Lists of them share one head; every text and message of a list has its own. */
export function isSimpleType(type: string): boolean {
  return SIMPLE.has(type)
}

/** The type declared inside `description`, else the one that the whole file shares. */
export function findMessage(protos: ParsedProtos, description: Description, type: string): Description | undefined {
  if (Object.hasOwn(description.__messages, type)) return description.__messages[type]
  return Object.hasOwn(protos, `message ${type}`) ? protos[`message ${type}`] : undefined
}

export function fieldsOf(description: Description): [string, ProtoField][] {
  return Object.entries(description).filter(([name]) => name !== '__messages' && name !== '__tags') as [string, ProtoField][]
}
