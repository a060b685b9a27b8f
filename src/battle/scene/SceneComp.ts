import type { DisplayComp } from '#battle/comps/DisplayComp'
import { SceneDefine } from '#battle/define/SceneDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { Held } from '#battle/ecs/Held'
import type { BattleMapLayerInfo } from '#battle/scene/map/BattleMapLayerInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The scene as one component: its layers, the map's images, and whom the camera follows. */
export class SceneComp extends BaseComponent {
  static override readonly field = 'sceneComp'

  /** The components of the layers, by layer name. Each holds its layer's items as children. */
  readonly sceneItemsDic = new Map<string, FuiComponent>()
  readonly mapImgList: BattleMapLayerInfo[] = []
  /** Those of `mapImgList` that depend on where the viewed figure is: grass that sways or covers it. */
  readonly livelyImages: BattleMapLayerInfo[] = []
  /** Carries all layers; the camera moves and zooms it. */
  combatScene!: FuiComponent
  /** Zooms with the scene but stays in place: aiming arrows lie on it. */
  uiScaleLayer!: FuiObject
  private readonly viewed = new Held()

  /** undefined once the viewed role is gone, because its component may then belong to another entity. */
  get viewDisComp(): DisplayComp | undefined {
    return this.viewed.entity?.displayComp
  }

  set viewDisComp(display: DisplayComp | undefined) {
    this.viewed.hold(display?.entity)
  }

  addLayer(name: string, box: FuiComponent): void {
    if (this.sceneItemsDic.has(name)) return
    box.name = name
    this.sceneItemsDic.set(name, box)
  }

  getLayer(name: string): FuiComponent | undefined {
    return this.sceneItemsDic.get(name)
  }

  /** The items stay with those who added them. The emptied layer is disposed, because its window doesn't hold it any more. */
  removeLayer(name: string): void {
    const box = this.getLayer(name)
    this.sceneItemsDic.delete(name)
    box?.removeChildren()
    box?.dispose()
  }

  removeAllLayer(): void {
    for (const name of this.sceneItemsDic.keys()) this.removeLayer(name)
  }

  /** The display is told of its size each time, because it may have changed elsewhere. */
  addSceneItem(display: FuiObject, layer: string = SceneDefine.ITEM_LAYER, atBottom = false): void {
    const box = this.getLayer(layer)
    if (!box) throw new Error(`the scene has no layer "${layer}"`)
    if (display.parent !== box) box.addChildAt(display, atBottom ? 0 : box.numChildren)
    display.onSizeChanged()
  }

  removeSceneItem(display: FuiObject, layer: string = SceneDefine.ITEM_LAYER): void {
    if (this.sceneItemsDic.has(layer)) display.removeFromParent()
  }

  override dispose(): void {
    super.dispose()
    this.livelyImages.length = 0
    for (const image of this.mapImgList.splice(0).reverse()) image.dispose()
    this.removeAllLayer()
  }
}
