/** Experience that flows into a title's bar, over as many levels as it lasts. It knows nothing of the screen. */
export class TitleGrowth {
  /** What is shown now. */
  lv: number
  exp: number
  /** How long it takes, s. */
  readonly duration: number

  private _elapsed = 0
  /** What the levels that were passed have taken. */
  private _expCost = 0

  constructor(
    readonly fromLevel: number,
    private readonly _fromExp: number,
    private readonly _gain: number,
    private readonly _maxLv: number,
    private readonly _expOfLevel: (level: number) => number,
  ) {
    this.lv = fromLevel
    this.exp = _fromExp
    this.duration = 0.5 * (this._barsFilled() + 0.5)
  }

  private _barsFilled(): number {
    let [bars, left] = [0, this._gain]
    for (let level = this.fromLevel; level < this._maxLv && left > 0; level++) {
      const whole = this._expOfLevel(level)
      const taken = Math.min(left, level === this.fromLevel ? whole - this._fromExp : whole)
      bars += taken / whole
      left -= taken
    }
    return bars
  }

  get isOver(): boolean {
    return this._elapsed >= this.duration || this.lv >= this._maxLv
  }

  /** true: a level was passed. */
  advance(seconds: number): boolean {
    const before = this.lv
    this._elapsed = Math.min(this.duration, this._elapsed + seconds)
    const total = this._fromExp + this._gain * (this._elapsed / this.duration) ** 2
    while (this.lv < this._maxLv && total - this._expCost >= this._expOfLevel(this.lv)) this._expCost += this._expOfLevel(this.lv++)
    this.exp = total - this._expCost
    return this.lv > before
  }
}
