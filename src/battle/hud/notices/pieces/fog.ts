/** The battleground's poison fog. */
import { CombatApi } from '#battle/context/CombatApi'
import { passedTime } from '#battle/context/player'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

/**
 * Both ends belong to the fog: with start 1000 and end 5000 it is active at 1000 and still at
 * 5000.
 */
export function isFogActive(): boolean {
  const { duWuStartTime, duWuEndTime } = CombatApi.sceneProxy
  return duWuStartTime <= passedTime() && passedTime() <= duWuEndTime
}

/**
 * Without a list the comparison is `undefined > 0`, which is false.
 */
export function hasSafeRooms(): boolean {
  return CombatApi.sceneProxy.safeRooms?.length > 0
}

/**
 * An entity without a position counts as outside, so `standsInFog` can hold for it.
 */
export function isInSafeRoom({ positionComp: at }: CoreEntity): boolean {
  const scene = CombatApi.sceneProxy
  return !!at && hasSafeRooms() && scene.safeRooms.includes(scene.isInRoom(at.sceneX, at.sceneY))
}

/**
 * Where there are no safe rooms, nobody stands in the fog, even while it is active.
 */
export function standsInFog(role: CoreEntity): boolean {
  return hasSafeRooms() && isFogActive() && !isInSafeRoom(role)
}
