/** The field for each key of the server whose name differs. */
type KeyMap = Readonly<Record<string, string>>

/** Copies records of the server onto the client's objects, key by key, through their setters. */
export class PropertyMapping {
  static readonly USER_INFO_MAP: KeyMap = { userID: 'userID' }
  static readonly ROLE_INFO_MAP: KeyMap = { id: 'id' }

  /** Unless `freeze` is false, the target is frozen afterwards and can't change any more. */
  static commMapping(target: object, source: object | null | undefined, map?: KeyMap | null, freeze = true): void {
    for (const [key, value] of Object.entries(source ?? {})) PropertyMapping.updatePropMapping(target, key, value, map)
    if (freeze) Object.freeze(target)
  }

  static updatePropMapping(target: object, key: string, value: unknown, map?: KeyMap | null): void {
    // `Reflect.set`, because an assignment throws for properties that only have a getter.
    Reflect.set(target, PropertyMapping.getMappingKey(key, map), value)
  }

  static getMappingKey(key: string, map?: KeyMap | null): string {
    return map && Object.hasOwn(map, key) ? map[key] : key
  }
}
