import { describe, expect, it } from 'vitest'
import { MathUtil } from '#common/MathUtil'
import { ColliderTest } from './ColliderTest'
import { HinderType, hinderMask, QuadTreeType } from './HinderType'
import { Line2D, LineClassification } from './Line2D'
import { MeshMap } from './MeshMap'
import { PolyDefault } from './PolyDefault'
import { PolyQuadTree, QuadTreeBounds } from './PolyQuadTree'
import { SegmentPair, SegmentUtil } from './SegmentUtil'
import { Vector2 } from './Vector2'

const at = (x: number, y: number) => ({ x, y })
const box = (left: number, top: number, right: number, bottom: number) => MathUtil.getPathAreaPoly(at(left, top), at(right, bottom))
const poly = (...sides: Parameters<typeof box>) => PolyDefault.vertexsToPolygon(box(...sides).pointList)
const TREES = [QuadTreeType.DYNAMIC, QuadTreeType.SKILL]

function mapWith(...obstacles: [HinderType, ...Parameters<typeof box>][]) {
  const map = new MeshMap()
  map.addMapArea(-1000, -1000, 3000, 3000, 'base', 0, 0, 1)
  const polys = obstacles.map(([type, ...sides]) => map.addHinder(box(...sides).pointList, type, 1))
  return { map, polys }
}

describe('lines and polygons', () => {
  it.each([
    [at(5, -5), at(5, 5), LineClassification.SEGMENTS_INTERSECT, SegmentPair.LINE_INTERSECT],
    [at(5, 0), at(5, 5), LineClassification.SEGMENTS_INTERSECT, SegmentPair.PC_IN_LINE_AB],
    [at(0, -5), at(0, 5), LineClassification.SEGMENTS_INTERSECT, SegmentPair.PA_IN_LINE_CD],
    [at(5, 1), at(5, 5), LineClassification.B_BISECTS_A, SegmentPair.LINE_UN_INTERSECT],
    [at(12, -5), at(12, 5), LineClassification.A_BISECTS_B, SegmentPair.LINE_UN_INTERSECT],
    [at(0, 1), at(10, 1), LineClassification.PARALELL, SegmentPair.LINE_UN_INTERSECT],
    [at(2, 0), at(4, 0), LineClassification.COLLINEAR, SegmentPair.LINE_UN_INTERSECT],
  ])('(0, 0) to (10, 0) against %o to %o', (c, d, asLines, asSegments) => {
    const [a, b] = [at(0, 0), at(10, 0)]
    expect(Line2D.intersection(new Line2D(a, b), new Line2D(c, d))).toBe(asLines)
    expect(SegmentUtil.sideIntersectSideAbsolute(a, b, c, d)).toBe(asSegments)
    expect(Line2D.segmentsIntr(a, b, c, d)?.x).toBe(asSegments === SegmentPair.LINE_INTERSECT ? 5 : undefined)
  })

  it('finds no angle between parallel vectors, however their cosine rounds', () => {
    for (let i = 1; i < 200; i++) expect(Vector2.smallestAngleBetween(at(i, 7), at(3 * i, 21))).toBeCloseTo(0)
  })

  it('turns polygons clockwise, and finds two that cross without holding a vertex', () => {
    const turned = PolyDefault.vertexsToPolygon(box(0, 0, 9, 9).pointList.reverse())
    turned.cw()
    expect(turned.pointList).toEqual(box(0, 0, 9, 9).pointList)
    expect([poly(4, 0, 6, 10), poly(4, 7, 6, 10)].map((other) => ColliderTest.polyIntersect(poly(0, 4, 10, 6), other))).toEqual([true, false])
  })

  it('leads out of an obstacle by the nearest exit, and on out of the next one', () => {
    const free = (...obstacles: Parameters<typeof mapWith>) => {
      const { map, polys } = mapWith(...obstacles)
      const place = ColliderTest.nearestPolyEdge(at(130, 200), 10, polys, map, TREES)
      return place && { place, isFree: !ColliderTest.pointInPolyList(place, polys, 10) }
    }
    expect(free([HinderType.WALL, 100, 0, 500, 400])?.place).toEqual(at(90, 200))
    expect(free([HinderType.WALL, 100, 0, 500, 400], [HinderType.TABLE, 0, 0, 100, 400])?.isFree).toBe(true)
    expect(free([HinderType.WALL, -1000, -1000, 2000, 2000])).toBeUndefined()
  })
})

