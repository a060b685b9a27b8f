/** A piece of a drawing, as it goes to the drawing port: y up, in the space of its node. */
export interface Shape {
  kind: 'path' | 'rect' | 'roundRect' | 'circle'
  /** path: x, y, x, y ...; rect: x, y, width, height, of a round one also the radius; circle: x, y, radius. */
  data: number[]
  /** Whether a path returns to its first point. */
  closed: boolean
  /** Width of the line; 0: the shape is filled. */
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
