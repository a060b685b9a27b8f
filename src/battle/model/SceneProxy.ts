import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { PolyQuadTree, QuadTreeBounds } from '#battle/geometry/PolyQuadTree'
import type { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import type { BattleGrassInfo, BattleWaterInfo, Roof, SceneInfo } from '#battle/model/mapRecords'
import { Config } from '#common/Config'
import { Log } from '#common/Log'
import type { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { Rect } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'

const NO_TILES = new Uint8Array(0)
const OFF_THE_MAP = -1

/** The map's ground and the timetable of the battle. Places are in scene units. Look-ups return 0 for "none". */
export class SceneProxy extends BaseProxy {
  static override readonly NAME = 'SceneProxy'

  mapId = 0
  tiled: TiledMapAsset | undefined = undefined
  sceneInited = false
  scale = 1
  tilewidth = 0
  tileheight = 0
  /** Despite the names: tiles across, and tiles down. */
  rows = 0
  cols = 0

  // --- grids with one entry for each tile, row after row

  grassarr = NO_TILES
  watersArr = NO_TILES
  roomArr = NO_TILES
  soundAreaArr = NO_TILES
  /** The number of the door in whose passage the tile lies. */
  doorOpenDoorArr = NO_TILES
  areaArr = new Int32Array(0)
  roofAreaArr: (number[] | undefined)[] = []

  doorList: SceneInfo[] = []
  /** What blocks sight at present. `quadTree` contains the same. */
  shaderList: BattleShaderInfo[] = []
  quadTree = new PolyQuadTree<BattleShaderInfo>(0, new QuadTreeBounds())
  readonly grassInfoDic: Record<number, BattleGrassInfo | undefined> = {}
  readonly waterInfoDic: Record<number, BattleWaterInfo | undefined> = {}
  /** Invisible walls that keep the player on the tutorial's way. */
  readonly airWallPolyList: PolyDefault[] = []
  roofObjArr: Roof[] = []

  // --- server time, ms

  beginTime = 0
  endTime = 0
  lastSurrenderTime = 0

  // --- the battleground's timetable, in ms of battle time

  roundNum = 1
  roundEndTime = 0
  /** The poison fog spreads between these two. */
  duWuStartTime = 0
  duWuEndTime = 0
  safeRoomAppearTime = 0
  safeRooms: number[] = []

  /** The area on the minimap in which a player is opening a box from afar. */
  openRemoteBoxTipAreaData: { rect: Rect; ownerKey: string } | undefined = undefined
  /** Whether `bgVolume` has changed. The scene's system applies it to the music and resets this flag. */
  dirtyBgVolume = false
  private musicVolume = 1

  get bgVolume(): number {
    return this.musicVolume
  }

  set bgVolume(volume: number) {
    this.musicVolume = volume
    this.dirtyBgVolume = true
  }

  get renderwidth(): number {
    return Math.round(this.rows * this.tilewidth * this.scale)
  }

  get renderheight(): number {
    return Math.round(this.cols * this.tileheight * this.scale)
  }

  override onRegister(): void {
    CombatApi.sceneProxy = this
  }

  override onRemove(): void {
    if (CombatApi.sceneProxy === this) CombatApi.sceneProxy = null as never
    this.doorList = []
    this.roofObjArr = []
    this.shaderList = []
    this.bgVolume = 1
    this.quadTree.clear()
  }

  /** Takes the map's sizes and makes empty grids for it. */
  setTiled(tiled: TiledMapAsset): void {
    this.tiled = tiled
    this.tilewidth = tiled.getTileSize().width
    this.tileheight = tiled.getTileSize().height
    this.rows = tiled.getMapSize().width
    this.cols = tiled.getMapSize().height
    const tiles = this.rows * this.cols
    for (const grid of ['grassarr', 'watersArr', 'roomArr', 'soundAreaArr', 'doorOpenDoorArr'] as const) this[grid] = new Uint8Array(tiles)
    this.areaArr = new Int32Array(tiles)
    this.roofAreaArr = new Array(tiles)
    this.quadTree = new PolyQuadTree(0, new QuadTreeBounds(0, 0, this.rows * this.tilewidth, this.cols * this.tileheight))
  }

  /** Also called when a door closes. Adding one twice has no effect. */
  addOccluder(occluder: BattleShaderInfo): void {
    if (this.shaderList.includes(occluder)) return
    this.shaderList.push(occluder)
    this.quadTree.insert(occluder)
  }

  removeOccluder(occluder: BattleShaderInfo): void {
    const at = this.shaderList.indexOf(occluder)
    if (at < 0) return
    this.shaderList.splice(at, 1)
    this.quadTree.remove(occluder)
  }

  // --- look-ups

  /** The tile's place in the grids; -1 off the map. */
  tileAt(x: number, y: number): number {
    const column = Math.floor(x / this.tilewidth)
    const row = Math.floor(y / this.tileheight)
    return column >= 0 && column < this.rows && row >= 0 && row < this.cols ? row * this.rows + column : OFF_THE_MAP
  }

  /** The type of grass. */
  isInGrass(x: number, y: number): number {
    return this.read(this.grassarr, x, y)
  }

  /** The type of water. */
  isInWaters(x: number, y: number): number {
    return this.read(this.watersArr, x, y)
  }

  /** The room's id. */
  isInRoom(x: number, y: number): number {
    return this.read(this.roomArr, x, y)
  }

  getSoundAreaId(x: number, y: number): number {
    return this.read(this.soundAreaArr, x, y)
  }

  getDoorId(x: number, y: number): number {
    return this.read(this.doorOpenDoorArr, x, y)
  }

  getMoveArea(x: number, y: number): number {
    return this.read(this.areaArr, x, y)
  }

  /** Hides the roofs above the point and shows the others. */
  isRoofArea(x: number, y: number): void {
    if (!this.sceneInited || this.roofObjArr.length === 0) return
    const above = this.roofAreaArr[this.tileAt(x, y)]
    for (const roof of this.roofObjArr) {
      if (!Config.USE_ROOF || above?.includes(roof.roofId)) roof.hideRoof()
      else roof.showRoof()
    }
  }

  /** A rectangle on the map that contains the entity at a random place, so that it only shows roughly where the entity is. */
  createOpenRemoteBoxTipArea(entity: CoreEntity | null | undefined): Rect | undefined {
    const position = entity?.positionComp
    if (!position) return undefined
    const [width, height] = CommConfig.inst.openRemoteBoxTipAreaSize
    const startAround = (place: number, size: number, limit: number) => Math.max(0, Math.min(place - size * Math.random(), limit - size))
    const rect = new Rect(startAround(position.sceneX, width, this.renderwidth), startAround(position.sceneY, height, this.renderheight), width, height)
    Log.i('远程启动器范围', rect)
    this.openRemoteBoxTipAreaData = { rect, ownerKey: entity.key }
    return rect
  }

  private read(grid: Uint8Array | Int32Array, x: number, y: number): number {
    const tile = this.sceneInited ? this.tileAt(x, y) : OFF_THE_MAP
    return tile === OFF_THE_MAP ? 0 : grid[tile]
  }
}
