type Comparator = (a: object, b: object) => number

/** Comparators for `sort`, and a shuffle. */
export const ArrayUtil = {
  /** Sorts records by a field that holds numbers, the smallest first. */
  compareArrEsc(field: string): Comparator {
    return (a, b) => Reflect.get(a, field) - Reflect.get(b, field)
  },

  /** The same, the largest first. */
  compareArrDesc(field: string): Comparator {
    return (a, b) => Reflect.get(b, field) - Reflect.get(a, field)
  },

  /** For `sort`: compares at random. */
  randomsort(): number {
    return Math.random() - 0.5
  },

  /** A new list with the same elements; each order is equally likely. */
  shuffleArray<T>(list: readonly T[]): T[] {
    const shuffled = [...list]
    for (let i = shuffled.length - 1; i > 0; i--) {
      const other = Math.floor(Math.random() * (i + 1))
      const element = shuffled[i]
      shuffled[i] = shuffled[other]
      shuffled[other] = element
    }
    return shuffled
  },
}

/** One element at random; undefined for an empty list. */
export function anyOf<T>(list: readonly [T, ...T[]]): T
export function anyOf<T>(list: readonly T[]): T | undefined
export function anyOf<T>(list: readonly T[]): T | undefined {
  return list[Math.floor(Math.random() * list.length)]
}
