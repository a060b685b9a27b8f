import { SightPolygon } from '#battle/geometry/SightPolygon'
import type { Vec2 } from '#platform/util/geometry'

/** A sight polygon that remembers what it was computed for, so that a lamp or viewer that doesn't move is only computed again when a door moves. */
export class CachedSight extends SightPolygon {
  private left = Number.NaN
  private top = Number.NaN
  private right = Number.NaN
  private bottom = Number.NaN
  private facing = Number.NaN
  private revision = -1

  /** Notes the view rectangle, the facing and the revision of the occluders; true when any of them is new. */
  updateInputs(viewRect: readonly Vec2[], facing: number, revision: number): boolean {
    const from = viewRect[0]
    const to = viewRect[2]
    const isSameRect = from.x === this.left && from.y === this.top && to.x === this.right && to.y === this.bottom
    if (isSameRect && facing === this.facing && revision === this.revision) return false
    this.left = from.x
    this.top = from.y
    this.right = to.x
    this.bottom = to.y
    this.facing = facing
    this.revision = revision
    return true
  }
}
