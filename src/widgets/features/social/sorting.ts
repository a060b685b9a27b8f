/** Larger values come first, and true before false. */
export type SortKey<T> = (entry: T) => number | boolean | undefined

/** Sorts by the first key; entries that are equal in it by the next one, and so on. */
export function sortedBy<T>(entries: Iterable<T>, ...keys: readonly SortKey<T>[]): T[] {
  const difference = (a: T, b: T) => keys.reduce((found, key) => found || Number(key(b) ?? 0) - Number(key(a) ?? 0), 0)
  return [...entries].sort(difference)
}

export function haveSamePlayers(a: readonly { userID: string }[], b: readonly { userID: string }[]): boolean {
  return a.length === b.length && a.every(({ userID }, i) => userID === b[i].userID)
}
