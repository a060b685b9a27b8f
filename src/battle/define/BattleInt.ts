/** A number for which several parts of the code can set a value, each under its own name. The lowest (or highest) of these and the default counts. */
export class BattleInt {
  private readonly valuesByName = new Map<string | number, number>()
  private current: number

  /** `isMin` may be changed later. That has an effect from the next change of a value on. */
  constructor(
    readonly defaultValue: number,
    public isMin = true,
  ) {
    this.current = defaultValue
  }

  get value(): number {
    return this.current
  }

  setFlagValue(name: string | number, value: number): void {
    this.valuesByName.set(name, value)
    this.recompute()
  }

  getFlagValue(name: string | number): number | undefined {
    return this.valuesByName.get(name)
  }

  hasFlag(name: string | number): boolean {
    return this.valuesByName.has(name)
  }

  unflag(name: string | number): void {
    if (this.valuesByName.delete(name)) this.recompute()
  }

  reset(): void {
    this.valuesByName.clear()
    this.current = this.defaultValue
  }

  private recompute(): void {
    const pick = this.isMin ? Math.min : Math.max
    this.current = this.defaultValue
    for (const bid of this.valuesByName.values()) this.current = pick(this.current, bid)
  }
}
