/** Adds displays to the scene and removes them. */
import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import { CombatApi } from '#battle/context/CombatApi'
import { SceneDefine } from '#battle/define/SceneDefine'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

export function putOnScene({ content, layer, addInBg }: DisplayComp, { x, y }: PositionComp): void {
  content.setPosition(x, y)
  CombatApi.facade.sendNotification(SceneDefine.ADD_ITEM_TO_SCENE, { display: content, layer, visible: content.visible, addInBg })
}

/** A skeleton is reset and returned to its pool. Any other display is disposed. */
export function takeOffScene(content: SceneSprite): void {
  CombatApi.facade.sendNotification(SceneDefine.REMOVE_ITEM_TO_SCENE, { display: content })
  if (content.isDisposed) return
  if (!(content instanceof AniDbSkin)) {
    content.dispose()
    return
  }
  content.setScale(1, 1)
  content.setAngle(0)
  content.alpha = 1
  content.visible = true
  content.free()
}
