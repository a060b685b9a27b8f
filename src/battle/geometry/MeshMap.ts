import { Log } from '#common/Log'
import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import { ColliderTest } from './ColliderTest'
import { ALL_HINDERS, HinderType, QuadTreeType } from './HinderType'
import { PathTester } from './PathTester'
import { PolyDefault } from './PolyDefault'
import type { Shape } from './PolyQuadTree'
import { PolyQuadTree, QuadTreeBounds } from './PolyQuadTree'
import { Vector2 } from './Vector2'

export interface MapArea {
  x: number
  y: number
  width: number
  height: number
  /** For the map's image layers. */
  mapOffsetX: number
  mapOffsetY: number
}

export type AreaTrees = Record<QuadTreeType, PolyQuadTree<PolyDefault>>
type StaticTrees = Omit<AreaTrees, QuadTreeType.DYNAMIC>

const BASE_AREA = 'base'
const TREES_BY_HINDER: Record<HinderType, readonly QuadTreeType[]> = {
  [HinderType.WALL]: [QuadTreeType.SKILL],
  [HinderType.TABLE]: [QuadTreeType.SKILL],
  [HinderType.TABEL_SP]: [QuadTreeType.SKILL],
  [HinderType.DOOR]: [QuadTreeType.DYNAMIC],
  [HinderType.LOCK_DOOR]: [QuadTreeType.DYNAMIC],
  [HinderType.WALK_TABLE]: [QuadTreeType.MOVE],
}

const circleCenter = new Vector2()

/** The walkable areas of the map and their obstacles. There is one mesh map for all battles. */
export class MeshMap {
  /** By map id and area name; filled only by `tryCacheStaticQuadTree`. */
  static readonly STATIC_QUAD_TREE = new Map<number, Map<string, StaticTrees>>()

  readonly mapAreaDic = new Map<string, MapArea>()
  readonly quadTreeDic = new Map<string, AreaTrees>()
  readonly pathTester: PathTester = new PathTester(this)
  /** The spacing of `sdf` in pixels. */
  readonly tileWidth = 40
  readonly tileHeight = 40
  /** Columns of distances to the nearest obstacle edge, negative inside obstacles. */
  sdf: readonly (readonly number[])[] = []
  hinders: PolyDefault[] = []
  mapId = 0
  /** The attributes of the controlled role. They contain the name of the current area. */
  attributeComp?: { locationMapArea: string }
  onAddHinder?: () => void
  onDelHinder?: () => void

  static getTreeTypes(type: HinderType): readonly QuadTreeType[] {
    return TREES_BY_HINDER[type] ?? []
  }

  get currentMapArea(): MapArea | undefined {
    return this.mapAreaDic.get(this.currentAreaName)
  }

  get currentQuadTree(): AreaTrees | undefined {
    return this.quadTreeDic.get(this.currentAreaName)
  }

  get mapWidth(): number {
    return this.currentMapArea?.width ?? 0
  }

  get mapHeight(): number {
    return this.currentMapArea?.height ?? 0
  }

  get baseMapWidth(): number {
    return this.mapAreaDic.get(BASE_AREA)?.width ?? 0
  }

  get baseMapHeight(): number {
    return this.mapAreaDic.get(BASE_AREA)?.height ?? 0
  }

  private get currentAreaName(): string {
    return this.attributeComp?.locationMapArea ?? BASE_AREA
  }

  /** Replaces an area of the same name. The first area of another map removes all earlier ones. */
  addMapArea(x: number, y: number, width: number, height: number, name: string, mapOffsetX: number, mapOffsetY: number, mapId: number): void {
    if (mapId !== this.mapId) {
      this.mapAreaDic.clear()
      this.quadTreeDic.clear()
      this.mapId = mapId
    }
    this.mapAreaDic.set(name, { x, y, width, height, mapOffsetX, mapOffsetY })
    const outline = PolyDefault.vertexsToPolygon(MathUtil.getPathAreaPoly({ x, y }, { x: x + width, y: y + height }).pointList)
    const newTree = () => {
      const tree = new PolyQuadTree<PolyDefault>(0, new QuadTreeBounds(x, y, width, height))
      tree.insert(outline)
      return tree
    }
    const cached = MeshMap.STATIC_QUAD_TREE.get(mapId)?.get(name)
    this.quadTreeDic.set(name, {
      [QuadTreeType.DYNAMIC]: newTree(),
      [QuadTreeType.SKILL]: cached?.[QuadTreeType.SKILL] ?? newTree(),
      [QuadTreeType.MOVE]: cached?.[QuadTreeType.MOVE] ?? newTree(),
    })
  }

