/** Four streets cut the town into nine quarters: a square with a well in the middle, six open houses around it, a pond, tall grass to hide in. */
import type { Area, Layout, Point, Thing } from './layout'

const SIDE = 72
const WALL = 0.5
const DOOR_WIDTH = 3
/** Rows of the effect table. */
const DOOR_ACROSS = 1
const DOOR_LENGTHWISE = 3
const BOARDS = 1

type Side = 'top' | 'bottom' | 'left' | 'right'

export interface House {
  /** The id of the house's room and roof. */
  id: number
  name: string
  at: Area
  /** Every house has two doors, so that none is a trap. */
  doors: [Side, Side]
}

export const houses: House[] = [
  { id: 1, name: '灯笼铺', at: [5, 6, 12, 10], doors: ['bottom', 'right'] },
  { id: 2, name: '药堂', at: [55, 6, 12, 10], doors: ['bottom', 'left'] },
  { id: 3, name: '客栈', at: [4, 55, 14, 11], doors: ['top', 'right'] },
  { id: 4, name: '祠堂', at: [29, 5, 14, 11], doors: ['bottom', 'left'] },
  { id: 5, name: '义庄', at: [56, 30, 11, 11], doors: ['left', 'bottom'] },
  { id: 6, name: '磨坊', at: [56, 56, 11, 10], doors: ['top', 'left'] },
]

export const square: Area = [26, 26, 20, 20]
export const streets: Area[] = [22, 46].flatMap((at): Area[] => [
  [1, at, SIDE - 2, 4],
  [at, 1, 4, SIDE - 2],
])
/** The dry strip between the halves of the pond. */
export const bridge: Area = [35, 56, 2, 10]

const isAcross = (side: Side) => side === 'top' || side === 'bottom'

/** Each wall runs through to both corners. Whoever walks at a wall slides to its nearer end, and at a seam beside the corner he would turn back. */
function wallOf([x, y, w, h]: Area, side: Side, thickness: number): Area {
  if (isAcross(side)) return [x, side === 'top' ? y : y + h - thickness, w, thickness]
  return [side === 'left' ? x : x + w - thickness, y, thickness, h]
}

function doorOf(house: Area, side: Side): Area {
  const [x, y] = wallOf(house, side, WALL)
  const inset = (length: number) => Math.floor((length - DOOR_WIDTH) / 2)
  return isAcross(side) ? [x + inset(house[2]), y, DOOR_WIDTH, WALL] : [x, house[1] + inset(house[3]), WALL, DOOR_WIDTH]
}

/** The four sides; one with a door comes in two pieces. Those across come last, because they are drawn over the corners. */
function wallsAround(area: Area, thickness: number, doors: Side[] = []): Area[] {
  return (['left', 'right', 'top', 'bottom'] as const).flatMap((side): Area[] => {
    const [x, y, w, h] = wallOf(area, side, thickness)
    if (!doors.includes(side)) return [[x, y, w, h]]
    const [doorX, doorY] = doorOf(area, side)
    const [afterX, afterY] = [doorX + DOOR_WIDTH, doorY + DOOR_WIDTH]
    const before: Area = isAcross(side) ? [x, y, doorX - x, h] : [x, y, w, doorY - y]
    return [before, isAcross(side) ? [afterX, y, x + w - afterX, h] : [x, afterY, w, y + h - afterY]]
  })
}

export const doors = houses.flatMap(({ id, at, doors: sides }) => sides.map((side, i) => ({ doorId: 10 * id + i + 1, side, at: doorOf(at, side) })))

/** The tiles of the door and one more on either side. */
function passageOf([x, y]: Area, side: Side): Area {
  return isAcross(side) ? [x, Math.floor(y) - 1, DOOR_WIDTH, 3] : [Math.floor(x) - 1, y, 3, DOOR_WIDTH]
}

const whole: Area = [0, 0, SIDE, SIDE]
const all = (more: Partial<Thing>, ...areas: Area[]): Thing[] => areas.map((at) => ({ at, ...more }))
const places = (name: string, ...points: Point[]): Thing[] => points.map(([x, y]) => ({ name, at: [x, y, 0, 0] }))

const born = [
  ...places('human', [4, 24], [68, 24], [4, 48], [68, 48], [36, 69], [36, 2.5]),
  ...places('ghost', [36, 32]),
  ...places('coffer', [11, 11], [61, 11], [11, 61], [36, 12], [61, 37], [61, 61], [10, 37], [42, 35], [24, 68], [48, 4]),
  // One line for each quarter of the town, from the north-west.
  ...places('box', [13, 8], [7, 14], [9, 2.5], [18.5, 14]),
  ...places('box', [41, 8], [31, 14], [29, 2.5], [44.5, 12]),
  ...places('box', [59, 8], [65, 11], [63, 2.5], [53.5, 14]),
  ...places('box', [2.5, 35.5], [14, 32.5], [11.5, 42], [18, 37.5]),
  ...places('box', [34.5, 29], [26.5, 31], [37.5, 43], [45.5, 41]),
  ...places('box', [60, 32], [65, 39], [69.5, 30], [56, 42.5]),
  ...places('box', [6, 58], [15, 57], [2.5, 52.5], [12, 69.5]),
  ...places('box', [30, 54], [43, 54], [30, 69.5], [42, 69.5]),
  ...places('box', [58, 58], [65, 61.5], [69.5, 53], [62, 69.5]),
]

