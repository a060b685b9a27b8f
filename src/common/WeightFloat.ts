export interface WeightedValue {
  value: number
  weight: number
}

/** The weighted mean of values under keys. A value with a very high weight practically replaces the others until it is removed. */
export class WeightFloat {
  readonly __classname__ = 'WeightFloat'
  private readonly valueDic = new Map<string, WeightedValue>()
  private _value = 0

  /** 0 without any. */
  get value(): number {
    return this._value
  }

  /** Weights are above 0. */
  setValue(key: string, value: number, weight: number): void {
    const entry = this.valueDic.get(key)
    if (entry) Object.assign(entry, { value, weight })
    else this.valueDic.set(key, { value, weight })
    this.update()
  }

  removeValue(key: string): void {
    if (this.valueDic.delete(key)) this.update()
  }

  hasValue(key: string): boolean {
    return this.valueDic.has(key)
  }

  getValue(key: string): WeightedValue | undefined {
    return this.valueDic.get(key)
  }

  reset(): void {
    this.valueDic.clear()
    this.update()
  }

  private update(): void {
    let sum = 0
    let weights = 0
    for (const { value, weight } of this.valueDic.values()) {
      sum += value * weight
      weights += weight
    }
    this._value = weights > 0 ? sum / weights : 0
  }
}
