/** Scene units, y down. Points are never changed: pushes keep them. */
export interface Point {
  readonly x: number
  readonly y: number
}

export function distance(a: Point, b: Point): number {
  return Math.sqrt((a.x - b.x) ** 2 + (a.y - b.y) ** 2)
}

export function heading(from: Point, to: Point): number {
  return Math.atan2(to.y - from.y, to.x - from.x)
}

/** The smaller angle between two headings. */
export function angleBetween(a: number, b: number): number {
  return Math.abs(Math.atan2(Math.sin(a - b), Math.cos(a - b)))
}

export function hundredths(value: number): number {
  return Math.round(value * 100) / 100
}

export function ahead(from: Point, radian: number, length: number): Point {
  return { x: hundredths(from.x + Math.cos(radian) * length), y: hundredths(from.y + Math.sin(radian) * length) }
}

/** `to`, or the point on the way there that is `length` from `from`. */
export function towards(from: Point, to: Point, length: number): Point {
  return distance(from, to) <= length ? to : ahead(from, heading(from, to), length)
}

/** The first of those with the lowest cost. */
export function least<T>(things: Iterable<T>, costOf: (thing: T) => number): T | undefined {
  let best: T | undefined
  let lowest = Number.POSITIVE_INFINITY
  for (const thing of things) {
    const cost = costOf(thing)
    if (cost < lowest) [best, lowest] = [thing, cost]
  }
  return best
}

export function nearest<T extends { pos: Point }>(to: Point, things: Iterable<T>): T | undefined {
  return least(things, ({ pos }) => distance(to, pos))
}

/** A request's `pos` is a point in battles, and the number of a place elsewhere. */
export function pointOf(pos: number | Point | undefined): Point | undefined {
  return typeof pos === 'object' ? pos : undefined
}
