const FULL_TURN = 2 * Math.PI
const SECTORS = 256

/** Sorts angles without allocating memory. They are distributed to sectors of the circle first, so that only few have to be compared. */
export class AngleOrder {
  count = 0
  /** Indexes in the list of angles. Only the first `count` are in use. */
  indices = new Int32Array(0)
  private readonly sectorStarts = new Int32Array(SECTORS + 2)

  /** Takes those of the first `length` angles that are below `last`. All lie within one turn from `first`. */
  sort(angles: Float64Array, length: number, first: number, last: number): void {
    if (this.indices.length < length) this.indices = new Int32Array(angles.length)
    const { indices, sectorStarts } = this
    sectorStarts.fill(0)
    for (let i = 0; i < length; i++) if (angles[i] < last) sectorStarts[sectorOf(angles[i] - first) + 1]++
    for (let sector = 1; sector < sectorStarts.length; sector++) sectorStarts[sector] += sectorStarts[sector - 1]
    const count = sectorStarts[SECTORS + 1]
    for (let i = 0; i < length; i++) if (angles[i] < last) indices[sectorStarts[sectorOf(angles[i] - first)]++] = i
    for (let i = 1; i < count; i++) {
      const index = indices[i]
      let at = i
      for (; at > 0 && angles[indices[at - 1]] > angles[index]; at--) indices[at] = indices[at - 1]
      indices[at] = index
    }
    this.count = count
  }
}

/** A whole turn has a sector of its own. */
function sectorOf(angle: number): number {
  return (angle * (SECTORS / FULL_TURN)) | 0
}
