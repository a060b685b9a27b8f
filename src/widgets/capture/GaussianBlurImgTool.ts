import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { assets } from '#platform/engine/assets/assets'
import { captureNode } from '#platform/engine/render/capture'
import { Material } from '#platform/engine/render/Material'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { Snapshot } from '#widgets/capture/Snapshot'

/** Frosted copies of what a window shows, as backgrounds for the panels over it. Disposing one frees its picture. */
export class GaussianBlurImgTool {
  private static _inst: GaussianBlurImgTool | undefined

  static get inst(): GaussianBlurImgTool {
    GaussianBlurImgTool._inst ??= new GaussianBlurImgTool()
    return GaussianBlurImgTool._inst
  }

  getGaussianBlurBg(component: FuiComponent): FuiComponent {
    return background(blur(blur(captureNode(component.node), 'BlurHorizontal'), 'BlurVertical'))
  }

  /** In one pass, and less strong. */
  bulrGaussian(component: FuiComponent): FuiComponent {
    return background(blur(captureNode(component.node), 'GaussianBlur'))
  }
}

/** Uses the picture up. */
function blur(picture: RenderTexture, materialName: string): RenderTexture {
  const sprite = Snapshot.of(picture)
  const material = assets.getBundle(BundleDefine.SHADER)?.get(materialName, Material)?.variant(sprite) ?? null
  material?.setProperty('size', [picture.width, picture.height])
  sprite.setMaterial(0, material)
  const blurred = captureNode(sprite.node)
  sprite.node.destroy()
  return blurred
}

/** Follows the screen: a picture can't be taken anew, for the panel already covers what it shows. */
function background(picture: RenderTexture): FuiComponent {
  const { width, height } = GlobalValue.getScreenSize()
  const black = FuiUtil.createExObject<FuiComponent>(UIDefine.commui, 'BlackBg')
  const { node } = Snapshot.of(picture)
  const cover = () => {
    node.setScale(Math.max(black.width / width, black.height / height))
    node.setPosition(black.width / 2, -black.height / 2)
  }
  black.node.addChild(node)
  black.setSize(width, height)
  cover()
  black.on(FuiEvents.SIZE_CHANGED, cover)
  black.addRelation(FuiRoot.inst, 'size')
  return black
}
