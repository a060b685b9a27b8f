/** Entry ids by the key of their slot; an empty slot has no key. */
export type SlotMap = Record<number, number>

/** The part of a stored record that belongs to these slots. The ids in it may be texts. Entries that are gone leave their slots empty: with them, the server would refuse all slots. */
export function slotsIn(stored: unknown, keys: readonly number[], exists: (id: number) => boolean): SlotMap {
  const ids = keys.map((key) => [key, Number(Reflect.get(Object(stored), key))])
  return Object.fromEntries(ids.filter(([, id]) => id && exists(id)))
}

export function isSameSlots(a: SlotMap, b: SlotMap): boolean {
  return Object.keys({ ...a, ...b }).every((key) => a[Number(key)] === b[Number(key)])
}

export function withoutSlot(slots: SlotMap, key: number): SlotMap {
  const { [key]: _, ...others } = slots
  return others
}
