export interface NumberFlag {
  readonly key: unknown
  value: number
}

/** The smallest (or the largest) of a default and of what others ask for, each under a key of its own. */
export class MulNumber {
  private readonly _flags = new Map<unknown, NumberFlag>()
  private _value: number

  constructor(
    readonly defaultValue: number,
    private readonly _useMin: boolean,
  ) {
    this._value = defaultValue
  }

  get value(): number {
    return this._value
  }

  /** Returns false when the key had this value already. */
  setFlagValue(key: unknown, value: number): boolean {
    const flag = this._flags.get(key)
    if (flag?.value === value) return false
    if (flag) flag.value = value
    else this._flags.set(key, { key, value })
    this._combine()
    return true
  }

  unflag(key: unknown): void {
    this._flags.delete(key)
    this._combine()
  }

  getValue(key: unknown): NumberFlag | undefined {
    return this._flags.get(key)
  }

  reset(): void {
    this._flags.clear()
    this._combine()
  }

  private _combine(): void {
    let value = this.defaultValue
    for (const flag of this._flags.values()) if (this._useMin ? flag.value < value : flag.value > value) value = flag.value
    this._value = value
  }
}
