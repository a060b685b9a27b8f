/*
 * Lays out the things that stand on the battle maps. Places are written in tiles; `at` turns each
 * into a row with its own id and a position in scene units, and small helpers supply the scripts
 * and the `misc` data that go with a kind. The export then stamps groups of rows with their map,
 * which lets two maps share the same town layout under different ids. Ids are handed out by hand
 * in blocks, so a new place must not run into the next block.
 */
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { TableRow } from '#tables/tableColumns'
import { ProgressBar, script } from '../battle/kit'
import { withScriptLinks } from '../battle/scriptLinks'
import { Sound } from '../battle/sounds'
import { sample } from '../sample'

type Element = Partial<TableRow<'sceneElement'>>
type Tile = [x: number, y: number]

const PLAIN = EntityType.ELEMENT
/** `mapId` of things on every map, and of those that only some battles have. */
const [EVERY_MAP, TOWN, NIGHT_HUNT, LANTERN_FAIR] = [0, 1, 4, 8]
/**
 * Scene units in one tile. Places may be fractions: 7.5 tiles are 300 units.
 */
const TILE = 40

/**
 * Gives an object with x and y, as script parameters and paths use it, whereas `pos` in `at` is a
 * pair.
 */
const point = ([x, y]: Tile) => ({ x: x * TILE, y: y * TILE })
const path = (...tiles: Tile[]) => tiles.map(point)

/** One row for each place, from the id `first` on. */
function at(first: number, type: number, effectId: number, places: Tile[], more: Element = {}): Element[] {
  // Ids count up from `first`: the eight lamps take 1 to 8, and the tile [26, 26] becomes [1040,
  // 1040]. `more` is spread last, so it can replace a field set here, and its nested objects are
  // shared by the rows of one call.
  return places.map(([x, y], i) => ({ id: first + i, type, effectId, pos: [x * TILE, y * TILE], ...more }))
}

/**
 * Returns the whole `clientScripts` list, so spreading two of these would keep only the second.
 * Rows with two scripts write the list out instead.
 */
const run = (name: string, param?: object) => ({ clientScripts: [script(name, param)] })
/**
 * Fills `misc` as a whole. Another spread that also sets `misc` would discard the handle type.
 */
const handled = (handleType: number, sounds = {}) => ({ triggerDistance: 90, misc: { handleType, ...sounds } })

const fish = (waterType: number) => run('sceneElement_3001', { waterType, distance: 120, speed: 40, runSpeed: 150 })
/**
 * Here `misc` is a list of paths, each a list of points, and not an object as in `handled`.
 */
const rat = (...paths: object[]) => ({
  ...run('sceneElement_1002', { distance: 160, soundId: Sound.rat, time: 3, sleepTime: [1, 2], sleepRandom: [60, 240] }),
  misc: paths,
})
const pond = { misc: { waterSound: 1 } }

// biome-ignore format: a line for each kind
const scenery = [
  ...at(1, EntitySubType.Lamp, 2, [[26, 26], [46, 26], [26, 46], [46, 46], [36, 22], [22, 36], [50, 36], [36, 50]], run('sceneElement_2001')),
  ...at(11, EntitySubType.Water, 411, [[31, 61]], { ...pond, ...run('sceneElement_2005', { musicId: Sound.pond }) }),
  ...at(12, EntitySubType.Water, 411, [[41, 61]], pond),
  ...at(13, PLAIN, 413, [[30, 58], [33, 63]], fish(1)),
  ...at(15, PLAIN, 413, [[39, 59], [42, 64]], fish(2)),
  ...at(21, PLAIN, 421, [[16, 36]], rat(path([20, 36], [21, 30]), path([12, 37], [11, 44]))),
  ...at(22, PLAIN, 421, [[58, 44]], rat(path([61, 45], [65, 44]), path([53, 44], [52, 40]))),
  ...at(23, PLAIN, 423, [[27, 58], [45, 63], [40, 55]], run('sceneElement_1003', { distance: 110, soundId: Sound.frog })),
  ...at(31, PLAIN, 431, [[36, 61]], {
    clientScripts: [script('sceneElement_0001', { grassVisible: 1 }), script('sceneElement_2006', { radius: 60, soundDistance: 600, soundId: Sound.bridge })],
  }),
  ...at(32, PLAIN, 432, [[11, 17]], run('sceneElement_3005', { timeList: [{ time: 0, aniName: 'idle' }, { time: 120_000, aniName: 'play' }] })),
]