describe('quad tree and mesh map', () => {
  it('splits until the items straddle a centre, and misses no item that meets a query', () => {
    const tree = new PolyQuadTree<PolyDefault>(0, new QuadTreeBounds(0, 0, 1000, 1000))
    const three = [1, 2, 3].map(() => poly(200, 200, 300, 300))
    for (const item of three) tree.insert(item)
    expect(tree.quadTreeNodes?.[1].objList).toEqual(three)

    const all = Array.from({ length: 200 }, (_, i) => poly((i * 97) % 950, (i * 61) % 950, ((i * 97) % 950) + 30, ((i * 61) % 950) + 20))
    for (const item of all) tree.insert(item)
    const found: PolyDefault[] = []
    tree.retrieve(box(401, 101, 561, 221), found)
    expect(all.filter((item) => !item.aabbOutAABB(at(401, 101), at(561, 221)) && !found.includes(item))).toEqual([])
    expect(found.length).toBeLessThan(60)

    const met = found.filter((item) => !item.aabbOutAABB(at(401, 101), at(561, 221)))
    const exactly = () => found.slice(0, tree.retrieveInto(box(401, 101, 561, 221), found))
    expect(exactly()).toEqual(met)
    tree.remove(met[0])
    expect(exactly()).toEqual(met.slice(1))
  })

  it('finds a door by its present kind until it is deleted', () => {
    const { map, polys } = mapWith([HinderType.DOOR, 0, 0, 40, 10])
    const count = (mask?: number) => {
      const found: PolyDefault[] = []
      map.retrieve(box(0, 0, 5, 5), found, TREES, mask)
      return found.length
    }
    expect([count(), count(hinderMask(HinderType.DOOR))]).toEqual([3, 1])
    polys[0].hinderType = HinderType.LOCK_DOOR
    expect([count(hinderMask(HinderType.DOOR)), count(hinderMask(HinderType.LOCK_DOOR))]).toEqual([0, 1])
    map.delHinder(polys[0].id)
    expect(count(hinderMask(HinderType.LOCK_DOOR))).toBe(0)
  })

  it("doesn't put obstacles into an area of the previous map", () => {
    const map = new MeshMap()
    map.addMapArea(0, 0, 100, 100, 'cellar', 0, 0, 1)
    map.addMapArea(0, 0, 500, 500, 'base', 0, 0, 2)
    expect(map.getMapAreaByPoint([at(50, 50)])).toBe('base')
  })

  it('samples the distance grid between its points', () => {
    const map = new MeshMap()
    map.sdf = [0, 40, 80].map((top, column) => [top, [0, 56, 89][column]])
    expect([map.samplerSDF(60, 20), map.samplerSDF(100, 20), map.samplerSDF(60, 60)]).toEqual([66.25, undefined, Number.NaN])
  })
})

describe('path tester', () => {
  const WALL = HinderType.WALL
  it.each([
    ['stops before a wall and offers its corner', WALL, at(0, 100), at(100, 100), undefined, { x: 30, y: 100, cx: 30, cy: 170 }],
    ['slides at once when it stands at the wall', WALL, at(30, 100), at(130, 90), undefined, { x: 30, y: 30, moveToCorner: true, walkByWall: true }],
    ['keeps sliding the way it was', WALL, at(30, 100), at(130, 100), -Math.PI / 2, { x: 30, y: 30, moveToCorner: true, walkByWall: true }],
    ['waits at a door', HinderType.DOOR, at(31, 100), at(130, 90), undefined, { x: 31, y: 100 }],
    ['goes to the near end of a wall that it meets straight on', WALL, at(0, 90), at(100, 90), undefined, { x: 30, y: 90, cx: 30, cy: 30 }],
    ['is stopped by its side alone', WALL, at(0, 45), at(200, 45), undefined, { x: 30, y: 51.6, cx: 30, cy: 30 }],
    ['ignores the side that it is leaving', WALL, at(0, 45), at(200, 45), -0.5, { x: 200, y: 45 }],
    ['stays inside the area', WALL, at(0, 0), at(-2000, 0.4), undefined, { x: -980, y: 0 }],
    ['stands without speed', WALL, at(30, 100), at(30, 100), undefined, { x: 30, y: 100 }],
  ])('a body %s', (_, type, start, target, lastDirection, expected) => {
    const { map, polys } = mapWith([type, 50, 50, 150, 150])
    const { poly: _poly, ...result } = map.pathTester.testHinder(start, target, 20, TREES, true, polys, lastDirection)
    expect(result).toEqual(expected)
  })

  it('ends an aiming line a pixel before the border, and a flying body a radius before it', () => {
    const { map } = mapWith()
    const outline: PolyDefault[] = []
    map.retrieve(box(0, 0, 3000, 0), outline, [QuadTreeType.SKILL])
    expect(map.pathTester.indicatorTester(at(0, 0), at(3000, 0), 20, outline)).toEqual(at(1999, 0))
    expect(map.pathTester.flyingObjectTest(at(0, 0), at(3000, 0), 20, outline)).toEqual(at(1980, 0))
  })
})