const wall = [
  ...all({ name: 'border' }, ...wallsAround(whole, 1)),
  ...all({ name: 'wall' }, ...houses.flatMap((house) => wallsAround(house.at, WALL, house.doors))),
  ...all({ name: 'wall' }, [12, 30, WALL, 5], [52.5, 33, WALL, 6], [8, 19, 7, WALL], [58, 19, 7, WALL], [28, 52, 5, WALL], [39, 52, 5, WALL]),
  ...all({ name: 'house' }, [3, 28, 7, 6], [13, 39, 7, 5], [28, 28, 5, 4], [39, 40, 5, 4]),
  ...all({ name: 'well', round: true }, [34.5, 34.5, 3, 3]),
]

const trees = all({ name: 'tree', round: true }, [18, 17, 3, 3], [51, 17, 3, 3], [51, 27, 3, 3], [18, 51, 3, 3], [51, 51, 3, 3])

const table = [
  ...all({ name: 'stall' }, [14, 28, 3, 1.5], [17, 33, 3, 1.5], [4, 37, 3, 1.5]),
  // One line for each house.
  ...all({ name: 'table' }, [5.5, 6.5, 3, 1.5], [14, 14, 2.5, 1.5]),
  ...all({ name: 'table' }, [63.5, 6.5, 3, 1.5], [64, 14, 2.5, 1.5]),
  ...all({ name: 'table' }, [4.5, 64, 3, 1.5], [14.5, 64, 3, 1.5]),
  ...all({ name: 'table' }, [29.5, 5.5, 3, 1.5], [39.5, 14, 3, 1.5]),
  ...all({ name: 'table' }, [56.5, 30.5, 1.5, 1.5], [56.5, 39, 1.5, 1.5]),
  ...all({ name: 'table' }, [56.5, 64, 2.5, 1.5], [63.5, 64, 3, 1.5]),
  // Whoever stood in a tree would see nothing but its crown.
  ...trees,
]

/** Scripts tell patches apart by their type, so each has its own. */
const grass = all(
  {},
  [2, 17, 4, 4],
  [17, 2, 4, 4],
  [66, 17, 4, 4],
  [3, 41, 5, 4],
  [63, 43, 6, 3],
  [18, 67, 4, 4],
  [51, 66, 4, 4],
  [39, 28, 5, 3],
  [28, 41, 5, 3],
).map(({ at }, i): Thing => ({ at, props: { grassType: i + 1, goGrassSound: 1, goGrassSoundRate: 50 } }))

export const town: Layout = {
  dir: 'town',
  size: [SIDE, SIDE],
  groups: {
    mapArea: all({ name: 'base', props: { mapOffsetX: 0, mapOffsetY: 0 } }, whole),
    area: all({ props: { area: '1' } }, whole),
    born,
    lightBarrier: trees,
    wall,
    table,
    // Humans slip through these fences; the ghost is too wide.
    table_sp: all({ props: { crossRange: 12 } }, [27, 19, 5, 0.5], [40, 19, 5, 0.5]),
    grass,
    waters: [...all({ props: { watersType: 1 } }, [28, 56, 7, 10]), ...all({ props: { watersType: 2 } }, [37, 56, 7, 10])],
    room: houses.map(({ id, at }) => ({ at, props: { roomID: id } })),
    soundArea: houses.map(({ at }) => ({ at, props: { soundType: BOARDS } })),
    openDoor: doors.map(({ doorId, side, at }) => ({ at: passageOf(at, side), props: { doorId } })),
    roofArea: houses.map(({ id, at }) => ({ at, props: { roofId: id } })),
    door: doors.map(({ doorId, side, at }) => ({ at, props: { doorId, skinId: isAcross(side) ? DOOR_ACROSS : DOOR_LENGTHWISE } })),
  },
}

function withAirWalls(...areas: Area[]): Layout {
  return { ...town, groups: { ...town.groups, table: [...table, ...all({ props: { tableType: 'airWall' } }, ...areas)] } }
}

/** The humans' tutorial stays in the north-west quarter and on the square. */
export const humanLesson = withAirWalls(
  [26, 1, WALL, 21],
  [26, 21.5, 24.5, WALL],
  [50, 21.5, WALL, 29],
  [21.5, 50, 29, WALL],
  [21.5, 26, WALL, 24.5],
  [1, 26, 21, WALL],
)
/** The ghost's stays on the square and in the southern quarters. */
export const ghostLesson = withAirWalls([21.5, 21.5, 29, WALL], [21.5, 21.5, WALL, 24.5], [50, 21.5, WALL, 24.5], [1, 45.5, 21, WALL], [50, 45.5, 21, WALL])
