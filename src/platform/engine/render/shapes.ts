/** A line or an area, as code draws it: y up, in the space of its node. */
export interface Path {
  kind: 'path' | 'rect' | 'roundRect' | 'circle'
  /** path: x, y, x, y ...; rect: x, y, width, height; roundRect: the same and the radius; circle: x, y, radius. */
  data: number[]
  /** Whether a path ends at its first point. */
  closed: boolean
}

/** A path with the style in which it was drawn. Never changed after it was sent to the drawing port. */
export interface Shape extends Path {
  /** Width of the line; 0 for a filled shape. */
  line: number
  join: LineJoin
  cap: LineCap
  /** 0xrrggbb */
  color: number
  /** 0 to 1 */
  alpha: number
}

export type LineJoin = 'miter' | 'round'
export type LineCap = 'butt' | 'round'

export function samePath(a: Path, b: Path): boolean {
  return a.kind === b.kind && a.closed === b.closed && a.data.length === b.data.length && a.data.every((value, i) => value === b.data[i])
}

/** Whether a filled shape contains the point. */
export function holds(path: Path, x: number, y: number): boolean {
  const [left, bottom, third, fourth] = path.data
  if (path.kind === 'circle') return (x - left) ** 2 + (y - bottom) ** 2 <= third ** 2
  if (path.kind !== 'path') return x >= left && y >= bottom && x <= left + third && y <= bottom + fourth
  let inside = false
  for (let i = 0, j = path.data.length - 2; i < path.data.length; j = i, i += 2) {
    const [ax, ay, bx, by] = [path.data[i], path.data[i + 1], path.data[j], path.data[j + 1]]
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) inside = !inside
  }
  return inside
}
