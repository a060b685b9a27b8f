/** First in, first out: a ring of places that grows when it is full and never shrinks, so that a steady stream allocates nothing. */
export class ForwardLoopLinkedList<T> {
  private places: (T | undefined)[]
  private head = 0
  private count = 0

  constructor(places: number) {
    this.places = new Array(Math.max(1, places))
  }

  get length(): number {
    return this.count
  }

  push(value: T): void {
    if (this.count === this.places.length) this.grow()
    this.places[(this.head + this.count) % this.places.length] = value
    this.count++
  }

  /** undefined when it is empty. */
  shift(): T | undefined {
    if (this.count === 0) return undefined
    const value = this.places[this.head]
    this.places[this.head] = undefined
    this.head = (this.head + 1) % this.places.length
    this.count--
    return value
  }

  private grow(): void {
    const oldest = this.places.slice(this.head)
    const rest = this.places.slice(0, this.head)
    this.places = [...oldest, ...rest, ...new Array(this.places.length)]
    this.head = 0
  }
}
