/** Server keys and the fields that take them, where their names differ. */
type KeyMap = Readonly<Record<string, string>>

/** Copies records of the server onto the client's objects, key by key, through their setters. */
export class PropertyMapping {
  static readonly USER_INFO_MAP: KeyMap = { userID: 'userID' }
  static readonly ROLE_INFO_MAP: KeyMap = { id: 'id' }

  /** A frozen target never changes again. */
  static commMapping(target: object, source: object | null | undefined, map?: KeyMap | null, freeze = true): void {
    for (const [key, value] of Object.entries(source ?? {})) PropertyMapping.updatePropMapping(target, key, value, map)
    if (freeze) Object.freeze(target)
  }

  static updatePropMapping(target: object, key: string, value: unknown, map?: KeyMap | null): void {
    // An assignment would throw where the target works the value out by itself.
    Reflect.set(target, PropertyMapping.getMappingKey(key, map), value)
  }

  static getMappingKey(key: string, map?: KeyMap | null): string {
    return map && Object.hasOwn(map, key) ? map[key] : key
  }
}
