/** A queue in a ring buffer. It grows when it is full and never shrinks, so that steady use allocates nothing. */
export class ForwardLoopLinkedList<T> {
  private slots: (T | undefined)[]
  private head = 0
  private count = 0

  constructor(slots: number) {
    this.slots = new Array(Math.max(1, slots))
  }

  get length(): number {
    return this.count
  }

  push(value: T): void {
    if (this.count === this.slots.length) this.grow()
    this.slots[(this.head + this.count) % this.slots.length] = value
    this.count++
  }

  /** undefined when it is empty. */
  shift(): T | undefined {
    if (this.count === 0) return undefined
    const value = this.slots[this.head]
    this.slots[this.head] = undefined
    this.head = (this.head + 1) % this.slots.length
    this.count--
    return value
  }

  private grow(): void {
    const oldest = this.slots.slice(this.head)
    const rest = this.slots.slice(0, this.head)
    this.slots = [...oldest, ...rest, ...new Array(this.slots.length)]
    this.head = 0
  }
}
