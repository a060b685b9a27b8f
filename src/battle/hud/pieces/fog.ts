/** The battleground's poison fog. */

import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { passedTime } from '#common/BattleTime'

/**
 * Both ends count as active: at exactly duWuStartTime or duWuEndTime the answer is still true.
 */
export function isFogActive(): boolean {
  const { duWuStartTime, duWuEndTime } = CombatApi.sceneProxy
  // Both times are 0 in battles without poison fog.
  return duWuEndTime > 0 && duWuStartTime <= passedTime() && passedTime() <= duWuEndTime
}

export function hasSafeRooms(): boolean {
  return CombatApi.sceneProxy.safeRooms?.length > 0
}

export function isInSafeRoom({ positionComp: at }: CoreEntity): boolean {
  const scene = CombatApi.sceneProxy
  // hasSafeRooms comes first because safeRooms may be missing, and includes would then throw. A
  // role without a position is in no safe room.
  return !!at && hasSafeRooms() && scene.safeRooms.includes(scene.isInRoom(at.sceneX, at.sceneY))
}

/**
 * Without safe rooms nobody counts as standing in the fog, even while it is active.
 */
export function standsInFog(role: CoreEntity): boolean {
  return hasSafeRooms() && isFogActive() && !isInSafeRoom(role)
}
