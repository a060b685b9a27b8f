/**
 * Positions of the lines of a long list, most of which have never been built. While all lines are equal they are
 * computed by multiplication, otherwise by running sums and a binary search. In a looping list, line numbers go on after
 * the end: of five lines, line 7 is line 2 one round later.
 */
export class LineSizes {
  count = 0
  /** The length assumed for lines that haven't been measured. */
  defaultSize = 0
  gap = 0
  isRing = false
  private readonly measured = new Map<number, number>()
  /** Where each line begins, with the end of the last one; null if it has to be computed again. */
  private starts: Float64Array | null = null

  reset(count: number, usual: number, gap: number): void {
    if (usual !== this.defaultSize || gap !== this.gap || count === 0) this.measured.clear()
    this.count = count
    this.defaultSize = usual
    this.gap = gap
    this.starts = null
  }

  /** False if the line had that length already. */
  measure(line: number, size: number): boolean {
    const own = this.own(line)
    if (size === this.sizeOf(own)) return false
    if (size === this.defaultSize) this.measured.delete(own)
    else this.measured.set(own, size)
    this.starts = null
    return true
  }

  /** The length of one round of a loop, or of all lines and the gap after them. */
  get round(): number {
    return this.start(this.count)
  }

  get total(): number {
    return this.count > 0 ? this.round - this.gap : 0
  }

  sizeOf(line: number): number {
    return this.measured.get(this.own(line)) ?? this.defaultSize
  }

  startOf(line: number): number {
    const own = this.own(line)
    return own === line ? this.start(line) : this.start(own) + ((line - own) / this.count) * this.round
  }

  /** The last line that begins at or before the position. */
  lineAt(position: number): number {
    if (this.count === 0 || this.round <= 0) return 0
    if (!this.isRing) return this.find(position)
    const turn = Math.floor(position / this.round)
    return this.find(position - turn * this.round) + turn * this.count
  }

  private own(line: number): number {
    if (!this.isRing || this.count === 0) return line
    return ((line % this.count) + this.count) % this.count
  }

  private start(line: number): number {
    if (this.measured.size === 0) return line * (this.defaultSize + this.gap)
    return this.sums()[Math.min(line, this.count)]
  }

  private find(position: number): number {
    const last = this.count - 1
    if (this.measured.size === 0) return Math.max(0, Math.min(last, Math.floor(position / (this.defaultSize + this.gap))))
    const starts = this.sums()
    let low = 0
    let high = last
    while (low < high) {
      const middle = (low + high + 1) >> 1
      if (starts[middle] <= position) low = middle
      else high = middle - 1
    }
    return low
  }

  private sums(): Float64Array {
    if (this.starts) return this.starts
    const starts = new Float64Array(this.count + 1)
    for (let line = 0; line < this.count; line++) starts[line + 1] = starts[line] + this.sizeOf(line) + this.gap
    this.starts = starts
    return starts
  }
}
