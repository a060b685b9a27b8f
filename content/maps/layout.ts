/** The words in which a map is laid out. Everything is measured in tiles, from the top left. */
import type { MapValue } from '#platform/engine/assets/TiledMapAsset'

/** Pixels of a tile, and between two points of the distance grid. */
export const TILE = 40

export type Point = [x: number, y: number]
export type Area = [x: number, y: number, w: number, h: number]

export interface Thing {
  at: Area
  name?: string
  /** The largest octagon in its area, instead of all of it. */
  round?: boolean
  props?: Record<string, MapValue>
}

export type Group =
  'mapArea' | 'area' | 'born' | 'lightBarrier' | 'wall' | 'table' | 'table_sp' | 'grass' | 'waters' | 'room' | 'soundArea' | 'openDoor' | 'roofArea' | 'door'

export interface Layout {
  /** The map's folder in the bundle. */
  dir: string
  size: Point
  groups: Record<Group, Thing[]>
}

/** Pixels, clockwise. */
export function outlineOf({ at, round }: Thing): Point[] {
  const [x, y, w, h] = at.map((tiles) => tiles * TILE)
  const across = round ? [0.3, 0.7, 1, 1, 0.7, 0.3, 0, 0] : [0, 1, 1, 0]
  const down = round ? [0, 0, 0.3, 0.7, 1, 1, 0.7, 0.3] : [0, 0, 1, 1]
  return across.map((share, i) => [Math.round(x + share * w), Math.round(y + down[i] * h)])
}

/** The names of "born" places: where heroes start, and where coffers and boxes may stand. */
export const PLACES = ['human', 'ghost', 'coffer', 'box'] as const

/** Pixels. */
export function placesOf({ groups }: Layout, name: (typeof PLACES)[number]): Point[] {
  return groups.born.filter((thing) => thing.name === name).map(({ at: [x, y] }) => [x * TILE, y * TILE])
}
