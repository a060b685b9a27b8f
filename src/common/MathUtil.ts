interface Point {
  x: number
  y: number
}

/** Plane geometry in whatever unit the caller has. Angles turn from the x axis towards the y axis. */
export const MathUtil = {
  deg2Rad(degrees: number): number {
    return (degrees * Math.PI) / 180
  },

  rad2Deg(radians: number): number {
    return (radians * 180) / Math.PI
  },

  /** The corners of the rectangle around two points, with a margin. Its edges are parallel to the axes. */
  getPathAreaPoly(a: Point, b: Point, margin = 0): { pointList: Point[] } {
    const left = Math.min(a.x, b.x) - margin
    const top = Math.min(a.y, b.y) - margin
    const right = Math.max(a.x, b.x) + margin
    const bottom = Math.max(a.y, b.y) + margin
    const pointList = [
      { x: left, y: top },
      { x: right, y: top },
      { x: right, y: bottom },
      { x: left, y: bottom },
    ]
    return { pointList }
  },

  rotatePoint(point: Point, center: Point, degrees: number): Point {
    return MathUtil.rotatePointByRad(point, center, MathUtil.deg2Rad(degrees))
  },

  rotatePointByRad(point: Point, center: Point, radians: number): Point {
    const cos = Math.cos(radians)
    const sin = Math.sin(radians)
    const dx = point.x - center.x
    const dy = point.y - center.y
    return { x: center.x + dx * cos - dy * sin, y: center.y + dx * sin + dy * cos }
  },

  /** null for a vertical line. */
  calcStraightSlope(x1: number, y1: number, x2: number, y2: number): number | null {
    return x1 === x2 ? null : (y2 - y1) / (x2 - x1)
  },

  /** The same, but a line that misses the vertical or the horizontal by one unit counts as such, because polygons are that inexact. */
  calcStraightSlopeRound(x1: number, y1: number, x2: number, y2: number): number | null {
    return MathUtil.calcStraightSlope(x1, y1, Math.abs(x1 - x2) === 1 ? x1 : x2, Math.abs(y1 - y2) === 1 ? y1 : y2)
  },

  /** Dotted versions: 0 when `a` is older than `b`, else 1. Parts that are missing or no numbers count as 0. */
  compareVersion(a: string, b: string): number {
    const partsA = a.split('.')
    const partsB = b.split('.')
    for (let i = 0; i < Math.max(partsA.length, partsB.length); i++) {
      const difference = (Number.parseInt(partsA[i], 10) || 0) - (Number.parseInt(partsB[i], 10) || 0)
      if (difference !== 0) return difference > 0 ? 1 : 0
    }
    return 1
  },
}
