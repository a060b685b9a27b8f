/*
 * Shows a roof picture and fades it in or out on request. The texture is loaded first and the
 * material after it, and both callbacks check whether the roof has been disposed of meanwhile.
 * `showRoof` and `hideRoof` share one remembered state and one running fade.
 */
import { CombatApi } from '#battle/context/CombatApi'
import type { Roof } from '#battle/model/mapRecords'
import { BundleDefine } from '#common/define/Enums'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { LoadMgr } from '#framework/load/LoadMgr'
import { Material } from '#platform/engine/render/Material'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import type { Tween } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'

const BUNDLE = 'roof'
const FADE_SECONDS = 0.6

/** The picture of a roof, which fades while the viewed role is below it. */
export class UiRoof extends FuiComponent implements Roof {
  roofId = 0
  private isShown = true
  private readonly sprite = this.node.addComponent(Sprite)
  private fade: Tween<UiRoof> | undefined

  setImg(name: string): void {
    const loads = LoadMgr.getInstance()
    loads.loadRes(BUNDLE, name, Texture, (texture) => {
      if (this.isDisposed) {
        texture.destroy()
        return
      }
      this.setSize(texture.width, texture.height)
      this.sprite.spriteFrame = new SpriteFrame(texture)
      loads.loadRes(BundleDefine.SHADER, ShaderDefine.getShaderName(ShaderDefine.EnvDiffuse), Material, (material) => {
        if (!this.isDisposed) this.sprite.setMaterial(material)
      })
    })
  }

  showRoof(): void {
    this.fadeTo(true)
  }

  hideRoof(): void {
    this.fadeTo(false)
  }

  override dispose(): void {
    this.fade?.stop()
    super.dispose()
  }

  private fadeTo(isShown: boolean): void {
    // Repeated calls with the same wish must not restart the fade, or it would never get to its
    // end.
    if (isShown === this.isShown) return
    this.isShown = isShown
    // Stopped first so that two tweens don't pull `alpha` in opposite directions when the wish
    // changes halfway.
    this.fade?.stop()
    this.fade = CombatApi.scope
      .tween<UiRoof>(this)
      .to(FADE_SECONDS, { alpha: isShown ? 1 : 0 }, { easing: 'linear' })
      .start()
  }
}
