import type { Vec2 } from '#platform/util/geometry'

/** A 2D transform: x' = a x + c y + tx, y' = b x + d y + ty. */
export class Matrix {
  a = 1
  b = 0
  c = 0
  d = 1
  tx = 0
  ty = 0

  set(a: number, b: number, c: number, d: number, tx: number, ty: number): this {
    this.a = a
    this.b = b
    this.c = c
    this.d = d
    this.tx = tx
    this.ty = ty
    return this
  }

  copy(m: Matrix): this {
    return this.set(m.a, m.b, m.c, m.d, m.tx, m.ty)
  }

  /** Sets position, rotation (in degrees, from the x axis to the y axis) and scale. */
  compose(x: number, y: number, degrees: number, scaleX: number, scaleY: number): this {
    if (degrees === 0) return this.set(scaleX, 0, 0, scaleY, x, y)
    const r = (degrees * Math.PI) / 180
    const cos = Math.cos(r)
    const sin = Math.sin(r)
    return this.set(cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, x, y)
  }

  /** this = outer x inner. Either may be this matrix itself. */
  multiply(outer: Matrix, inner: Matrix): this {
    const { a, b, c, d, tx, ty } = inner
    return this.set(
      outer.a * a + outer.c * b,
      outer.b * a + outer.d * b,
      outer.a * c + outer.c * d,
      outer.b * c + outer.d * d,
      outer.a * tx + outer.c * ty + outer.tx,
      outer.b * tx + outer.d * ty + outer.ty,
    )
  }

  /** A matrix with scale 0 has no inverse; all its values become 0, so that points are mapped to the origin and not to NaN. */
  invert(): this {
    const { a, b, c, d, tx, ty } = this
    const det = a * d - b * c
    if (det === 0) return this.set(0, 0, 0, 0, 0, 0)
    return this.set(d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det)
  }

  apply(x: number, y: number, out: Vec2): Vec2 {
    out.x = this.a * x + this.c * y + this.tx
    out.y = this.b * x + this.d * y + this.ty
    return out
  }
}
