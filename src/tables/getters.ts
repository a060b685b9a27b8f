/** Decorators that make getters: `@decorator readonly name!: Type`. */
import { listOf } from '#tables/listOf'

type Decorator<Owner> = (prototype: Owner, name: string) => void

/** A decorator whose properties are read by `read`. */
export function getter<Owner extends object>(read: (owner: Owner, name: string) => unknown): Decorator<Owner> {
  return (prototype, name) => {
    Object.defineProperty(prototype, name, {
      get(this: Owner) {
        return read(this, name)
      },
    })
  }
}

const emptyMaps = new WeakMap<object, Map<unknown, unknown>>()

/** A map that is made when it is first read. */
export const emptyMap = getter((owner) => {
  const map = emptyMaps.get(owner) ?? new Map<unknown, unknown>()
  emptyMaps.set(owner, map)
  return map
})

const NO_SETTINGS = Object.freeze({})

/**
 * Optional settings of a row stand together in a record column, most of them in `misc`. A getter reads the setting of
 * its own name, or of the key that it gives.
 */
export function settingsOf<Column extends string>(column: Column) {
  type Row = { [K in Column]?: unknown }
  const rule = (key: string | undefined, read: (isSet: boolean, value: unknown) => unknown): Decorator<Row> =>
    getter((row, name) => {
      const settings = (row[column] ?? NO_SETTINGS) as Record<string, unknown>
      const own = key ?? name
      return read(Object.hasOwn(settings, own), settings[own])
    })
  return {
    /** The setting as it is. */
    value: (otherwise?: unknown, key?: string) => rule(key, (isSet, value) => (isSet ? value : otherwise)),
    /** The same for a list, which may have been written as "{}". */
    list: (otherwise?: readonly never[], key?: string) => rule(key, (isSet, value) => (isSet ? listOf(value as readonly unknown[]) : otherwise)),
    /** 0 and "" give the default too. */
    filled: (otherwise: unknown, key?: string) => rule(key, (_, value) => value || otherwise),
    /** A value that isn't a number gives the default too. */
    number: (otherwise: number, key?: string) => rule(key, (_, value) => (Number.isNaN(Number(value)) ? otherwise : Number(value))),
    /** 0, "" and false are off. */
    flag: (otherwise: boolean, key?: string) => rule(key, (isSet, value) => (isSet ? Boolean(value) : otherwise)),
    /** Only 1 is on. */
    isOne: (otherwise: boolean, key?: string) => rule(key, (isSet, value) => (isSet ? value === 1 : otherwise)),
    /** Only 0 is off. */
    isNotZero: (key?: string) => rule(key, (_, value) => value !== 0),
    /** Only asks whether the key is there, so a 0 counts too. */
    isPresent: (key?: string) => rule(key, (isSet) => isSet),
    /** Only asks whether the key is there: with it the setting is false, whatever the value. */
    isAbsent: (key?: string) => rule(key, (isSet) => !isSet),
  }
}
