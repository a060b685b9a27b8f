import { CombatApi } from '#battle/context/CombatApi'
import { ColliderTest } from '#battle/geometry/ColliderTest'
import { QuadTreeType } from '#battle/geometry/HinderType'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'

const OBSTACLE_TREES = [QuadTreeType.SKILL, QuadTreeType.DYNAMIC]
// Scene units.
const BORDER = 100
const DEFAULT_RADIUS = 10

/** The free place nearest to the wanted one where the controlled role can stand, away from the map's border. */
export function findTeleportTarget(wanted: Vec2): Vec2 | undefined {
  const { sceneProxy } = CombatApi
  return nearestFreePlace({ x: offBorder(wanted.x, sceneProxy.renderwidth), y: offBorder(wanted.y, sceneProxy.renderheight) })
}

/** The place nearest to the point where the controlled role can stand, also at the map's border. */
export function nearestFreePlace(point: Vec2): Vec2 | undefined {
  const { meshMap, controlEntity } = CombatApi
  const radius = controlEntity?.attributeComp?.roleSkinTypeData?.collision ?? DEFAULT_RADIUS
  const obstacles: PolyDefault[] = []
  meshMap.retrieve(MathUtil.getPathAreaPoly(point, point, radius), obstacles, OBSTACLE_TREES)
  const free = ColliderTest.nearestPolyEdge(point, radius, obstacles, meshMap, OBSTACLE_TREES)
  return free && { x: free.x, y: free.y }
}

function offBorder(value: number, size: number): number {
  return Math.max(BORDER, Math.min(value, size - BORDER))
}
