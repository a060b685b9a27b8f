import type { Line2D } from './Line2D'

/** The segments that can stop the rays of one sight computation. It can be filled again without allocating memory. */
export class SightSegments {
  count = 0
  /** Four numbers for each segment: x and y of its start, then of its end. */
  ends = new Float64Array(256)
  /** The occluder edge that each segment lies on; none for the sides of the view rectangle. */
  readonly edges: (Line2D | undefined)[] = []

  add(ax: number, ay: number, bx: number, by: number, edge?: Line2D): void {
    const at = this.count * 4
    if (at === this.ends.length) this.grow()
    const { ends } = this
    ends[at] = ax
    ends[at + 1] = ay
    ends[at + 2] = bx
    ends[at + 3] = by
    this.edges[this.count++] = edge
  }

  clear(): void {
    this.count = 0
  }

  private grow(): void {
    const larger = new Float64Array(this.ends.length * 2)
    larger.set(this.ends)
    this.ends = larger
  }
}
