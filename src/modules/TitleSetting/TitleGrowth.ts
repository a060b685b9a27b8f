/** Calculates the animation of a title's experience, which can pass several levels. It draws nothing itself. */
export class TitleGrowth {
  /** What is shown now. */
  lv: number
  exp: number
  /** In seconds. */
  readonly duration: number

  private elapsed = 0
  /** The experience that the passed levels needed. */
  private expCost = 0

  constructor(
    readonly fromLevel: number,
    private readonly fromExp: number,
    private readonly gain: number,
    private readonly maxLv: number,
    private readonly expOfLevel: (level: number) => number,
  ) {
    this.lv = fromLevel
    this.exp = fromExp
    this.duration = 0.5 * (this.barsFilled() + 0.5)
  }

  private barsFilled(): number {
    let [bars, left] = [0, this.gain]
    for (let level = this.fromLevel; level < this.maxLv && left > 0; level++) {
      const whole = this.expOfLevel(level)
      const taken = Math.min(left, level === this.fromLevel ? whole - this.fromExp : whole)
      bars += taken / whole
      left -= taken
    }
    return bars
  }

  get isOver(): boolean {
    return this.elapsed >= this.duration || this.isAtTop
  }

  get isAtTop(): boolean {
    return this.lv >= this.maxLv
  }

  /** true: a level was passed. */
  advance(seconds: number): boolean {
    const before = this.lv
    this.elapsed = Math.min(this.duration, this.elapsed + seconds)
    const total = this.fromExp + this.gain * (this.elapsed / this.duration) ** 2
    while (this.lv < this.maxLv && total - this.expCost >= this.expOfLevel(this.lv)) this.expCost += this.expOfLevel(this.lv++)
    this.exp = total - this.expCost
    return this.lv > before
  }
}
