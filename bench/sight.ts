/*
 * Measures the geometry of sight against two libraries: sight polygons beside
 * `visibility-polygon`, and box queries in the quad tree beside `rbush`. All pairs share one field
 * of 400 walls and 100 places, worked out from indexes and not at random, so each start measures
 * the same. Inputs for the reference are converted to its own format beforehand.
 */
import RBush from 'rbush'
import { computeViewport } from 'visibility-polygon'
import { PolyDefault } from '#battle/geometry/PolyDefault'
import { PolyQuadTree, QuadTreeBounds } from '#battle/geometry/PolyQuadTree'
import { SightPolygon } from '#battle/geometry/SightPolygon'
import { SightSegments } from '#battle/geometry/SightSegments'
import { SightTool } from '#battle/geometry/SightTool'
import { MathUtil } from '#common/MathUtil'
import type { Pair } from './measure'

type Point = [number, number]

const CELL = 200
const CELLS = 20
const RANGE = 470

/** One wall in each cell, none touching another. */
const walls = Array.from({ length: CELLS * CELLS }, (_, i) => {
  // Wall 21 is in column 1 of row 1 and starts at 267, 243. The start lies at most 69 into its
  // cell and the other end at most 119 further, so both stay below 200.
  const from = { x: CELL * (i % CELLS) + 10 + ((i * 37) % 60), y: CELL * Math.floor(i / CELLS) + 10 + ((i * 53) % 60) }
  return PolyDefault.vertexsToPolygon(MathUtil.getPathAreaPoly(from, { x: from.x + 20 + ((i * 71) % 100), y: from.y + 20 + ((i * 29) % 100) }).pointList)
})

/** Between the cells. */
const places = Array.from({ length: 100 }, (_, i) => ({ x: CELL * (3 + (i % 14)), y: 500 + 29.3 * i }))
const around = (range: number) => places.map((place) => MathUtil.getPathAreaPoly(place, place, range))

function sightPolygons(): Pair {
  // Corners 0 and 2 lie opposite each other and span the box. Both sides get just these nearby
  // walls, so finding them is not part of the time.
  const near = around(RANGE).map(({ pointList }) => walls.filter((wall) => !wall.aabbOutAABB(pointList[0], pointList[2])))
  const theirSegments = near.map((list) =>
    list.flatMap((wall) =>
      wall.edges.map(({ pointA, pointB }): [Point, Point] => [
        [pointA.x, pointA.y],
        [pointB.x, pointB.y],
      ]),
    ),
  )
  const segments = new SightSegments()
  const sight = new SightPolygon()
  return {
    name: `sight: ${places.length} polygons among some ${theirSegments[0].length} segments, beside visibility-polygon`,
    goal: 0.5,
    ours() {
      for (const [i, place] of places.entries()) {
        // The order matters: the view's rectangle is set first, then its edges go into `segments`,
        // then the walls, and the polygon is made last. `segments` and `sight` serve all places in
        // turn.
        SightTool.calcViewRect(place, RANGE)
        SightTool.getBaseViewRect(segments)
        for (const wall of near[i]) SightTool.addPolyInViewScope(wall, segments)
        SightTool.testPointLight(segments, place, sight)
      }
    },
    theirs() {
      for (const [i, { x, y }] of places.entries()) computeViewport([x, y], theirSegments[i], [x - RANGE, y - RANGE], [x + RANGE, y + RANGE])
    },
  }
}

/** The query of sight, which like theirs gives just the walls that the box meets. */
function treeQueries(range: number): Pair {
  const tree = new PolyQuadTree<PolyDefault>(0, new QuadTreeBounds(0, 0, CELL * CELLS, CELL * CELLS))
  for (const wall of walls) tree.insert(wall)
  // Skips the second corner and takes the first as the minimum and the third as the maximum, for
  // walls and queries alike.
  const boxOf = ({ pointList: [from, , to] }: { pointList: { x: number; y: number }[] }) => ({ minX: from.x, minY: from.y, maxX: to.x, maxY: to.y })
  const bush = new RBush().load(walls.map(boxOf))
  const queries = Array.from({ length: 20 }, () => around(range)).flat()
  const boxes = queries.map(boxOf)
  const found: PolyDefault[] = []
  // Totals over all runs, so the count below is 0 only if both sides ran equally often and found
  // equally many.
  const hits = { ours: 0, theirs: 0 }
  return {
    name: `quad tree: ${queries.length} queries of ${2 * range} square among ${walls.length} walls, beside rbush`,
    goal: 1,
    ours() {
      for (const query of queries) hits.ours += tree.retrieveInto(query, found)
    },
    theirs() {
      for (const box of boxes) hits.theirs += bush.search(box).length
    },
    counts: [{ name: 'quad tree: hits that differ', goal: 0, read: () => Math.abs(hits.ours - hits.theirs) }],
  }
}

export default [sightPolygons(), treeQueries(100), treeQueries(RANGE)]
