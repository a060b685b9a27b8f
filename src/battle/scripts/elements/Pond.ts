import type { SceneProxy } from '#battle/model/SceneProxy'
import { searchRoad } from '#battle/scripts/elements/searchRoad'
import type { Vec2 } from '#platform/util/geometry'

type WaterMap = Pick<SceneProxy, 'tilewidth' | 'tileheight' | 'isInWaters' | 'waterInfoDic'>

// biome-ignore format: one line
const DIAGONALS = [[-2, -2], [2, -2], [-2, 2], [2, 2]]

/** The tiles of water for a fish. It can swim through water of any type, but its goals are tiles of its own type. Places are in scene units. */
export class Pond {
  constructor(
    private readonly map: WaterMap,
    private readonly waterType: number,
  ) {}

  isWater(x: number, y: number): boolean {
    return this.map.isInWaters(x, y) !== 0
  }

  cornerOf(tile: Vec2): Vec2 {
    return { x: tile.x * this.map.tilewidth, y: tile.y * this.map.tileheight }
  }

  /** A place up to half a tile from the tile's corner, if the way there is water; else the corner. */
  spotNear(tile: Vec2, from: Vec2): Vec2 {
    const corner = this.cornerOf(tile)
    const offset = (size: number) => Math.floor((Math.random() - 0.5) * size)
    const spot = { x: corner.x + offset(this.map.tilewidth), y: corner.y + offset(this.map.tileheight) }
    return this.wayInWater(from, spot) ? spot : corner
  }

  /** Whether the straight way is water. Tests every unit of x, so it returns false for a vertical way. */
  wayInWater(from: Vec2, to: Vec2): boolean {
    if (from.x === to.x) return false
    const slope = (to.y - from.y) / (to.x - from.x)
    for (let x = Math.min(from.x, to.x); x <= Math.max(from.x, to.x); x++) if (!this.isWater(x, Math.round(from.y + slope * (x - from.x)))) return false
    return true
  }

  /** The pond's tiles that lie `radius` away from the nearest tile and can be reached in a straight line. */
  ringAround(place: Vec2, radius: number): Vec2[] {
    const centre = this.tileOf(place)
    const reach = Math.round(radius / this.map.tilewidth)
    return this.tiles.filter((tile) => {
      const distance = (tile.x - centre.x) ** 2 + (tile.y - centre.y) ** 2
      return distance >= reach ** 2 && distance < (reach + 1) ** 2 && this.wayInWater(place, this.cornerOf(tile))
    })
  }

  /** Places that a fish that is stuck can try. */
  diagonalsOf(place: Vec2): Vec2[] {
    const { x, y } = this.tileOf(place)
    return DIAGONALS.map(([dx, dy]) => ({ x: x + dx, y: y + dy })).filter((tile) => this.isWaterTile(tile.x, tile.y))
  }

  /** The first of equally far tiles; always the same object for the same tile. */
  farthestFrom(place: Vec2): Vec2 | undefined {
    const { tiles } = this
    const x = Math.floor(place.x / this.map.tilewidth)
    const y = Math.floor(place.y / this.map.tileheight)
    let farthest: Vec2 | undefined
    let most = -1
    for (let i = 0; i < tiles.length; i++) {
      const distance = (tiles[i].x - x) ** 2 + (tiles[i].y - y) ** 2
      if (distance <= most) continue
      most = distance
      farthest = tiles[i]
    }
    return farthest
  }

  roadTo(goal: Vec2, from: Vec2): Vec2[] {
    return searchRoad(this.tileOf(from), goal, (x, y) => this.isWaterTile(x, y))
  }

  /** Removes the next part of the road and returns its end: as far as a straight way leads. The last step is a part of its own. */
  takeNextPart(road: Vec2[], from: Vec2): Vec2 {
    const end = road.findIndex((tile, i) => i === road.length - 1 || !this.wayInWater(from, this.cornerOf(tile)))
    const steps = road.splice(0, Math.max(end, 1))
    return steps[steps.length - 1]
  }

  private get tiles(): readonly Vec2[] {
    return this.map.waterInfoDic[this.waterType]?.point ?? []
  }

  private tileOf({ x, y }: Vec2): Vec2 {
    return { x: Math.floor(x / this.map.tilewidth), y: Math.floor(y / this.map.tileheight) }
  }

  private isWaterTile(x: number, y: number): boolean {
    return this.isWater(x * this.map.tilewidth, y * this.map.tileheight)
  }
}
