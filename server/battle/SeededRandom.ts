/** A random generator with a seed: the same seed gives the same numbers. */
export class SeededRandom {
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

  shuffle<T>(things: readonly T[]): T[] {
    const left = [...things]
    return things.map(() => left.splice(Math.floor(this.next() * left.length), 1)[0])
  }

  /** A seed for another generator. */
  seed(): number {
    return Math.floor(2 ** 31 * this.next())
  }
}