  /** An obstacle outside all areas is created, but not added to a tree. */
  addHinder(points: readonly Vec2[], type: HinderType, mapId: number, treeTypes?: readonly QuadTreeType[]): PolyDefault
  addHinder(points: readonly Vec2[] | undefined, type: HinderType, mapId: number, treeTypes?: readonly QuadTreeType[]): PolyDefault | undefined
  addHinder(points: readonly Vec2[] | undefined, type: HinderType, mapId: number, treeTypes = MeshMap.getTreeTypes(type)): PolyDefault | undefined {
    if (!points) return undefined
    const poly = PolyDefault.vertexsToPolygon(points)
    poly.hinderType = type
    poly.isHole = true
    poly.cw()
    const area = this.getMapAreaByPoint(poly.pointList)
    if (area !== undefined) for (const treeType of treeTypes) this.insert(poly, area, treeType, mapId)
    this.onAddHinder?.()
    return poly
  }

  delHinder(id: number): void {
    const index = this.hinders.findIndex((poly) => poly.id === id)
    if (index >= 0) {
      const [poly] = this.hinders.splice(index, 1)
      poly.treeNode?.remove(poly)
    }
    this.onDelHinder?.()
  }

  /** Appends the candidates near the shape. The area's outline counts as a wall and comes once for each tree. */
  retrieve(query: Shape, out: PolyDefault[], treeTypes: readonly QuadTreeType[], mask = ALL_HINDERS): void {
    const trees = this.currentQuadTree
    if (trees) for (const type of treeTypes) trees[type].retrieve(query, out, mask)
  }

  /** The area of the first point that lies in one. */
  getMapAreaByPoint(points: readonly Vec2[]): string | undefined {
    for (const { x, y } of points) {
      for (const [name, area] of this.mapAreaDic) if (!leavesArea(area, x, y, 0)) return name
    }
    return undefined
  }

  outOfBounds({ x, y }: Vec2): boolean {
    return leavesArea(this.currentMapArea, x, y, 0)
  }

  /** Moves the point so that a circle around it stays in the current area. */
  preventOutOfBounds(point: Vec2, radius: number): void {
    const area = this.currentMapArea
    if (!area) return
    point.x = keepBetween(point.x, area.x + radius, area.x + area.width - radius)
    point.y = keepBetween(point.y, area.y + radius, area.y + area.height - radius)
  }

  /** Whether a circle is free. Polygons whose `crossRange` exceeds `crossLimit` don't count. */
  isReachableCirc(x: number, y: number, radius: number, crossLimit: number, polys: readonly PolyDefault[] = this.hinders): boolean {
    if (leavesArea(this.currentMapArea, x, y, radius)) return false
    circleCenter.set(x, y)
    for (const poly of polys) {
      if (poly.crossRange > crossLimit || poly.circleOutAABB(x, y, radius)) continue
      if (ColliderTest.circIntersectPoly(circleCenter, radius, poly) || ColliderTest.pointInHinder(circleCenter, poly)) return false
    }
    return true
  }

  /** The distance to the nearest obstacle. undefined (left or right of the grid) and NaN (above or below it) mean that none is near. */
  samplerSDF(x: number, y: number): number | undefined {
    const column = Math.trunc(x / this.tileWidth)
    const row = Math.trunc(y / this.tileHeight)
    const left = this.sdf[column]
    const right = this.sdf[column + 1]
    if (!left || !right) return undefined
    const across = x / this.tileWidth - column
    const down = y / this.tileHeight - row
    const upper = (1 - across) * left[row] + across * right[row]
    const lower = (1 - across) * left[row + 1] + across * right[row + 1]
    return (1 - down) * upper + down * lower
  }

  /** Keeps the trees of walls and tables for later battles on this map. No obstacles are added to them any more. */
  tryCacheStaticQuadTree(): void {
    if (MeshMap.STATIC_QUAD_TREE.has(this.mapId)) return
    const byArea = new Map<string, StaticTrees>()
    for (const [name, { [QuadTreeType.DYNAMIC]: _dynamic, ...staticTrees }] of this.quadTreeDic) byArea.set(name, staticTrees)
    MeshMap.STATIC_QUAD_TREE.set(this.mapId, byArea)
  }

  /** Areas, trees and the grid stay until the next map replaces them. */
  reset(): void {
    this.hinders = []
    this.attributeComp = undefined
  }

  private insert(poly: PolyDefault, area: string, treeType: QuadTreeType, mapId: number): void {
    if (treeType !== QuadTreeType.DYNAMIC && MeshMap.STATIC_QUAD_TREE.has(mapId)) {
      Log.w('MeshMap', '不允许往缓存的静态树中添加障碍物')
      return
    }
    this.hinders.push(poly)
    this.quadTreeDic.get(area)?.[treeType].insert(poly)
  }
}

function leavesArea(area: MapArea | undefined, x: number, y: number, radius: number): boolean {
  return !!area && (x - radius < area.x || y - radius < area.y || x + radius > area.x + area.width || y + radius > area.y + area.height)
}

function keepBetween(value: number, least: number, greatest: number): number {
  return value > greatest ? greatest : Math.max(value, least)
}
