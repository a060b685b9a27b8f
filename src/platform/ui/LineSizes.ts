/**
 * Where the lines of a long list stand, most of which nobody has built yet. Equal lines are arithmetic; once some
 * turn out to have another length, running sums with a binary search take over.
 *
 * In a ring, lines count on past the end of a round: of five lines, line 7 is line 2 one round later.
 */
export class LineSizes {
  count = 0
  /** Length of a line that hasn't been measured. */
  usual = 0
  gap = 0
  isRing = false
  private readonly measured = new Map<number, number>()
  /** Begin of each line, and of the one after the last; null while out of date. */
  private starts: Float64Array | null = null

  reset(count: number, usual: number, gap: number): void {
    if (usual !== this.usual || gap !== this.gap || count === 0) this.measured.clear()
    this.count = count
    this.usual = usual
    this.gap = gap
    this.starts = null
  }

  /** false: it had that length already. */
  measure(line: number, size: number): boolean {
    const own = this.own(line)
    if (size === this.sizeOf(own)) return false
    if (size === this.usual) this.measured.delete(own)
    else this.measured.set(own, size)
    this.starts = null
    return true
  }

  /** Length of one round, or of everything and the gap after it. */
  get round(): number {
    return this.start(this.count)
  }

  get total(): number {
    return this.count > 0 ? this.round - this.gap : 0
  }

  sizeOf(line: number): number {
    return this.measured.get(this.own(line)) ?? this.usual
  }

  startOf(line: number): number {
    const own = this.own(line)
    return own === line ? this.start(line) : this.start(own) + ((line - own) / this.count) * this.round
  }

  /** The last line that begins at or before a position. */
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
    if (this.measured.size === 0) return line * (this.usual + this.gap)
    return this.sums()[Math.min(line, this.count)]
  }

  private find(position: number): number {
    const last = this.count - 1
    if (this.measured.size === 0) return Math.max(0, Math.min(last, Math.floor(position / (this.usual + this.gap))))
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
