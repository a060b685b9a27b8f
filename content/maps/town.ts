/** A square with a well, a house in each corner, a pond, and tall grass to hide in. */
import type { Area, Layout, Thing } from './layout'

const SIDE = 48
const WALL = 0.5
const DOOR_WIDTH = 3
/** Row of the effect table. */
const DOOR_EFFECT = 1
const BOARDS = 1

export interface House {
  /** Of its room, its door and its roof. */
  id: number
  name: string
  at: Area
  doorSide: 'top' | 'bottom'
}

export const houses: House[] = [
  { id: 1, name: '灯笼铺', at: [4, 4, 10, 9], doorSide: 'bottom' },
  { id: 2, name: '药堂', at: [33, 4, 11, 9], doorSide: 'bottom' },
  { id: 3, name: '客栈', at: [4, 34, 12, 10], doorSide: 'top' },
  { id: 4, name: '祠堂', at: [34, 35, 10, 9], doorSide: 'top' },
]

export const streets: Area[] = [
  [1, 22, 46, 4],
  [22, 1, 4, 46],
  [18, 18, 12, 12],
  ...houses.map((house): Area => {
    const [x, y] = doorOf(house)
    return house.doorSide === 'top' ? [x, 26, DOOR_WIDTH, y - 26] : [x, y + WALL, DOOR_WIDTH, 22 - y - WALL]
  }),
]

function doorOf({ at: [x, y, w, h], doorSide }: House): Area {
  return [x + Math.floor((w - DOOR_WIDTH) / 2), doorSide === 'top' ? y : y + h - WALL, DOOR_WIDTH, WALL]
}

/** The four sides; the one in which the door stands comes in two pieces. */
function wallsAround([x, y, w, h]: Area, thickness: number, door?: Area): Thing[] {
  const across = (top: number): Area[] => {
    if (door?.[1] !== top) return [[x, top, w, thickness]]
    const after = door[0] + door[2]
    return [
      [x, top, door[0] - x, thickness],
      [after, top, x + w - after, thickness],
    ]
  }
  const down = (left: number): Area => [left, y + thickness, thickness, h - 2 * thickness]
  return [...across(y), down(x), down(x + w - thickness), ...across(y + h - thickness)].map((at) => ({ at }))
}

function passageOf(house: House): Area {
  const [x, y, w] = doorOf(house)
  return [x, Math.floor(y) - 1, w, 3]
}

const whole: Area = [0, 0, SIDE, SIDE]
const all = (more: Partial<Thing>, ...areas: Area[]): Thing[] => areas.map((at) => ({ at, ...more }))

export const town: Layout = {
  dir: 'town',
  size: [SIDE, SIDE],
  groups: {
    mapArea: all({ name: 'base', props: { mapOffsetX: 0, mapOffsetY: 0 } }, whole),
    area: all({ props: { area: '1' } }, whole),
    born: [...all({ name: 'human' }, [9, 23, 2, 2], [37, 23, 2, 2], [23, 8, 2, 2], [23, 38, 2, 2], [19, 27, 2, 2]), { at: [2, 23, 2, 2], name: 'ghost' }],
    lightBarrier: all({ name: 'tree', round: true }, [17, 4, 3, 3], [28, 9, 3, 3], [2, 28, 3, 3], [42, 16, 3, 3], [28, 41, 3, 3]),
    wall: [
      ...wallsAround(whole, 1),
      ...houses.flatMap((house) => wallsAround(house.at, WALL, doorOf(house))),
      { at: [22.5, 22.5, 3, 3], name: 'well', round: true },
    ],
    table: all({}, [6, 6, 3, 1.5], [39, 6, 3, 1.5], [6, 40, 3, 1.5], [11, 40, 3, 1.5], [37.5, 41, 3, 1.5], [26.5, 18.5, 3, 1.5]),
    table_sp: all({ props: { crossRange: 60 } }, [12, 20, 5, 0.5], [30.5, 27, 5, 0.5]),
    grass: all({ props: { grassType: 1, goGrassSound: 1, goGrassSoundRate: 50 } }, [2, 16, 4, 4], [30, 15, 5, 3], [17, 36, 4, 5], [42, 28, 4, 4]),
    waters: all({ props: { watersType: 1 } }, [27, 32, 6, 6]),
    room: houses.map(({ id, at }) => ({ at, props: { roomID: id } })),
    soundArea: houses.map(({ at }) => ({ at, props: { soundType: BOARDS } })),
    openDoor: houses.map((house) => ({ at: passageOf(house), props: { doorId: house.id } })),
    roofArea: houses.map(({ id, at }) => ({ at, props: { roofId: id } })),
    door: houses.map((house) => ({ at: doorOf(house), props: { doorId: house.id, skinId: DOOR_EFFECT } })),
  },
}
