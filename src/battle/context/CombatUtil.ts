import type { DoorComp } from '#battle/comps/DoorComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { HinderType, QuadTreeType } from '#battle/geometry/HinderType'

export const CombatUtil = {
  /** Adds the obstacle of a closed door, which also blocks sight. The caller stores it in the door's `poly`. */
  addDoor(door: DoorComp | null | undefined): DoorComp['poly'] {
    if (!door) return null
    if (door.poly) return door.poly
    const map = CombatApi.sceneProxy
    if (door.shaderInfo) map.addOccluder(door.shaderInfo)
    return CombatApi.meshMap.addHinder(door.list, HinderType.DOOR, map.mapId, [QuadTreeType.DYNAMIC]) ?? null
  },

  delDoor(door: DoorComp | null | undefined): void {
    if (!door) return
    const obstacle = door.poly
    door.poly = null
    if (obstacle) CombatApi.meshMap.delHinder(obstacle.id)
    if (door.shaderInfo) CombatApi.sceneProxy?.removeOccluder(door.shaderInfo)
  },

  /** The distance to the viewed role; 0 for an entity without a position. */
  disToView(entity: CoreEntity | null | undefined): number {
    const position = entity?.positionComp
    return position ? Math.sqrt(CombatMath.getDistance(position, CombatApi.viewEntity?.positionComp)) : 0
  },
}
