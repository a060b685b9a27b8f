/** Turns the objects of a tiled map into grids, records, doors, occluders and obstacles. */
import { EcsDefine } from '#battle/define/EcsDefine'
import { ITEMTYPE } from '#battle/define/SceneDefine'
import { HinderType } from '#battle/geometry/HinderType'
import { isInsideOutline } from '#battle/geometry/PolyDefault'
import { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import type { SceneProxy } from '#battle/model/SceneProxy'
import type { MapObject, MapObjectGroup } from '#platform/engine/assets/TiledMapAsset'
import type { Vec2 } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'

/** An obstacle that waits to enter the mesh map. */
export interface Obstacle {
  pList: Vec2[]
  hinderType: HinderType
  /** Only for tables: "airWall" for an invisible one. */
  tiledType?: string
  crossRange?: number
}

type ObjectReader = (map: SceneProxy, object: MapObject, obstacles: Obstacle[]) => void

/** By the name of the group. */
const READERS = new Map<string, ObjectReader>([
  ['area', doArea],
  ['lightBarrier', addLightBarrier],
  ['wall', addWall],
  ['table', addTable],
  ['table_sp', addSpTable],
  ['grass', doGrass],
  ['waters', doWaters],
  ['room', doRoom],
  ['soundArea', doSoundArea],
  ['openDoor', doOpenDoor],
  ['roofArea', doRoofArea],
  ['door', doDoor],
])

/** Fills the map model, whose grids are empty, and returns the obstacles. */
export function readMapObjects(map: SceneProxy, groups: readonly MapObjectGroup[]): Obstacle[] {
  const obstacles: Obstacle[] = []
  for (const { name, objects } of groups) {
    for (const object of objects) READERS.get(name)?.(map, object, obstacles)
  }
  // All are found before any water is removed, because two obstacles may have their corners in the same tile.
  for (const { pList } of obstacles.filter((obstacle) => isInWater(map, obstacle))) waterobstacle(map, pList)
  return obstacles
}

// --- grids

/** Samples the rectangle once for each tile's size, beginning half a tile from its corner. */
function tilesOf(map: SceneProxy, { x, y, width, height }: MapObject): number[] {
  const tiles: number[] = []
  for (let atX = x + map.tilewidth / 2; atX < x + width; atX += map.tilewidth) {
    for (let atY = y + map.tileheight / 2; atY < y + height; atY += map.tileheight) tiles.push(map.tileAt(atX, atY))
  }
  return tiles.filter((tile) => tile >= 0)
}

/** Writes the value into all tiles under the object and returns these tiles. Typed arrays store what is no number as 0. */
function fillTiles(map: SceneProxy, object: MapObject, grid: Uint8Array | Int32Array, value: unknown): number[] {
  const tiles = tilesOf(map, object)
  for (const tile of tiles) grid[tile] = Number(value)
  return tiles
}

function doArea(map: SceneProxy, object: MapObject): void {
  fillTiles(map, object, map.areaArr, wholeNumber(object.props.area))
}

function doRoom(map: SceneProxy, object: MapObject): void {
  fillTiles(map, object, map.roomArr, object.props.roomID ?? 1)
}

function doSoundArea(map: SceneProxy, object: MapObject): void {
  fillTiles(map, object, map.soundAreaArr, object.props.soundType)
}

function doOpenDoor(map: SceneProxy, object: MapObject): void {
  if ('doorId' in object.props) fillTiles(map, object, map.doorOpenDoorArr, object.props.doorId)
}

function doRoofArea(map: SceneProxy, object: MapObject): void {
  for (const tile of tilesOf(map, object)) map.roofAreaArr[tile] = [...(map.roofAreaArr[tile] ?? []), Number(object.props.roofId)]
}

function doGrass(map: SceneProxy, object: MapObject): void {
  if (fillTiles(map, object, map.grassarr, object.props.grassType).length > 0) addBattleGrassInfo(map, object)
}

/** Of several objects with the same type the last one counts, except that a sound flag of 1 stays. */
function addBattleGrassInfo({ grassInfoDic }: SceneProxy, { props }: MapObject): void {
  const grassType = Number(props.grassType)
  grassInfoDic[grassType] = {
    grassType,
    goGrassSound: grassInfoDic[grassType]?.goGrassSound === 1 ? 1 : Number(props.goGrassSound || 1),
    goGrassSoundRate: Number(props.goGrassSoundRate || CommConfig.inst.goGrassSoundRate),
  }
}

function doWaters(map: SceneProxy, object: MapObject): void {
  const watersType = Number(object.props.watersType)
  for (const tile of fillTiles(map, object, map.watersArr, watersType)) {
    map.waterInfoDic[watersType] ??= { watersType, point: [] }
    map.waterInfoDic[watersType].point.push({ x: tile % map.rows, y: Math.floor(tile / map.rows) })
  }
}

function isInWater(map: SceneProxy, { pList }: Obstacle): boolean {
  return pList.some(({ x, y }) => map.watersArr[map.tileAt(x, y)] > 0)
}

/** Removes the water under an obstacle that has a corner in water. Pixels are tested only in tiles with water. */
function waterobstacle(map: SceneProxy, outline: Vec2[]): void {
  const { tilewidth, tileheight } = map
  const [xs, ys] = [outline.map(({ x }) => x), outline.map(({ y }) => y)]
  const [left, top, right, bottom] = [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)]
  const covers = (column: number, row: number) => {
    for (let x = Math.max(left, column * tilewidth); x < Math.min(right, (column + 1) * tilewidth); x++) {
      for (let y = Math.max(top, row * tileheight); y < Math.min(bottom, (row + 1) * tileheight); y++) {
        if (isInsideOutline(x, y, outline, outline.length)) return true
      }
    }
    return false
  }
  for (const water of Object.values(map.waterInfoDic)) {
    if (!water) continue
    const dry = water.point.filter(({ x, y }) => covers(x, y))
    for (const { x, y } of dry) map.watersArr[y * map.rows + x] = 0
    water.point = water.point.filter((tile) => !dry.includes(tile))
  }
}

