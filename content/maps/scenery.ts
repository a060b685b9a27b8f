/** Which picture lies where in the town. All of it follows from the layout, so what is seen agrees with what stops feet and sight. */
import { SIDE as CLUTTER, clutter, FOOT } from '#content/skeletons/clutter'
import type { PictureAsset } from '#content/ui/kit/pictures'
import { dice, moved, thing } from './art/brushes'
import * as buildings from './art/buildings'
import * as ground from './art/ground'
import * as plants from './art/plants'
import type { Area, Point, Thing } from './layout'
import { TILE } from './layout'
import { bridge, doors, houses, streets, town } from './town'

export type Laid = [picture: PictureAsset, area: Area]

const { groups, size } = town
const [SIDE] = size
const roll = dice(5)

const areasOf = (things: Thing[], name?: string) => things.filter((one) => !name || one.name === name).map(({ at }) => at)
/** Lays pictures onto areas; several pictures take turns. */
const lay = (pictures: PictureAsset | PictureAsset[], areas: Area[]) => areas.map((area, i): Laid => [[pictures].flat()[i % [pictures].flat().length], area])
const grown = ([x, y, w, h]: Area, across: number, down = across): Area => [x - across, y - down, w + 2 * across, h + 2 * down]
const middleOf = ([x, y, w, h]: Area): Point => [x + w / 2, y + h / 2]
const isAcross = ([, , w, h]: Area) => w > h
const holds = ([x, y, w, h]: Area, [px, py]: Point) => px >= x && px <= x + w && py >= y && py <= y + h

/** Puts pictures in their own size around the points. */
function put(pictures: PictureAsset[], points: Point[]): Laid[] {
  return points.map(([x, y], i) => {
    const picture = pictures[i % pictures.length]
    return [picture, grown([x, y, 0, 0], picture.w / TILE / 2, picture.h / TILE / 2)]
  })
}

const walls = areasOf(groups.wall, 'wall')
const closedHouses = areasOf(groups.wall, 'house')
const wells = areasOf(groups.wall, 'well')
const ponds = areasOf(groups.waters)
const meadows = areasOf(groups.grass)
const trees = areasOf(groups.lightBarrier)
/** Trees stop feet like tables, but cast shadows of their own. */
const furniture = areasOf(groups.table.filter(({ name }) => name !== 'tree'))
const rooms = areasOf(groups.room)

// --- the ground

/** Wide enough for the opening pass, which shows the town's whole height on the widest screens. */
const WOODS = 112
const woods: Area[] = [
  [-WOODS, -16, WOODS, SIDE + 32],
  [SIDE, -16, WOODS, SIDE + 32],
  [0, -16, SIDE, 16],
  [0, SIDE, SIDE, 16],
]

/** The streets and the square in pieces that don't overlap, and meet where rows of slabs do. */
const paved: Area[] = [
  ...streets.filter(isAcross),
  [22, 26, 28, 20],
  ...[22, 46].flatMap((x): Area[] => [
    [x, 2, 4, 20],
    [x, 1, 4, 1],
    [x, 50, 4, 21],
  ]),
]

const KERB = 0.25
const kerbs = streets.flatMap(([x, y, w, h]) =>
  w > h
    ? lay(ground.kerbAcross, [
        [x, y - KERB, w, KERB],
        [x, y + h, w, KERB],
      ])
    : lay(ground.kerbDown, [
        [x - KERB, y, KERB, h],
        [x + w, y, KERB, h],
      ]),
)

const OUTWARDS = { top: [0, -1], bottom: [0, 1], left: [-1, 0], right: [1, 0] }

/** Stepping stones from each door towards the street, until something is in the way. */
const steppingStones = doors.flatMap(({ side, at }) => {
  const [x, y] = middleOf(at)
  const [dx, dy] = OUTWARDS[side]
  const way = [1.8, 3, 4.2, 5.4].map((far, i): Point => [x + dx * far + dy * (i % 2 ? 0.25 : -0.25), y + dy * far + dx * (i % 2 ? 0.25 : -0.25)])
  const blocked = way.findIndex((point) => [...paved, ...walls].some((area) => holds(grown(area, 0.8), point)))
  return blocked < 0 ? way : way.slice(0, blocked)
})

const taken = [
  ...steppingStones.map(([x, y]): Area => [x, y, 0, 0]),
  ...paved,
  ...rooms,
  ...ponds,
  bridge,
  ...meadows,
  ...areasOf(groups.wall),
  ...furniture,
  ...areasOf(groups.table_sp),
]
const flowerPlaces = Array.from({ length: 220 }, (): Point => [roll(SIDE * 4) / 4, roll(SIDE * 4) / 4]).filter(
  (point) => !taken.some((area) => holds(grown(area, 0.9), point)),
)

const inPonds = (...places: Point[]) =>
  ponds.flatMap(([x, y, w], i) => places.map(([across, down]): Point => [x + (i ? w - across : across), y + down + i * 0.6]))

/** The area of a thing's shadow. Light comes from the upper left. */
const shadeOf = ([x, y, w, h]: Area): Area => grown([x + 0.1, y + 0.2, w, h], 0.4)

/** One tuft for each tile, so that each can sway by itself; every other row is moved aside a little. */
function tuftsIn([x, y, w, h]: Area): Area[] {
  return Array.from({ length: w * h }, (_, i) => {
    const row = Math.floor(i / w)
    return [x + (i % w) - 0.25 + 0.3 * (row % 2), y + row - 0.6 + roll(4) / 20, 1.2, 1.5]
  })
}

