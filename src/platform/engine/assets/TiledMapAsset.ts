import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Size, Vec2 } from '#platform/util/geometry'

export type MapValue = string | number | boolean

/** Pixels from the map's top left corner, y down. */
export interface MapObject {
  id: number
  name: string
  x: number
  y: number
  width: number
  height: number
  rotation: number
  /** Only for polygons: offsets from `x`, `y`. */
  points?: Vec2[]
  /** The record has no prototype, so that a missing property can be told from 0 and "". */
  props: Record<string, MapValue>
}

export interface MapObjectGroup {
  name: string
  objects: MapObject[]
}

export interface TiledObject extends Partial<Omit<MapObject, 'points' | 'props'>> {
  polygon?: Vec2[]
  properties?: { name: string; type: string; value: MapValue }[]
}

/** The JSON export of the map editor, as far as it is read. */
export interface TiledFile {
  width: number
  height: number
  tilewidth: number
  tileheight: number
  layers: { type: string; name?: string; objects?: TiledObject[] }[]
}

/** What stands where on a map. Data only: maps are drawn from the pictures of their UI packages. */
export class TiledMapAsset extends Asset {
  private readonly tileSize: Size
  private readonly mapSize: Size
  private groups: MapObjectGroup[]

  constructor({ width, height, tilewidth, tileheight, layers }: TiledFile) {
    super()
    if (![width, height, tilewidth, tileheight].every((size) => size > 0)) throw new Error('the map has no size')
    this.tileSize = { width: tilewidth, height: tileheight }
    this.mapSize = { width, height }
    this.groups = layers.filter(({ type }) => type === 'objectgroup').map(({ name = '', objects = [] }) => ({ name, objects: objects.map(readObject) }))
  }

  /** Pixels. */
  getTileSize(): Size {
    return this.tileSize
  }

  /** Tiles. */
  getMapSize(): Size {
    return this.mapSize
  }

  /** Groups and objects in the order of the file. */
  getObjectGroups(): MapObjectGroup[] {
    return this.groups
  }

  protected override engFree(): void {
    this.groups = []
  }
}

function readObject({ id = 0, name = '', x = 0, y = 0, width = 0, height = 0, rotation = 0, polygon, properties = [] }: TiledObject): MapObject {
  const props: MapObject['props'] = Object.create(null)
  for (const property of properties) props[property.name] = property.value
  return { id, name, x, y, width, height, rotation, props, ...(polygon && { points: polygon }) }
}

registerLoader('tiled', { type: TiledMapAsset, load: async (source) => new TiledMapAsset(await source.json()) })
