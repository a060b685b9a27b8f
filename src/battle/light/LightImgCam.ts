import { TargetCamera } from '#battle/light/TargetCamera'
import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** The picture of the viewed role's flashlight, turned and placed as it lies on the screen. */
export class LightImgCam extends TargetCamera {
  static override resultTexture: RenderTexture | null = null
  /** The view system turns it. */
  static imgNode: SceneNode | null = null
  private static originP: Vec2 = { x: 0, y: 0 }
  private static curUsedLightUrl = ''
  /** Share of the canvas's size. The picture is soft and only the coarse lighting map reads it, so full size would be wasted. */
  protected override readonly share = 0.25

  static setImgNode(node: SceneNode): void {
    LightImgCam.imgNode = node
    LightImgCam.originP = { x: node.x, y: node.y }
  }

  static loadLightImg(name?: string | null): void {
    LightImgCam.curUsedLightUrl = name || 'ViewLight1'
    LoadMgr.getInstance().loadRes(BundleDefine.LIGHT_IMG, LightImgCam.curUsedLightUrl, Texture, (texture, path) => {
      const sprite = LightImgCam.imgNode?.getComponent(Sprite)
      if (!sprite || path !== LightImgCam.curUsedLightUrl) return
      sprite.spriteFrame?.destroy()
      sprite.spriteFrame = new SpriteFrame(texture)
    })
  }

  /** Screen units, y up. */
  static setOffset(dx: number, dy: number): void {
    LightImgCam.imgNode?.setPosition(LightImgCam.originP.x + dx, LightImgCam.originP.y + dy)
  }

  override update(): void {
    LightImgCam.imgNode?.setScale(SceneViewPortMgr.inst.getSceneScale())
  }
}
