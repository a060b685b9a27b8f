import type { Ground, Obstacle } from '#server/battle/Ground'
import { clearance } from '#server/battle/Ground'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'

const CELL = 20
/** A cell is free when its middle is at least this far from every obstacle. */
const CELL_CLEARANCE = 16
/** The distance that a leg keeps from obstacles. It is less than that of free cells, so that the next cell can always be reached. */
const LEG_CLEARANCE = 11
const MAX_LEG_LENGTH = 400
const UNREACHED = 0xffff
const MAX_FIELDS = 200
/** Straight steps first, so that they win a tie. */
const STEPS = [1, 0, -1, 0, 0, 1, 0, -1, 1, 1, -1, 1, 1, -1, -1, -1]

/** Bots open doors on their way, and don't try fences. */
const stopsBots = ({ group }: Obstacle) => group !== 'door' && group !== 'lightBarrier'

const made = new WeakMap<Ground, Paths>()

/** The walking grid of a map. For each goal it keeps a field with the number of steps from every cell, and a walker goes on to the neighbour with the lowest number. */
export class Paths {
  private readonly columns: number
  private readonly isFree: Uint8Array
  private readonly fields = new Map<number, Uint16Array>()
  private readonly queue: Int32Array

  static of(ground: Ground): Paths {
    const paths = made.get(ground) ?? new Paths(ground)
    made.set(ground, paths)
    return paths
  }

  private constructor(private readonly ground: Ground) {
    const obstacles = ground.obstacles.filter(stopsBots)
    this.columns = Math.ceil(ground.width / CELL)
    this.isFree = Uint8Array.from({ length: this.columns * Math.ceil(ground.height / CELL) }, (_, cell) => {
      const middle = this.middleOf(cell)
      return Number(obstacles.every((obstacle) => clearance(obstacle, middle) >= CELL_CLEARANCE))
    })
    this.queue = new Int32Array(this.isFree.length)
  }

  /** The approximate length of the way. Fast if the goal was asked for before. */
  length(from: Point, goal: Point): number {
    const steps = this.fieldTo(goal)[this.cellNear(from)]
    return steps === UNREACHED ? Number.POSITIVE_INFINITY : steps * CELL
  }

  /** The goal, or the furthest point of the way there that a straight walk reaches. */
  nextLeg(from: Point, goal: Point): Point {
    if (this.isClear(from, goal)) return goal
    const field = this.fieldTo(goal)
    const way = [this.cellNear(from)]
    while (way.length < MAX_LEG_LENGTH / CELL) {
      const next = this.nextCell(field, way.at(-1)!)
      if (next === undefined) break
      way.push(next)
    }
    const furthestFirst = way.map((cell) => this.middleOf(cell)).reverse()
    return furthestFirst.find((point) => this.isClear(from, point)) ?? this.middleOf(way[0])
  }

  private isClear(from: Point, to: Point): boolean {
    return this.ground.freeShare(from, to, stopsBots, LEG_CLEARANCE) === 1
  }

  private middleOf(cell: number): Point {
    return { x: ((cell % this.columns) + 0.5) * CELL, y: (Math.floor(cell / this.columns) + 0.5) * CELL }
  }

  /** The point's own cell, or the nearest free one. */
  private cellNear(point: Point): number {
    const own = Math.floor(point.y / CELL) * this.columns + Math.floor(point.x / CELL)
    if (this.isFree[own]) return own
    let [best, gap] = [own, Number.POSITIVE_INFINITY]
    for (let down = -4; down <= 4; down++) {
      for (let across = -4; across <= 4; across++) {
        const cell = own + down * this.columns + across
        const toCell = this.isFree[cell] ? distance(point, this.middleOf(cell)) : gap
        if (toCell < gap) [best, gap] = [cell, toCell]
      }
    }
    return best
  }

  /** The cell one step on; -1 where that isn't free, or the step would cut a corner. The map's border keeps steps inside. */
  private neighbour(cell: number, step: number): number {
    const across = STEPS[step]
    const down = STEPS[step + 1] * this.columns
    return this.isFree[cell + across + down] && this.isFree[cell + across] && this.isFree[cell + down] ? cell + across + down : -1
  }

  private nextCell(field: Uint16Array, cell: number): number | undefined {
    for (let step = 0; step < STEPS.length; step += 2) {
      const next = this.neighbour(cell, step)
      if (next >= 0 && field[next] < field[cell]) return next
    }
    return undefined
  }

  /** The fields that were used longest ago go first. */
  private fieldTo(goal: Point): Uint16Array {
    const cell = this.cellNear(goal)
    const field = this.fields.get(cell) ?? this.computeField(cell)
    this.fields.delete(cell)
    this.fields.set(cell, field)
    if (this.fields.size > MAX_FIELDS) this.fields.delete(this.fields.keys().next().value!)
    return field
  }

  private computeField(start: number): Uint16Array {
    const field = new Uint16Array(this.isFree.length).fill(UNREACHED)
    const queue = this.queue
    field[start] = 0
    queue[0] = start
    for (let head = 0, tail = 1; head < tail; head++) {
      const cell = queue[head]
      for (let step = 0; step < STEPS.length; step += 2) {
        const next = this.neighbour(cell, step)
        if (next < 0 || field[next] !== UNREACHED) continue
        field[next] = field[cell] + 1
        queue[tail++] = next
      }
    }
    return field
  }
}
