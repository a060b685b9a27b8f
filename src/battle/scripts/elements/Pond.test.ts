/*
 * Checks a fish's ways on small maps drawn as text, with tiles of 40 units. Roads are compared as
 * strings, so the order of the tiles counts too.
 */
import { expect, it } from 'vitest'
import { Pond } from '#battle/scripts/elements/Pond'
import { searchRoad } from '#battle/scripts/elements/searchRoad'

/** A digit is water of that type. */
function pondOf(...rows: string[]): Pond {
  const point = rows.flatMap((row, y) => [...row].flatMap((tile, x) => (tile === '1' ? { x, y } : [])))
  const isInWaters = (x: number, y: number) => Number(rows[Math.floor(y / 40)]?.[Math.floor(x / 40)]) || 0
  return new Pond({ tilewidth: 40, tileheight: 40, isInWaters, waterInfoDic: { 1: { watersType: 1, point } } }, 1)
}

const written = (tiles: { x: number; y: number }[]) => tiles.map(({ x, y }) => `${x},${y}`).join(' ')

it.each([
  ['round an island, through water of any type', ['11211', '1...1', '1...1'], '0,1 1,0 2,0 3,0 4,1 4,2'],
  ['nowhere across land', ['11.11', '11.11', '11.11'], ''],
])('a road leads %s', (_, rows, road) => {
  // The goal is a tile, but the start is in scene units: 10,90 lies in tile 0,2, which the road
  // leaves out.
  expect(written(pondOf(...rows).roadTo({ x: 4, y: 2 }, { x: 10, y: 90 }))).toBe(road)
})

it('of two equally good ways the one found later is taken', () => {
  expect(written(searchRoad({ x: 0, y: 1 }, { x: 2, y: 1 }, (x, y) => x !== 1 || y !== 1))).toBe('1,2 2,1')
})

it('idle moves end on a ring, where a straight way in water leads', () => {
  const pond = pondOf('1111', '1.11', '1111', '1111')
  // 120 units are 3 tiles, so squared distances from 9 to below 16 count. Tiles 3,2 and 2,3 have
  // 13, but land at 1,1 is in the way.
  expect(written(pond.ringAround({ x: 20, y: 20 }, 120))).toBe('3,0 3,1 0,3 1,3')
  expect(pond.wayInWater({ x: 20, y: 20 }, { x: 20, y: 60 })).toBe(false)
})

it('a flight goes to the farthest tile of the own type, in legs as long as the water allows', () => {
  const pond = pondOf('111112', '...112', '111112')
  // Tile 5,2 is farther, but its water is of type 2.
  expect(pond.farthestFrom({ x: 0, y: 0 })).toEqual({ x: 4, y: 2 })
  const road = pond.roadTo({ x: 0, y: 2 }, { x: 0, y: 0 })
  // The straight way to 3,1 touches land at 119,40, so the leg ends at the tile before.
  expect(pond.takeNextPart(road, { x: 0, y: 0 })).toEqual({ x: 2, y: 0 })
  expect(written(road)).toBe('3,1 2,2 1,2 0,2')
})
