import { Config } from '#common/Config'
import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Material } from '#platform/engine/render/Material'
import { Sprite } from '#platform/engine/render/Sprite'

/** Gives the sprite on its node the material that draws the lighting map. */
export class LightingMapMaterialMgr extends NodeComponent {
  /** null until it has started. */
  static inst: LightingMapMaterialMgr | null = null

  override start(): void {
    LightingMapMaterialMgr.inst = this
    this.updateMaterial()
  }

  /** The sprite reads the material's settings only when the material is set, so it is set again. */
  updateMaterial(): void {
    LoadMgr.getInstance().loadRes(BundleDefine.SHADER, `2dShadowMap${Config.shadowQuality}`, Material, (material) => {
      this.node.getComponent(Sprite)?.setMaterial(material)
    })
  }
}
