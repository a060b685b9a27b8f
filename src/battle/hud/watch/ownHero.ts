import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** The scripts that zoom the view while a hero charges an item. */
const ZOOMS = ['comm_1005', 'comm_1006']

/** The controlled entity, if it is the player's own hero. */
export function ownHero(): CoreEntity | null {
  const hero = CombatApi.controlEntity
  return checkIsMyControlHero(hero?.key) ? hero : null
}

/** Called before the camera leaves the hero. */
export function resetZoom(): void {
  CombatApi.isMapMoveLerp = true
  for (const key of ZOOMS) SceneViewPortMgr.inst.removeScale(key)
}