// biome-ignore format: a line for each kind
const escapeDoors = (first: number) => at(first, EntitySubType.EscapeDoor, 446, [[24, 2], [48, 70]], {
  ...handled(ProgressBar.escape),
  ...run('sceneElement_3004', { effect: [4461, 4462, 4463, 4464], soundDistance: 600, soundId: Sound.escape }),
})

/** Seven rows, from the id `first` on. */
// biome-ignore format: a line for each kind
const inTown = (first: number) => [
  ...at(first, EntitySubType.ElectricGenerator, 441, [[64, 58]], handled(ProgressBar.generator, { startSound: Sound.crank, overSound: Sound.switch })),
  ...at(first + 1, EntitySubType.GongStation, 442, [[36, 7.5], [30, 36]], { triggerDistance: 90, collider: [80, 50], serverMisc: { bless: 305, curse: 306 } }),
  ...at(first + 3, EntitySubType.LaZu, 444, [[62, 32]], { ...handled(ProgressBar.candle), ...run('sceneElement_2003', { effect_list: [4441, 4442] }) }),
  ...at(first + 4, EntitySubType.GuanCai, 445, [[65.5, 33]], {
    ...handled(ProgressBar.coffin, { startSound: Sound.bridge }),
    collider: [60, 120],
    serverMisc: { candleId: first + 3 },
    clientScripts: [script('sceneElement_2004', { effect_id: 4451 }), script('sceneElement_3002', { distance: 260, nearDistance: 80 })],
  }),
  ...escapeDoors(first + 5),
]

/** A signpost that is shown while the learner is near one of the walls that keep him in. */
function guideWalls(id: number, mapId: number, post: Tile, ...corners: Tile[]): Element[] {
  // Joins each corner to the one before it, and doesn't close the outline. The seven corners of
  // row 71 give six lines, the first from (1040, 40) to (1040, 880).
  const lineList = corners.slice(1).map((corner, i) => ({ pointA: point(corners[i]), pointB: point(corner) }))
  return at(id, PLAIN, 471, [post], { mapId, ...run('sceneElement_2002', { lineList, distance: 120 }) })
}

/**
 * Sets `mapId` after the row's own fields, so it wins. `guideWalls` sets its map itself and needs
 * no such step.
 */
const on = (mapId: number, rows: Element[]) => rows.map((row) => ({ ...row, mapId }))

/**
 * The blocks in use are 1 to 32 for scenery, 41 to 47 and 51 to 57 for the two towns, 61 and 62
 * for the lone doors, and 71 and 72 for the walls. The coffin's `candleId` follows its block: 44
 * in the first town, 54 in the second.
 */
export default sample(
  'sceneElement',
  [
    ...on(EVERY_MAP, scenery),
    ...on(TOWN, inTown(41)),
    ...on(LANTERN_FAIR, inTown(51)),
    ...on(NIGHT_HUNT, escapeDoors(61)),
    ...guideWalls(71, 2, [26, 22], [26, 1], [26, 22], [50, 22], [50, 50], [22, 50], [22, 26], [1, 26]),
    ...guideWalls(72, 3, [36, 23], [1, 46], [22, 46], [22, 22], [50, 22], [50, 46], [71, 46]),
  ],
  withScriptLinks({
    map: (row) => [row.mapId],
    effect: (row) => [row.effectId],
    status: (row) => [row.serverMisc?.bless, row.serverMisc?.curse],
    // Only some rows have these sounds; for the others both entries are undefined, also where
    // `misc` is a list.
    music: (row) => [row.misc?.startSound, row.misc?.overSound],
  }),
)