/** Every second tuft again, in front of the figures: whoever hides in the grass is seen between the blades. */
const coveringTufts = (meadow: Area) => tuftsIn(meadow).filter((_, i) => (i + Math.floor(i / meadow[2])) % 2 === 0)

// --- what stands on it

const capped = (caps: typeof buildings.wall, areas: Area[]) => areas.map((area): Laid => [isAcross(area) ? caps.across : caps.down, area])

function endsOf([x, y, w, h]: Area): Point[] {
  const half = Math.min(w, h) / 2
  return [
    [x + half, y + half],
    [x + w - half, y + h - half],
  ]
}

/** A wall that ends on another one needs no post. */
const posts = walls.flatMap((area) => endsOf(area).filter((end) => isAcross(area) || !walls.some((other) => isAcross(other) && holds(grown(other, 0.3), end))))

const doorLanterns = doors.flatMap(({ side, at }) => {
  const [dx, dy] = OUTWARDS[side]
  return endsOf(isAcross(at) ? grown(at, 1.1, 0) : grown(at, 0, 1.1)).map(([x, y]): Point => [x + dx * 0.35, y + dy * 0.35])
})

/** What hiders turn into, so that one more of them doesn't catch the eye. They stop nobody, so they stand aside, with their feet at these places. */
// biome-ignore format: a line for each kind
const CLUTTER_PLACES: Record<keyof typeof clutter, Point[]> = {
  crate: [[7.6, 9.4], [6.5, 9.8], [4, 15.5], [56.6, 14.8], [68, 7.6], [33.8, 31.6], [38, 43.8], [18, 29.4], [11, 30], [5.6, 62.6], [16.4, 57], [65.4, 57.9], [55, 40.6], [27.8, 6.6], [68, 65.4]],
  jar: [[15.5, 8], [56.6, 8.2], [57.7, 7.9], [41.4, 6.9], [30.6, 12.9], [27.2, 29], [44.8, 43.6], [8, 38.4], [20.8, 34.2], [62.9, 31.9], [13.2, 65], [55, 57.6], [65.5, 63.5], [19, 56.4]],
  bush: [[2.4, 3], [14, 4.8], [32, 4], [44, 5.6], [52.4, 4], [69.4, 3], [33, 17.6], [2.4, 27.6], [20.8, 44.6], [69.4, 38], [14, 53.6], [2.4, 69.8], [27.2, 66.6], [44.8, 56], [69.4, 69.8], [57, 53]],
}
const standingAbout = Object.entries(CLUTTER_PLACES).flatMap(([name, places]) => {
  const picture = thing(name, CLUTTER, CLUTTER, moved(CLUTTER / 2, CLUTTER - FOOT, clutter[name as keyof typeof clutter]))
  return put(
    [picture],
    places.map(([x, y]) => [x, y - (CLUTTER / 2 - FOOT) / TILE]),
  )
})

/** By the names of the map's layers, which decide where a battle shows them. */
// biome-ignore format: a line for each kind of thing
export const scenery: Record<string, Laid[]> = {
  base_zero: [...lay(plants.woods, woods), ...lay(ground.earth, [[0, 0, SIDE, SIDE]])],
  back: [
    ...kerbs,
    ...lay(ground.paving, paved),
    ...put([ground.rosette], wells.map(middleOf)),
    ...put([ground.steppingStone], steppingStones),
    ...put(plants.flowers, flowerPlaces),
    ...put(plants.litter, trees.map(middleOf)),
    ...lay(ground.step, doors.map(({ at }) => (isAcross(at) ? grown(at, 0.1, 0.7) : grown(at, 0.7, 0.1)))),
    ...lay(ground.boards, rooms.map((room) => grown(room, -0.5))),
    ...put(ground.rugs, houses.map(({ at }) => middleOf(at))),
    ...lay(ground.pond, ponds),
    ...lay(ground.ripples, ponds.map((pond) => grown(pond, -0.4, -0.5))),
    ...put([ground.lilies], inPonds([1.6, 1.6], [5, 5], [2, 7.8])),
    ...put([ground.floatingLantern], inPonds([4.6, 2.2], [1.5, 4.6], [4.8, 8])),
    ...lay(ground.bridge, [grown(bridge, 0.3, 0)]),
    ...lay(plants.grassBed, meadows.map((meadow) => grown(meadow, 0.3))),
    ...lay(plants.stubble, meadows),
    ...lay(ground.shade, [...walls, ...closedHouses, ...furniture].map(shadeOf)),
  ],
  grass: lay(plants.tufts, meadows.flatMap(tuftsIn)),
  wall: [
    ...lay(buildings.table, areasOf(groups.table, 'table')),
    ...put([buildings.teaSet], areasOf(groups.table, 'table').filter(isAcross).map(middleOf)),
    ...lay(buildings.stalls, areasOf(groups.table, 'stall')),
    ...lay(buildings.fence, areasOf(groups.table_sp).map(([x, y, w]): Area => [x, y - 0.3, w, 0.8])),
    ...capped(buildings.townWall, areasOf(groups.wall, 'border')),
    ...capped(buildings.wall, walls),
    ...put([buildings.post], posts),
    ...standingAbout,
    ...put([buildings.doorLantern], doorLanterns),
    ...closedHouses.map((area): Laid => [buildings.closedHouse(area[2] * TILE, area[3] * TILE), area]),
    ...put([buildings.well], wells.map(middleOf)),
    // Below the figures, or whoever stands before a tree couldn't be seen.
    ...put(plants.crowns, trees.map(middleOf)),
  ],
  front_grass_hiding: lay(plants.tufts, meadows.flatMap(coveringTufts)),
}