// --- things with an outline

function outlineOf(object: MapObject, round = Math.round): Vec2[] {
  if (object.points) return object.points.map((point) => ({ x: Math.round(object.x + point.x), y: Math.round(object.y + point.y) }))
  const [x, y, width, height] = [object.x, object.y, object.width, object.height].map((value) => round(value))
  return [
    { x, y },
    { x: x + width, y },
    { x: x + width, y: y + height },
    { x, y: y + height },
  ]
}

function addOccluder(map: SceneProxy, { id, points }: MapObject, outline: Vec2[]): BattleShaderInfo {
  const occluder = new BattleShaderInfo(id, outline)
  const [corner, , opposite] = outline
  if (!points) Object.assign(occluder, { ...corner, width: opposite.x - corner.x, height: opposite.y - corner.y })
  map.addOccluder(occluder)
  return occluder
}

function addLightBarrier(map: SceneProxy, object: MapObject): void {
  addOccluder(map, object, outlineOf(object))
}

function addWall(map: SceneProxy, object: MapObject, obstacles: Obstacle[]): void {
  // These walls only concern the server's bots.
  if (object.name === 'wallforai') return
  const pList = outlineOf(object)
  addOccluder(map, object, pList)
  obstacles.push({ pList, hinderType: HinderType.WALL })
}

function addTable(_map: SceneProxy, object: MapObject, obstacles: Obstacle[]): void {
  obstacles.push({ pList: outlineOf(object), hinderType: HinderType.TABLE, tiledType: String(object.props.tableType ?? '') })
}

function addSpTable(_map: SceneProxy, object: MapObject, obstacles: Obstacle[]): void {
  obstacles.push({ pList: outlineOf(object), hinderType: HinderType.TABEL_SP, crossRange: Number(object.props.crossRange) || 0 })
}

function doDoor(map: SceneProxy, object: MapObject): void {
  const { x: xpos, y: ypos, width, height, props } = object
  const tiledList = outlineOf(object, (exact) => exact)
  const shaderInfo = addOccluder(map, object, tiledList)
  const id = `${EcsDefine.DOOR}${props.doorId ?? object.id}`
  map.doorList.push({ id, type: ITEMTYPE.Door, skinId: wholeNumber(props.skinId), xpos, ypos, width, height, tiledList, shaderInfo })
}

/** The integer that the value begins with, else 0. */
function wholeNumber(value: unknown): number {
  return Number.parseInt(String(value), 10) || 0
}
