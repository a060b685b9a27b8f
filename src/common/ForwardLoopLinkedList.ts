/** First in, first out: a ring of places that grows when it is full and never shrinks, so that a steady stream allocates nothing. */
export class ForwardLoopLinkedList<T> {
  private _places: (T | undefined)[]
  private _head = 0
  private _count = 0

  constructor(places: number) {
    this._places = new Array(Math.max(1, places))
  }

  get length(): number {
    return this._count
  }

  push(value: T): void {
    if (this._count === this._places.length) this._grow()
    this._places[(this._head + this._count) % this._places.length] = value
    this._count++
  }

  /** undefined when it is empty. */
  shift(): T | undefined {
    if (this._count === 0) return undefined
    const value = this._places[this._head]
    this._places[this._head] = undefined
    this._head = (this._head + 1) % this._places.length
    this._count--
    return value
  }

  private _grow(): void {
    const oldest = this._places.slice(this._head)
    const rest = this._places.slice(0, this._head)
    this._places = [...oldest, ...rest, ...new Array(this._places.length)]
    this._head = 0
  }
}
