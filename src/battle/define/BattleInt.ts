/** A number that several parties bid for, each under its own name: the lowest (or highest) of the bids and the default holds. */
export class BattleInt {
  private readonly bids = new Map<string | number, number>()
  private current: number

  /** `isMin` may be changed later, but that only counts from the next bid on. */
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
    this.bids.set(name, value)
    this.recompute()
  }

  getFlagValue(name: string | number): number | undefined {
    return this.bids.get(name)
  }

  hasFlag(name: string | number): boolean {
    return this.bids.has(name)
  }

  unflag(name: string | number): void {
    if (this.bids.delete(name)) this.recompute()
  }

  reset(): void {
    this.bids.clear()
    this.current = this.defaultValue
  }

  private recompute(): void {
    const pick = this.isMin ? Math.min : Math.max
    this.current = this.defaultValue
    for (const bid of this.bids.values()) this.current = pick(this.current, bid)
  }
}
