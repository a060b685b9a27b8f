import { PropertyMapping } from '#common/PropertyMapping'

/** Copies all fields of a server's record to `target` and returns it. Its other fields stay as they are. */
export function copyInto<T extends object>(target: T, record: object): T {
  PropertyMapping.commMapping(target, record, null, false)
  return target
}
