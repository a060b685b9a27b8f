import { SceneDefine } from '#battle/define/SceneDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A display object's place in the scene. */
export class SceneDisplayComp extends BaseComponent {
  static override readonly field = 'sceneDisplayComp'

  display: FuiObject | undefined = undefined
  layer: string = SceneDefine.ITEM_LAYER
  /** The display lies under the others of its layer. */
  addInBg = false
}
