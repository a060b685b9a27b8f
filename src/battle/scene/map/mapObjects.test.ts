/*
 * Checks how `readMapObjects` turns the object groups of a tiled map into tile look-ups,
 * obstacles, doors and light occluders. Most tests go through `build`, which reads the objects
 * first and then sets `sceneInited`, without which the room look-up gives 0. On its grid a tile's
 * index is row * 10 + column. The test of occluders needs no map and asks a `BattleShaderInfo`
 * directly.
 */
import { expect, test } from 'vitest'
import { HinderType } from '#battle/geometry/HinderType'
import { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import { SceneProxy } from '#battle/model/SceneProxy'
import { readMapObjects } from '#battle/scene/map/mapObjects'
import type { MapValue, TiledObject } from '#platform/engine/assets/TiledMapAsset'
import { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'

type Props = Record<string, MapValue>

/**
 * `more` is spread last, so it can add an id, a name or a polygon, and would also win over the
 * rectangle.
 */
function thing([x, y, width, height]: number[], props: Props = {}, more: TiledObject = {}): TiledObject {
  return { x, y, width, height, properties: Object.entries(props).map(([name, value]) => ({ name, type: '', value })), ...more }
}

/** 10 x 6 tiles of 40. */
function build(groups: Record<string, TiledObject[]>) {
  const layers = Object.entries(groups).map(([name, objects]) => ({ type: 'objectgroup', name, objects }))
  const tiled = new TiledMapAsset({ width: 10, height: 6, tilewidth: 40, tileheight: 40, layers })
  const map = new SceneProxy()
  map.setTiled(tiled)
  const obstacles = readMapObjects(map, tiled.getObjectGroups())
  map.sceneInited = true
  return { map, obstacles }
}

/**
 * Exactly the tile in column 1 and row 1, index 11.
 */
const TILE = [40, 40, 40, 40]

// Covers defaults, strings read as numbers and text after or before the digits. The group
// "constructor" is a name that plain objects inherit, and must not pass for a known group.
test.each<[string, Props, 'isInRoom' | 'getSoundAreaId' | 'getDoorId' | 'getMoveArea' | 'isInWaters', number]>([
  ['room', {}, 'isInRoom', 1],
  ['room', { roomID: 4 }, 'isInRoom', 4],
  ['soundArea', {}, 'getSoundAreaId', 0],
  ['soundArea', { soundType: '3' }, 'getSoundAreaId', 3],
  ['openDoor', { doorId: 12 }, 'getDoorId', 12],
  ['area', { area: '-300b' }, 'getMoveArea', -300],
  ['area', { area: 'b3' }, 'getMoveArea', 0],
  ['waters', { watersType: 'deep' }, 'isInWaters', 0],
  ['constructor', { roomID: 4 }, 'isInRoom', 0],
])('an object of "%s" with %o makes %s give %i', (group, props, lookUp, value) => {
  const { map } = build({ [group]: [thing(TILE, props)] })
  // With tiles of 40, x = 79 is still in column 1, while 80 is in column 2, outside the object.
  expect([map[lookUp](79, 41), map[lookUp](80, 41)]).toEqual([value, 0])
})

test('rectangles mark the tiles that their samples fall in, and nothing wraps round the edge of the map', () => {
  // The second room runs to x = 480 on a map 400 wide. Its columns 10 and 11 would have the
  // indexes 40 and 41, which belong to the next row.
  const { map } = build({ room: [thing([20, 20, 60, 60]), thing([360, 120, 120, 40], { roomID: 2 })], openDoor: [thing(TILE, { doorId: 5 }), thing(TILE)] })
  expect([...map.roomArr.entries()].filter(([, room]) => room > 0)).toEqual([
    [11, 1],
    [39, 2],
  ])
  // Without a check of the edges, (-1, 170) would give index 39 and (440, 10) index 11, both of
  // them rooms. The second door has no id and leaves the 5 of the first on their shared tile.
  expect([map.isInRoom(399, 130), map.isInRoom(-1, 170), map.isInRoom(440, 10), map.getDoorId(50, 50)]).toEqual([2, 0, 0, 5])
  map.sceneInited = false
  expect(map.isInRoom(50, 50)).toBe(0)
})

test.each([
  [[0.5, 2], 2],
  [[2, 0.5], 0.5],
  [[0, 0.5], 1],
])('grass objects with the sound flags %o leave %d, and the rate of the last', (flags, goGrassSound) => {
  // The rates are 10 and 11, so the expected 11 shows that the second object's rate stays.
  const { map } = build({ grass: flags.map((flag, i) => thing(TILE, { grassType: 3, goGrassSound: flag, goGrassSoundRate: 10 + i })) })
  expect(map.grassInfoDic[3]).toEqual({ grassType: 3, goGrassSound, goGrassSoundRate: 11 })
})

test('walls stop feet and sight, trees and doors only sight, tables only feet', () => {
  const triangle = [0, 20, 40].map((x) => ({ x: x + 0.2, y: x % 40 }))
  const { map, obstacles } = build({
    wall: [thing([0.4, 0.5, 20.4, 20], {}, { id: 1 }), thing(TILE, {}, { name: 'wallforai' })],
    lightBarrier: [thing([100.3, 0, 0, 0], {}, { id: 2, polygon: triangle })],
    table: [thing(TILE, { tableType: 'airWall' })],
    table_sp: [thing(TILE, { crossRange: 12 })],
    door: [thing([10.5, 0, 30, 8], { doorId: 7, skinId: '3' }, { id: 31 }), thing(TILE, {}, { id: 32 })],
  })
  // The lengths must match too, so this also shows that "wallforai", the light barrier and the
  // doors add no obstacle. The wall's corner and size are rounded separately: 0 + 20 gives 20,
  // where 0.4 + 20.4 would round to 21.
  expect(obstacles).toMatchObject([
    { hinderType: HinderType.WALL, pList: [{ x: 0, y: 1 }, {}, { x: 20, y: 21 }, {}] },
    { hinderType: HinderType.TABLE, tiledType: 'airWall' },
    { hinderType: HinderType.TABEL_SP, crossRange: 12 },
  ])
  // Polygon points are rounded after the object's place is added: 100.3 + 0.2 gives 101. Door 31
  // keeps its 10.5.
  expect(map.shaderList).toMatchObject([{ id: 1 }, { id: 2, pointList: [{ x: 101 }, { x: 121 }, { x: 141 }] }, { id: 31, x: 10.5, width: 30 }, { id: 32 }])
  // A door without a `doorId` is named after its object's id.
  expect(map.doorList).toMatchObject([
    { id: 'door_7', skinId: 3, xpos: 10.5 },
    { id: 'door_32', skinId: 0 },
  ])
})

test('an obstacle with a corner in water dries the tiles that it covers; one that only spans water leaves it', () => {
  // The water covers columns 1 to 3 of rows 1 and 2. The table's right corners, at x = 81, lie in
  // column 2, so it dries columns 1 and 2 of row 1. The wall crosses row 2, but its corners are at
  // x = 0 and 400, outside the water.
  const { map } = build({
    waters: [thing([40, 40, 120, 80], { watersType: 2 })],
    table: [thing([0, 45, 81, 10])],
    wall: [thing([0, 90, 400, 10])],
  })
  expect(map.waterInfoDic[2]?.point.map(({ x, y }) => `${x},${y}`)).toEqual(['1,2', '2,2', '3,1', '3,2'])
  expect([map.isInWaters(50, 70), map.isInWaters(110, 70), map.isInWaters(130, 70)]).toEqual([0, 0, 2])
})

test('two obstacles whose corners share a tile of water both dry what they cover', () => {
  // Both tables have corners in column 1. If the second were tested against water that the first
  // had already dried, columns 2 and 3 would stay wet.
  const pond = { waters: [thing([40, 40, 120, 40], { watersType: 2 })] }
  // The second reaches from the shared tile across the pond, and ends on land.
  const { map } = build({ ...pond, table: [thing([0, 45, 50, 10]), thing([60, 45, 140, 10])] })
  expect(map.waterInfoDic[2]?.point).toEqual([])
})

// Measured from the viewer, the corner (100, 20) lies at about 11.3 degrees. A facing of 102 is
// some 90.7 degrees away from it and still counts; 104 is some 92.7 away and doesn't.
test.each([
  ['ahead', 0, 60, true],
  ['just over the shoulder', 102, 60, true],
  ['behind', 104, 60, false],
  ['behind a light without a fan', 180, 0, true],
])('an occluder %s', (_where, facing, fanAngle, counts) => {
  const occluder = new BattleShaderInfo(1, [
    { x: 100, y: 0 },
    { x: 110, y: 0 },
    { x: 100, y: 20 },
  ])
  const viewer = { x: 0, y: 0 }
  // The box ends at x = 100, where the triangle begins, so touching is enough. One unit less
  // misses it, whatever the facing.
  expect(occluder.isInViewPort({ x: -100, y: -100 }, { x: 100, y: 100 }, viewer, facing, fanAngle)).toBe(counts)
  expect(occluder.isInViewPort({ x: -99, y: -99 }, { x: 99, y: 99 }, viewer, facing, fanAngle)).toBe(false)
})
