import { app } from '#platform/engine/App'

type Fields = Record<string, unknown>

export const ObjUtil = {
  /** The class name of an object or a class; of other values the name of their type. */
  getQualifiedClassName(value: unknown): string {
    if (typeof value === 'function') return value.name
    if (typeof value === 'object' && value !== null) return value.constructor?.name ?? 'Object'
    return typeof value
  },

  /** The name of the class that an object's class, or a class, extends; "Object" if it extends none. */
  getBaseClassName(value: unknown): string {
    const type = typeof value === 'object' ? value?.constructor : value
    return typeof type === 'function' ? Object.getPrototypeOf(type).name || 'Object' : typeof value
  },

  /** A copy that shares nothing with its source, as an instance of `type` when one is given. */
  deepCopy<T>(value: T, type?: new () => T): T {
    if (typeof value !== 'object' || value === null) return value
    const copy = (type ? new type() : Array.isArray(value) ? [] : {}) as Fields
    for (const [name, member] of Object.entries(value)) copy[name] = ObjUtil.deepCopy(member)
    return copy as T
  },

  /**
   * Compares the types of a reply's fields with those of the documented sample. Fields that only one of them has don't
   * count. A difference is shown to developers in an alert; callers use the reply all the same.
   */
  checkServerDataValid(route: string, reply: unknown, sample: unknown): boolean {
    const field = differingField(reply, sample)
    if (!field) return true
    const message =
      `后端数据错误，与wiki文档不一致！！！(字段：${field.name})\n${route}:\n` +
      `wiki文档：${JSON.stringify(field.sample, null, 2)}\n实收内容：${JSON.stringify(field.reply, null, 2)}`
    console.error(message)
    app.ports.page?.alert(message)
    return false
  },
}

interface Difference {
  name: string
  reply: unknown
  sample: unknown
}

function differingField(reply: unknown, sample: unknown): Difference | null {
  if (!isRecord(reply) || !isRecord(sample)) return null
  for (const [name, value] of Object.entries(reply)) {
    const expected = sample[name]
    if (value == null || expected == null) continue
    if (typeof value !== typeof expected) return { name, reply, sample }
    const found = Array.isArray(value) ? firstDifference(value, expected) : differingField(value, expected)
    if (found) return found
  }
  return null
}

/** The sample's list has one element, which stands for all. */
function firstDifference(list: unknown[], sample: unknown): Difference | null {
  const expected = Array.isArray(sample) ? sample[0] : undefined
  for (const element of list) {
    const found = differingField(element, expected)
    if (found) return found
  }
  return null
}

function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null
}
