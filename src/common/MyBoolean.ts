/** A flag that reads the opposite of its default while anybody has a reason for it. Each sets and clears its own reason. */
export class MyBoolean {
  private readonly flagSet = new Set<unknown>()

  constructor(public noneFlagValue: boolean) {}

  get value(): boolean {
    return this.flagSet.size > 0 ? !this.noneFlagValue : this.noneFlagValue
  }

  /** How many reasons there are. */
  get flagCnt(): number {
    return this.flagSet.size
  }

  /** Assigning any value only clears the reasons, because a value of its own would stay when they change. */
  set value(_ignored: boolean) {
    this.reset()
  }

  flag(reason: unknown): boolean {
    this.flagSet.add(reason)
    return this.value
  }

  unflag(reason: unknown): boolean {
    this.flagSet.delete(reason)
    return this.value
  }

  /** Sets the reason if it is needed for the wanted value, else clears it. */
  setFlagValue(reason: unknown, wanted: boolean): void {
    if (wanted === this.noneFlagValue) this.flagSet.delete(reason)
    else this.flagSet.add(reason)
  }

  hasFlag(reason: unknown): boolean {
    return this.flagSet.has(reason)
  }

  reset(): void {
    this.flagSet.clear()
  }

  static strValue(flag: boolean): string {
    return flag ? 'true' : 'false'
  }
}

/** For what a whole battle shares. */
export class MyResBool extends MyBoolean {
  /** Does nothing: `setFlagValue` sets the reasons. */
  setFlagRes(): void {}
}
