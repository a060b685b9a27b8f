export interface NumberFlag {
  readonly key: unknown
  value: number
}

/** The smallest or largest of several numbers: a default, and what others have set, each under a key of its own. */
export class MulNumber {
  private readonly flags = new Map<unknown, NumberFlag>()
  private _value: number

  constructor(
    readonly defaultValue: number,
    private readonly useMin: boolean,
  ) {
    this._value = defaultValue
  }

  get value(): number {
    return this._value
  }

  /** Returns false when the key had this value already. */
  setFlagValue(key: unknown, value: number): boolean {
    const flag = this.flags.get(key)
    if (flag?.value === value) return false
    if (flag) flag.value = value
    else this.flags.set(key, { key, value })
    this.update()
    return true
  }

  unflag(key: unknown): void {
    this.flags.delete(key)
    this.update()
  }

  getValue(key: unknown): NumberFlag | undefined {
    return this.flags.get(key)
  }

  reset(): void {
    this.flags.clear()
    this.update()
  }

  private update(): void {
    let value = this.defaultValue
    for (const flag of this.flags.values()) {
      const wins = this.useMin ? flag.value < value : flag.value > value
      if (wins) value = flag.value
    }
    this._value = value
  }
}
