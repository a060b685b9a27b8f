import { expect, it } from 'vitest'
import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import { Line2D } from './Line2D'
import { PolyDefault } from './PolyDefault'
import { SightSegments } from './SightSegments'
import { SightTool } from './SightTool'

const at = (x: number, y: number) => ({ x, y })
const wall = (x: number, y: number, width: number, height: number) =>
  PolyDefault.vertexsToPolygon(MathUtil.getPathAreaPoly(at(x, y), at(x + width, y + height)).pointList)

function segmentsAround(origin: Vec2, range: number, walls: PolyDefault[] = []): SightSegments {
  const segments = new SightSegments()
  SightTool.calcViewRect(origin, range)
  SightTool.getBaseViewRect(segments)
  for (const one of walls) SightTool.addPolyInViewScope(one, segments)
  return segments
}

it.each([
  [undefined, '-200,-200 200,-200 200,200 -200,200'],
  [0, '0,0 115,-200 200,-200 200,200 115,200'],
  [350, '0,0 73,-200 200,-200 200,200 168,200'],
  [90, '0,0 200,115 200,200 -200,200 -200,115'],
])('in the open, facing %s', (facing, outline) => {
  const segments = segmentsAround(at(0, 0), 200)
  const sight = facing === undefined ? SightTool.testPointLight(segments, at(0, 0)) : SightTool.testSight(facing, 60, at(0, 0), segments)
  expect(sight.verts.map(({ x, y }) => `${x},${y}`).join(' ')).toBe(outline)
})

it('is stopped by a wall that runs right through the view, and names its near edge', () => {
  const long = wall(100, -900, 20, 1800)
  const sight = SightTool.testSight(0, 60, at(0, 0), segmentsAround(at(0, 0), 200, [long]))
  expect(sight.edges).toEqual([long.edges[3]])
  expect([sight.contains(99, 0), sight.contains(130, 0), sight.meetsCircle(130, 0, 30), sight.contains(-50, 0)]).toEqual([true, false, true, false])
  expect([wall(90, 0, 60, 5), wall(125, 0, 20, 5), wall(-500, -500, 1000, 1000)].map((shape) => sight.meetsPolygon(shape.pointList))).toEqual([
    true,
    false,
    true,
  ])
})

it('gives the corners of a wall within the view, with the edges that leave them', () => {
  SightTool.calcViewRect(at(0, 0), 200)
  const long = wall(100, -900, 20, 1000)
  const corners = () => SightTool.getPolyPointInViewScope(long).map(({ x, y, edge }) => [x, y, edge && long.edges.indexOf(edge)])
  const expected = [
    [120, -200, 1],
    [120, 100, 2],
    [100, 100, 3],
    [100, -200, 3],
  ]
  expect([corners(), corners(), SightTool.getPolyPointInViewScope(wall(300, 0, 9, 9))]).toEqual([expected, expected, []])
})

it('sees just those points that no wall cuts off', () => {
  let seed = 7
  const random = (limit: number) => {
    seed = (seed * 48271) % 2147483647
    return seed % limit
  }
  const wrong: Vec2[] = []
  let checked = 0
  for (let scene = 0; scene < 40; scene++) {
    // One wall in each cell of a grid, so that none cross, and the viewer between the cells.
    const walls = Array.from({ length: 36 }, (_, i) =>
      wall(150 * (i % 6) + 10 + random(40), 150 * Math.floor(i / 6) + 10 + random(40), 10 + random(80), 10 + random(80)),
    )
    const origin = at(450, 300 + random(300))
    const sight = SightTool.testPointLight(segmentsAround(origin, 350, walls), origin)
    const isOpen = (point: Vec2) => !walls.some(({ edges }) => edges.some((edge) => Line2D.intersection2(origin, point, edge.pointA, edge.pointB)))
    const outline = PolyDefault.vertexsToPolygon(sight.verts)
    for (let i = 0; i < 200; i++) {
      const point = at(origin.x - 330.5 + random(660), origin.y - 330.5 + random(660))
      // Vertices are whole pixels, so the outline is no sharper than that.
      if (Math.abs(outline.getDistace(point)) < 3) continue
      checked++
      if (sight.contains(point.x, point.y) !== isOpen(point)) wrong.push(point)
    }
  }
  expect(checked).toBeGreaterThan(6000)
  expect(wrong).toEqual([])
})
