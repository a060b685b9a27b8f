/*
 * Turns a layout into two products: the map as a tiled file, and a grid of distances to obstacles.
 * Both work in pixels, so positions in tiles are multiplied by `TILE`. For the file, each group
 * becomes a layer and each thing an object. For the grid, the outlines of three groups are
 * measured from every tile corner, and the nearest one counts.
 */
import type { MapValue, TiledFile, TiledObject } from '#platform/engine/assets/TiledMapAsset'
import type { Layout, Point, Thing } from './layout'
import { outlineOf, TILE } from './layout'

/** The file as the map editor would export it. */
export function tiledFile({ size: [width, height], groups }: Layout): TiledFile {
  // Counts on through all layers, so no two objects in a file share an id; the first gets 1.
  let id = 0
  const layers = Object.entries(groups).map(([name, things]) => ({ type: 'objectgroup', name, objects: things.map((thing) => tiledObject(thing, ++id)) }))
  return { width, height, tilewidth: TILE, tileheight: TILE, layers }
}

function tiledObject(thing: Thing, id: number): TiledObject {
  const [x, y, width, height] = thing.at.map((tiles) => tiles * TILE)
  // A polygon's points are relative to the object's own x and y, hence the subtraction.
  const shape = thing.round ? { width: 0, height: 0, polygon: outlineOf(thing).map(([px, py]) => ({ x: px - x, y: py - y })) } : { width, height }
  const properties = Object.entries(thing.props ?? {}).map(([name, value]) => ({ name, type: typeName(value), value }))
  return { id, name: thing.name ?? '', x, y, rotation: 0, ...shape, properties }
}

function typeName(value: MapValue): string {
  if (typeof value === 'number') return Number.isInteger(value) ? 'int' : 'float'
  return typeof value === 'string' ? 'string' : 'bool'
}

/** Columns of pixels to the nearest obstacle, at every corner of a tile; below 0 inside one. Doors open, so they don't count. */
export function distanceGrid({ size: [width, height], groups }: Layout): number[][] {
  const outlines = [...groups.wall, ...groups.table, ...groups.table_sp].map(outlineOf)
  const at = (point: Point) => Math.round(Math.min(...outlines.map((outline) => signedDistance(point, outline))))
  return Array.from({ length: width + 1 }, (_, i) => Array.from({ length: height + 1 }, (_, j) => at([i * TILE, j * TILE])))
}

/** Distance to an outline that is convex and runs clockwise; below 0 inside it. */
export function signedDistance([x, y]: Point, outline: Point[]): number {
  let nearest = Number.POSITIVE_INFINITY
  let isInside = true
  for (const [i, [fromX, fromY]] of outline.entries()) {
    const [toX, toY] = outline[(i + 1) % outline.length]
    const [edgeX, edgeY, dx, dy] = [toX - fromX, toY - fromY, x - fromX, y - fromY]
    // Clamped to 0..1, so beyond an edge's end the distance is to its corner. Two equal points in
    // a row would divide 0 by 0 and make the result NaN.
    const along = Math.min(1, Math.max(0, (dx * edgeX + dy * edgeY) / (edgeX ** 2 + edgeY ** 2)))
    nearest = Math.min(nearest, Math.hypot(dx - along * edgeX, dy - along * edgeY))
    // With y running down, the inner side of a clockwise edge gives a positive product: for (0,0)
    // to (10,0), the point (5,3) gives 30. A point on the edge gives 0 and counts as outside, at
    // distance 0.
    if (edgeX * dy - edgeY * dx <= 0) isInside = false
  }
  return isInside ? -nearest : nearest
}
