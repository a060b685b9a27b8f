import type { Vec2 } from '#platform/util/geometry'

/** A point or direction in map pixels: x to the right, y downward. The static members read any record with `x` and `y`. */
export class Vector2 {
  static readonly UP: Readonly<Vec2> = new Vector2(0, -1)
  static readonly DOWN: Readonly<Vec2> = new Vector2(0, 1)
  static readonly LEFT: Readonly<Vec2> = new Vector2(-1, 0)
  static readonly RIGHT: Readonly<Vec2> = new Vector2(1, 0)

  private text?: string

  constructor(
    public x = 0,
    public y = 0,
  ) {}

  get length(): number {
    return Math.sqrt(this.lengthV2NoSqrt)
  }

  get lengthV2NoSqrt(): number {
    return this.x * this.x + this.y * this.y
  }

  /** A new vector; not a number for the zero vector. */
  get normalize(): Vector2 {
    const unit = this.clone()
    unit.changeToNormalize()
    return unit
  }

  changeToNormalize(): void {
    const length = this.length
    this.set(this.x / length, this.y / length)
  }

  set(x: number, y: number): this {
    this.x = x
    this.y = y
    return this
  }

  clone(): Vector2 {
    return new Vector2(this.x, this.y)
  }

  /** The text of the first call is kept, so that a vector has the same key in a set after it has moved. */
  toString(): string {
    this.text ??= `x_${this.x}_y_${this.y}`
    return this.text
  }

  rotateAroundOrigin(radians: number, counterClockwise: boolean): void {
    Vector2.rotateAroundOrigin(this, radians, counterClockwise, this)
  }

  /** Clockwise as seen on the map turns the x axis towards the y axis. */
  static rotateAroundOrigin(v: Vec2, radians: number, counterClockwise: boolean, out: Vec2): void {
    const { x, y } = v
    const cos = Math.cos(radians)
    const sin = Math.sin(counterClockwise ? -radians : radians)
    out.x = x * cos - y * sin
    out.y = x * sin + y * cos
  }

  /** Counter-clockwise as seen on the map. */
  static getAngle(v: Vec2): number {
    return -Math.atan2(v.y, v.x)
  }

  static equals(a: Vec2, b: Vec2): boolean {
    return a.x === b.x && a.y === b.y
  }

  static distance(a: Vec2, b: Vec2): number {
    return Math.sqrt(Vector2.lengthV2NoSqrt(a, b))
  }

  static readonly lengthV2 = Vector2.distance

  static lengthV2NoSqrt(a: Vec2, b: Vec2): number {
    const dx = a.x - b.x
    const dy = a.y - b.y
    return dx * dx + dy * dy
  }

  static add(a: Vec2, b: Vec2): Vector2 {
    return new Vector2(a.x + b.x, a.y + b.y)
  }

  static substract(a: Vec2, b: Vec2): Vector2 {
    return new Vector2(a.x - b.x, a.y - b.y)
  }

  static scale(v: Vec2, factor: number): Vector2 {
    return new Vector2(v.x * factor, v.y * factor)
  }

  static dotNotNormalized(a: Vec2, b: Vec2): number {
    return a.x * b.x + a.y * b.y
  }

  static dot(a: Vec2, b: Vec2, ofUnitVectors = false): number {
    const product = Vector2.dotNotNormalized(a, b)
    return ofUnitVectors ? product / (lengthOf(a) * lengthOf(b)) : product
  }

  /** How far `a` reaches along `b`. */
  static projection(a: Vec2, b: Vec2): number {
    return Vector2.dotNotNormalized(a, b) / lengthOf(b)
  }

  static cross(a: Vec2, b: Vec2): number {
    return a.x * b.y - a.y * b.x
  }

  /** The cross product of `a` and `b` as seen from `origin`. */
  static multiply(a: Vec2, b: Vec2, origin: Vec2): number {
    return (a.x - origin.x) * (b.y - origin.y) - (a.y - origin.y) * (b.x - origin.x)
  }

  /** 0 to π; not a number for a zero vector. The cosine of parallel vectors can round to just beyond 1, so it is clamped. */
  static smallestAngleBetween(a: Vec2, b: Vec2): number {
    return Math.acos(Math.max(-1, Math.min(1, Vector2.dot(a, b, true))))
  }

  /** The angle from the direction of `a` to that of `b`; it isn't brought into any range. */
  static angleBetween(a: Vec2, b: Vec2): number {
    return Math.atan2(b.y, b.x) - Math.atan2(a.y, a.x)
  }
}

function lengthOf(v: Vec2): number {
  return Math.sqrt(v.x * v.x + v.y * v.y)
}
