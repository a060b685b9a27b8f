import type { Group, Layout, Thing } from '#content/maps/layout'
import { outlineOf, placesOf, TILE } from '#content/maps/layout'
import { layoutOf } from '#content/maps/layouts'
import type { Point } from '#server/battle/points'
import type { Row } from '#server/tables'
import { rowOf, rows } from '#server/tables'

/** A convex outline. An edge is its outward normal and its distance from the origin along that normal. */
export interface Obstacle {
  group: Group
  props: NonNullable<Thing['props']>
  middle: Point
  bounds: { left: number; top: number; right: number; bottom: number }
  edges: { x: number; y: number; offset: number }[]
}

export type Blocks = (obstacle: Obstacle) => boolean

const OBSTACLES: readonly Group[] = ['wall', 'table', 'table_sp', 'door', 'lightBarrier']
/** How far a walk along a wall may go into it, because positions are rounded. */
const TOLERANCE = 1e-3

const grounds = new Map<number, Ground>()

/** The parts of a map that never change: obstacles, areas and places. */
export class Ground {
  readonly width: number
  readonly height: number
  readonly obstacles: readonly Obstacle[]
  readonly grass: readonly Obstacle[]
  readonly waters: readonly Obstacle[]
  readonly rooms: readonly Obstacle[]
  readonly places: Record<'human' | 'ghost' | 'coffer' | 'box', readonly Point[]>
  readonly elements: readonly Row<'sceneElement'>[]

  static of(mapId: number): Ground {
    let ground = grounds.get(mapId)
    if (!ground) {
      ground = new Ground(layoutOf(rowOf('map', mapId)!), mapId)
      grounds.set(mapId, ground)
    }
    return ground
  }

  private constructor(layout: Layout, mapId: number) {
    const shapes = (group: Group) => layout.groups[group].map((thing) => shapeOf(group, thing))
    const places = (name: keyof Ground['places']) => placesOf(layout, name).map(([x, y]) => ({ x, y }))
    this.width = layout.size[0] * TILE
    this.height = layout.size[1] * TILE
    this.elements = rows('sceneElement').filter((row) => row.pos && (!row.mapId || row.mapId === mapId))
    this.obstacles = [...OBSTACLES.flatMap(shapes), ...this.elements.filter((row) => row.collider).map(colliderOf)]
    this.grass = shapes('grass')
    this.waters = shapes('waters')
    this.rooms = shapes('room')
    this.places = { human: places('human'), ghost: places('ghost'), coffer: places('coffer'), box: places('box') }
  }

  /** How much of the way from `from` to `to` is free of blocking obstacles, each of them grown by `margin`; 1: all of it. */
  freeShare(from: Point, to: Point, blocks: Blocks, margin = 0): number {
    const left = Math.min(from.x, to.x) - margin
    const right = Math.max(from.x, to.x) + margin
    const top = Math.min(from.y, to.y) - margin
    const bottom = Math.max(from.y, to.y) + margin
    let share = 1
    for (const obstacle of this.obstacles) {
      const { bounds } = obstacle
      if (bounds.right < left || bounds.left > right || bounds.bottom < top || bounds.top > bottom || !blocks(obstacle)) continue
      share = Math.min(share, shareBefore(obstacle, from, to, margin))
    }
    return share
  }
}

/** How far a point lies outside the nearest edge; below 0 inside. */
export function clearance({ edges }: Obstacle, point: Point): number {
  let furthest = Number.NEGATIVE_INFINITY
  for (const edge of edges) furthest = Math.max(furthest, edge.x * point.x + edge.y * point.y - edge.offset)
  return furthest
}

export function areaAt(areas: readonly Obstacle[], point: Point): Obstacle | undefined {
  return areas.find((area) => clearance(area, point) <= 0)
}

/** The share of the way that is free before the obstacle. A walk that begins inside the obstacle may lead out of it, but not further in. */
export function shareBefore({ edges }: Obstacle, from: Point, to: Point, margin = 0): number {
  let enters = 0
  let leaves = 1
  let outside = Number.NEGATIVE_INFINITY
  let nearestEdgeGain = 0
  for (const edge of edges) {
    const gap = edge.x * from.x + edge.y * from.y - edge.offset - margin
    const gain = edge.x * (to.x - from.x) + edge.y * (to.y - from.y)
    if (gap > outside) {
      outside = gap
      nearestEdgeGain = gain
    }
    if (gap >= 0 && gap + gain >= -TOLERANCE) return 1
    if (gain < 0) enters = Math.max(enters, -gap / gain)
    else if (gain > 0) leaves = Math.min(leaves, -gap / gain)
  }
  if (outside < 0) return nearestEdgeGain >= -TOLERANCE ? 1 : 0
  return enters < leaves ? enters : 1
}

function shapeOf(group: Group, thing: Thing): Obstacle {
  const [left, top, width, height] = thing.at.map((tiles) => tiles * TILE)
  const edges = outlineOf(thing).map(([fromX, fromY], i, outline) => {
    const [toX, toY] = outline[(i + 1) % outline.length]
    const length = Math.hypot(toX - fromX, toY - fromY)
    const [x, y] = [(toY - fromY) / length, (fromX - toX) / length]
    return { x, y, offset: x * fromX + y * fromY }
  })
  const bounds = { left, top, right: left + width, bottom: top + height }
  return { group, props: thing.props ?? {}, middle: { x: left + width / 2, y: top + height / 2 }, bounds, edges }
}

function colliderOf({ pos: [x, y], collider: [width, height] }: Row<'sceneElement'>): Obstacle {
  return shapeOf('table', { at: [(x - width / 2) / TILE, (y - height / 2) / TILE, width / TILE, height / TILE] })
}
