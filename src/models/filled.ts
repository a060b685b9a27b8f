import { PropertyMapping } from '#common/PropertyMapping'

/** `target`, having taken every field of a server's record; what the record lacks stays as it was. */
export function filled<T extends object>(target: T, record: object): T {
  PropertyMapping.commMapping(target, record, null, false)
  return target
}
