import type { Ground, Obstacle } from '#server/battle/Ground'
import { clearance } from '#server/battle/Ground'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'

const CELL = 20
/** A cell is free when its middle is so far from every obstacle. */
const ELBOW_ROOM = 16
/** What a leg keeps from obstacles: less than a cell does, so that the next cell can always be reached. */
const MARGIN = 11
const LONGEST_LEG = 400
const UNREACHED = 0xffff
const FIELDS_KEPT = 200
/** Straight steps first, so that they win a tie. */
const STEPS = [1, 0, -1, 0, 0, 1, 0, -1, 1, 1, -1, 1, 1, -1, -1, -1]

/** Bots open doors on their way, and don't try fences. */
const stopsBots = ({ group }: Obstacle) => group !== 'door' && group !== 'lightBarrier'

const made = new WeakMap<Ground, Paths>()

/** The walking grid of a map. For each goal it keeps a field of the steps from every cell; a walker goes downhill. */
export class Paths {
  private readonly _columns: number
  private readonly _isFree: Uint8Array
  private readonly _fields = new Map<number, Uint16Array>()
  private readonly _queue: Int32Array

  static of(ground: Ground): Paths {
    const paths = made.get(ground) ?? new Paths(ground)
    made.set(ground, paths)
    return paths
  }

  private constructor(private readonly _ground: Ground) {
    const obstacles = _ground.obstacles.filter(stopsBots)
    this._columns = Math.ceil(_ground.width / CELL)
    this._isFree = Uint8Array.from({ length: this._columns * Math.ceil(_ground.height / CELL) }, (_, cell) => {
      const middle = this._middleOf(cell)
      return Number(obstacles.every((obstacle) => clearance(obstacle, middle) >= ELBOW_ROOM))
    })
    this._queue = new Int32Array(this._isFree.length)
  }

  /** Roughly the length of the way; cheap for a goal that stays. */
  length(from: Point, goal: Point): number {
    const steps = this._fieldTo(goal)[this._cellNear(from)]
    return steps === UNREACHED ? Number.POSITIVE_INFINITY : steps * CELL
  }

  /** The goal, or the furthest point of the way there that a straight walk reaches. */
  nextLeg(from: Point, goal: Point): Point {
    if (this._isClear(from, goal)) return goal
    const field = this._fieldTo(goal)
    const way = [this._cellNear(from)]
    while (way.length < LONGEST_LEG / CELL) {
      const next = this._downhill(field, way.at(-1)!)
      if (next === undefined) break
      way.push(next)
    }
    const furthestFirst = way.map((cell) => this._middleOf(cell)).reverse()
    return furthestFirst.find((point) => this._isClear(from, point)) ?? this._middleOf(way[0])
  }

  private _isClear(from: Point, to: Point): boolean {
    return this._ground.freeShare(from, to, stopsBots, MARGIN) === 1
  }

  private _middleOf(cell: number): Point {
    return { x: ((cell % this._columns) + 0.5) * CELL, y: (Math.floor(cell / this._columns) + 0.5) * CELL }
  }

  /** The point's own cell, or the nearest free one. */
  private _cellNear(point: Point): number {
    const own = Math.floor(point.y / CELL) * this._columns + Math.floor(point.x / CELL)
    if (this._isFree[own]) return own
    let [best, gap] = [own, Number.POSITIVE_INFINITY]
    for (let down = -4; down <= 4; down++) {
      for (let across = -4; across <= 4; across++) {
        const cell = own + down * this._columns + across
        const toCell = this._isFree[cell] ? distance(point, this._middleOf(cell)) : gap
        if (toCell < gap) [best, gap] = [cell, toCell]
      }
    }
    return best
  }

  /** The cell one step on; -1 where that isn't free, or the step would cut a corner. The map's border keeps steps inside. */
  private _neighbour(cell: number, step: number): number {
    const across = STEPS[step]
    const down = STEPS[step + 1] * this._columns
    return this._isFree[cell + across + down] && this._isFree[cell + across] && this._isFree[cell + down] ? cell + across + down : -1
  }

  private _downhill(field: Uint16Array, cell: number): number | undefined {
    for (let step = 0; step < STEPS.length; step += 2) {
      const next = this._neighbour(cell, step)
      if (next >= 0 && field[next] < field[cell]) return next
    }
    return undefined
  }

  /** The fields that were used longest ago go first. */
  private _fieldTo(goal: Point): Uint16Array {
    const cell = this._cellNear(goal)
    const field = this._fields.get(cell) ?? this._flood(cell)
    this._fields.delete(cell)
    this._fields.set(cell, field)
    if (this._fields.size > FIELDS_KEPT) this._fields.delete(this._fields.keys().next().value!)
    return field
  }

  private _flood(start: number): Uint16Array {
    const field = new Uint16Array(this._isFree.length).fill(UNREACHED)
    const queue = this._queue
    field[start] = 0
    queue[0] = start
    for (let head = 0, tail = 1; head < tail; head++) {
      const cell = queue[head]
      for (let step = 0; step < STEPS.length; step += 2) {
        const next = this._neighbour(cell, step)
        if (next < 0 || field[next] !== UNREACHED) continue
        field[next] = field[cell] + 1
        queue[tail++] = next
      }
    }
    return field
  }
}
