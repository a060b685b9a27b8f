/*
 * Checks on foot that the town's layouts can be played. A flood fill over points half a tile apart
 * starts at the ghost's place and tells which places can be reached. The tests compare its answers
 * with the places that must be open, those that air walls must close, and the rims of trees.
 */
import { expect, test } from 'vitest'
import sceneElements from '#content/tables/rows/sceneElement'
import type { Layout, Point } from './layout'
import { outlineOf, placesOf, TILE } from './layout'
import { layouts } from './layouts'
import { town } from './town'
import { signedDistance } from './writeMap'

const CELL = TILE / 2
/** More than the radius of the widest figure. */
const ROOM = 16

/** All places that can be reached on foot from `start`; doors are open. */
function reachFrom(start: Point, { groups, size }: Layout): (place: Point) => boolean {
  const outlines = [...groups.wall, ...groups.table, ...groups.table_sp].map(outlineOf)
  const across = (size[0] * TILE) / CELL
  const cellOf = ([x, y]: Point) => Math.round(y / CELL) * across + Math.round(x / CELL)
  // The map's edge isn't checked, so the fill ends only if walls enclose the start.
  const isFree = (cell: number) => outlines.every((outline) => signedDistance([(cell % across) * CELL, Math.floor(cell / across) * CELL], outline) >= ROOM)
  const reached = new Set([cellOf(start)])
  // A set's loop also visits what is added during it, so `reached` is both the queue and the
  // result.
  for (const cell of reached) {
    for (const next of [cell - 1, cell + 1, cell - across, cell + across]) if (!reached.has(next) && isFree(next)) reached.add(next)
  }
  return (place) => reached.has(cellOf(place))
}

const [ghost] = placesOf(town, 'ghost')

test('the ghost can walk to every start, coffer and box, and to every element that is handled', () => {
  const handled = sceneElements.rows.filter((row) => row.triggerDistance && Number(row.mapId) <= 1).map((row) => row.pos as Point)
  const places = [...placesOf(town, 'human'), ...placesOf(town, 'coffer'), ...placesOf(town, 'box'), ...handled]
  const reaches = reachFrom(ghost, town)
  // Without this, an empty list of elements would pass unnoticed.
  expect(handled.length).toBeGreaterThan(0)
  expect(places.filter((place) => !reaches(place))).toEqual([])
})

test.each([
  ['town/guide', [true, false, false]],
  ['town/guidemapGhost', [false, false, true]],
])('the air walls of "%s" leave open only its own quarters', (name, open) => {
  const reaches = reachFrom(ghost, layouts[name])
  // Relies on the order of the coffers in the town's "born" group.
  const [northWest, northEast, southWest] = placesOf(town, 'coffer')
  expect([northWest, northEast, southWest].map(reaches)).toEqual(open)
})

test.each(Object.entries(layouts))('in "%s", nobody gets into a tree, where his lamp would light nothing', (_name, layout) => {
  const reaches = reachFrom(ghost, layout)
  // Only the corners of each outline are tried, each at its nearest grid point.
  const rims = layout.groups.lightBarrier.flatMap(outlineOf)
  expect(rims.length).toBeGreaterThan(0)
  expect(rims.filter(reaches)).toEqual([])
})
