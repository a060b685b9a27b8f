import type { Description, ParsedProtos, ProtoField } from '#net/Parser'

/** The wire type that is written for each type. Readers skip it, because they know the type from the description. */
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

/** A list of these has one head for all of its values. In other lists each value has its own. */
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
