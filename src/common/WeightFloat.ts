export interface WeightedValue {
  value: number
  weight: number
}

/** The weighted mean of values under keys. A heavy one all but replaces the others while it stands. */
export class WeightFloat {
  private readonly _valueDic = new Map<string, WeightedValue>()
  private _value = 0

  /** 0 without any. */
  get value(): number {
    return this._value
  }

  /** Weights are above 0. */
  setValue(key: string, value: number, weight: number): void {
    const entry = this._valueDic.get(key)
    if (entry) Object.assign(entry, { value, weight })
    else this._valueDic.set(key, { value, weight })
    this._combine()
  }

  removeValue(key: string): void {
    if (this._valueDic.delete(key)) this._combine()
  }

  hasValue(key: string): boolean {
    return this._valueDic.has(key)
  }

  getValue(key: string): WeightedValue | undefined {
    return this._valueDic.get(key)
  }

  reset(): void {
    this._valueDic.clear()
    this._combine()
  }

  private _combine(): void {
    let sum = 0
    let weights = 0
    for (const { value, weight } of this._valueDic.values()) {
      sum += value * weight
      weights += weight
    }
    this._value = weights > 0 ? sum / weights : 0
  }
}
