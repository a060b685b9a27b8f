interface Position {
  x: number
  y: number
}

/** One shake of an object or of the view. Whoever runs it adds the time of each frame and applies the offset. */
export class ShakeTask {
  /** The place to which the target returns. */
  readonly originPos: Position
  /** Strength over the elapsed fraction. */
  easeFunc: (fraction: number) => number = this.sin
  private low = 0
  private range = 1

  /** Times in seconds; `maxValue` in the units of the shaken position. */
  constructor(
    readonly key: string,
    readonly totalTime: number,
    readonly maxValue: number,
    public curTime = 0,
    readonly target: Position | null = null,
  ) {
    this.originPos = { x: target?.x ?? 0, y: target?.y ?? 0 }
  }

  /** Sets the bounds of the random factor. */
  setClamp(low: number, high: number): void {
    this.low = low
    this.range = high - low
  }

  /** True once the shake is over. */
  addCurrentTime(seconds: number): boolean {
    this.curTime = Math.min(this.curTime + seconds, this.totalTime)
    return this.curTime >= this.totalTime
  }

  getNoise(): number {
    return this.totalTime > 0 ? this.easeFunc(this.curTime / this.totalTime) : 0
  }

  /** The offset for this frame. */
  getV2(): Position {
    const strength = this.getNoise() * this.maxValue
    return { x: strength * this.factor(), y: strength * this.factor() }
  }

  /** Rises from 0 to some 0.84: a shake is strongest when it ends. */
  sin(fraction: number): number {
    return Math.sin(fraction)
  }

  random(): number {
    return Math.random()
  }

  private factor(): number {
    return this.random() * this.range + this.low
  }
}
