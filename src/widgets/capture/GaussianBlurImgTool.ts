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
import { Snapshot } from '#widgets/capture/Snapshot'

/** Makes blurred pictures of a window, as backgrounds for the panels over it. Disposing a background frees its picture. */
export class GaussianBlurImgTool {
  private static _inst: GaussianBlurImgTool | undefined

  static get inst(): GaussianBlurImgTool {
    GaussianBlurImgTool._inst ??= new GaussianBlurImgTool()
    return GaussianBlurImgTool._inst
  }

  getGaussianBlurBg(component: FuiComponent): FuiComponent {
    return createBackground(blur(blur(captureNode(component.node), 'BlurHorizontal'), 'BlurVertical'))
  }

  /** Blurs less, in a single pass. */
  bulrGaussian(component: FuiComponent): FuiComponent {
    return createBackground(blur(captureNode(component.node), 'GaussianBlur'))
  }
}

/** Destroys the given picture and returns a blurred one. */
function blur(picture: RenderTexture, materialName: string): RenderTexture {
  const sprite = Snapshot.of(picture)
  const material = assets.getBundle(BundleDefine.SHADER)?.get(materialName, Material)?.variant(sprite) ?? null
  material?.setProperty('size', [picture.width, picture.height])
  sprite.setMaterial(material)
  const blurred = captureNode(sprite.node)
  sprite.node.destroy()
  return blurred
}

/** The background is scaled with the screen. A new picture can't be taken, because the panel already covers the window. */
function createBackground(picture: RenderTexture): FuiComponent {
  const { width, height } = GlobalValue.getScreenSize()
  const black = FuiUtil.createExObject<FuiComponent>(UIDefine.commui, 'BlackBg')
  const { node } = Snapshot.of(picture)
  const fillBackground = () => {
    node.setScale(Math.max(black.width / width, black.height / height))
    node.setPosition(black.width / 2, -black.height / 2)
  }
  black.node.addChild(node)
  black.coverScreen()
  fillBackground()
  black.on(FuiEvents.SIZE_CHANGED, fillBackground)
  return black
}
