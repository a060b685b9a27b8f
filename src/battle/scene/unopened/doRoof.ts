import { CombatApi } from '#battle/context/CombatApi'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { SceneProxy } from '#battle/model/SceneProxy'
import type { SceneComp } from '#battle/scene/SceneComp'
import { UiRoof } from '#battle/scene/unopened/UiRoof'
import type { MapObject } from '#platform/engine/assets/TiledMapAsset'

/** Puts the roof that an object of the tiled map describes on the scene, until the battle ends. */
export function doRoof(scene: SceneComp, map: SceneProxy, { name, x, y, props }: MapObject): UiRoof {
  const roof = CombatApi.scope.own(new UiRoof())
  roof.roofId = Number(name)
  roof.setPosition(x, y)
  roof.setImg(String(props.roofName))
  scene.addSceneItem(roof, SceneDefine.ROOF_LAYER)
  map.roofObjArr.push(roof)
  return roof
}
