/** A small seeded generator: the same seed and inputs give the same match. */
export class Chance {
  constructor(private state: number) {}

  /** From 0 to below 1. */
  next(): number {
    this.state = (this.state + 0x9e3779b9) | 0
    let bits = Math.imul(this.state ^ (this.state >>> 16), 0x85ebca6b)
    bits = Math.imul(bits ^ (bits >>> 13), 0xc2b2ae35)
    return ((bits ^ (bits >>> 16)) >>> 0) / 2 ** 32
  }

  pick<T>(things: readonly T[]): T | undefined {
    return things[Math.floor(this.next() * things.length)]
  }

  weighted<T>(lots: readonly (readonly [thing: T, weight: number])[]): T | undefined {
    let left = this.next() * lots.reduce((sum, [, weight]) => sum + weight, 0)
    for (const [thing, weight] of lots) {
      left -= weight
      if (left < 0) return thing
    }
    return undefined
  }

  shuffled<T>(things: readonly T[]): T[] {
    const left = [...things]
    return things.map(() => left.splice(Math.floor(this.next() * left.length), 1)[0])
  }

  /** For a match, which has a generator of its own. */
  seed(): number {
    return Math.floor(2 ** 31 * this.next())
  }
}
