/** The A* search for a way over tiles, in eight directions. */
import type { Vec2 } from '#platform/util/geometry'

interface Visit extends Vec2 {
  /** The cost of the way from the start, and the same with the estimate for the rest. */
  cost: number
  total: number
  /** Among equal totals, the higher rank comes first. That is the newest visit. Tiles to which a shorter way was found come last. */
  rank: number
  parent: Visit | null
}

const [STRAIGHT, DIAGONAL] = [10, 14]
// biome-ignore format: clockwise from the upper left
const NEIGHBOURS = [[-1, -1], [0, -1], [1, -1], [1, 0], [1, 1], [0, 1], [-1, 1], [-1, 0]]
/** Number of tiles in a row, for their keys. Greater than in any map. */
const ROW = 1 << 16

/** Returns the steps after `start`, up to `goal`; an empty list when there is no way or the two are the same. */
export function searchRoad(start: Vec2, goal: Vec2, isPassable: (x: number, y: number) => boolean): Vec2[] {
  if (start.x === goal.x && start.y === goal.y) return []
  const open = new VisitHeap()
  const best = new Map<number, Visit>()
  const closed = new Set<number>()
  let count = 0

  for (let visit: Visit | undefined = { ...start, cost: 0, total: 0, rank: 0, parent: null }; visit; visit = open.pop()) {
    // Tiles to which a shorter way was found are in the heap twice.
    if (closed.has(visit.y * ROW + visit.x)) continue
    closed.add(visit.y * ROW + visit.x)
    for (const [dx, dy] of NEIGHBOURS) {
      const x = visit.x + dx
      const y = visit.y + dy
      const cost = visit.cost + (dx && dy ? DIAGONAL : STRAIGHT)
      const known = best.get(y * ROW + x)
      if (closed.has(y * ROW + x) || (known && known.cost <= cost) || !isPassable(x, y)) continue
      count++
      const total = cost + STRAIGHT * (Math.abs(goal.x - x) + Math.abs(goal.y - y))
      const next: Visit = { x, y, cost, total, rank: known ? -count : count, parent: visit }
      if (x === goal.x && y === goal.y) return stepsTo(next)
      best.set(y * ROW + x, next)
      open.push(next)
    }
  }
  return []
}

function stepsTo(end: Visit): Vec2[] {
  const steps: Vec2[] = []
  for (let visit = end; visit.parent; visit = visit.parent) steps.push({ x: visit.x, y: visit.y })
  return steps.reverse()
}

function precedes(a: Visit, b: Visit): boolean {
  return a.total === b.total ? a.rank > b.rank : a.total < b.total
}

class VisitHeap {
  private readonly visits: Visit[] = []

  push(visit: Visit): void {
    const { visits } = this
    let at = visits.length
    for (; at > 0 && precedes(visit, visits[(at - 1) >> 1]); at = (at - 1) >> 1) visits[at] = visits[(at - 1) >> 1]
    visits[at] = visit
  }

  pop(): Visit | undefined {
    const { visits } = this
    const first = visits[0]
    const last = visits.pop()
    if (!last || last === first) return last
    let at = 0
    for (let child = 1; child < visits.length; child = 2 * at + 1) {
      if (child + 1 < visits.length && precedes(visits[child + 1], visits[child])) child++
      if (!precedes(visits[child], last)) break
      visits[at] = visits[child]
      at = child
    }
    visits[at] = last
    return first
  }
}
