/*
 * Looks up the materials of the shader bundle when `inst` is first read, and keeps the results for
 * the rest of the run. The lookups are not repeated: if the bundle or a material is absent at that
 * moment, its field stays null. So the first read has to come after loading. `initDefine` then
 * adapts the kept shadow material to each battle.
 */
import { Config } from '#common/Config'
import { BundleDefine } from '#common/define/Enums'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { assets } from '#platform/engine/assets/assets'
import { Material } from '#platform/engine/render/Material'
import { LightingMapMaterialMgr } from '#services/scene/LightingMapMaterialMgr'

/** Holds the materials of battles for the whole run. The start-up must have loaded them. */
export class ShaderMgr {
  private static _inst: ShaderMgr | undefined

  readonly waveEffect = loaded('WaveEffect')
  readonly fog = loaded(ShaderDefine.Fog)
  readonly interactiveGrass = loaded(ShaderDefine.InteractiveGrass)
  /**
   * The quality is read once, here; changing it later does not swap the material. A quality of
   * `_sampler` gives `2dShadowMap_sampler`.
   */
  readonly shadowMap = loaded(`2dShadowMap${Config.shadowQuality}`)
  readonly envDiffuse = loaded(ShaderDefine.getShaderName(ShaderDefine.EnvDiffuse))
  readonly shadow = loaded(ShaderDefine.getShaderName(ShaderDefine.Shadow))
  readonly shadowDark = loaded(ShaderDefine.getShaderName(ShaderDefine.ShadowDark))
  readonly occlusion = loaded(ShaderDefine.getShaderName(ShaderDefine.ShadowOcclusion))
  readonly spriteNormalMap = loaded(ShaderDefine.getShaderName(ShaderDefine.SpriteNormalMap))

  static get inst(): ShaderMgr {
    ShaderMgr._inst ??= new ShaderMgr()
    return ShaderMgr._inst
  }

  /** On a battleground players glow all around, because they have no flashlights. */
  initDefine(battleType: number): void {
    // Set before the update below, which has to find the new value.
    this.shadowMap?.define('USE_LIGHT_IMG', battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND)
    LightingMapMaterialMgr.inst?.updateMaterial()
  }
}

function loaded(name: string): Material | null {
  return assets.getBundle(BundleDefine.SHADER)?.get(name, Material) ?? null
}
