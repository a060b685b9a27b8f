import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import type { Asset } from '#platform/engine/assets/Asset'
import { Camera } from '#platform/engine/render/Camera'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'

/** Draws fresh textures once out of sight, so that their first real use doesn't wait for their upload. */
export function preRender(loaded: readonly (Asset | null)[]): void {
  const textures = loaded.filter((asset) => asset instanceof Texture)
  if (textures.length === 0) return
  const node = new SceneNode('preRender')
  MyLayerMgr.instance.preRenderLayer.node.addChild(node)
  for (const texture of textures) {
    const picture = new SceneNode(texture.name)
    picture.addComponent(Sprite).spriteFrame = new SpriteFrame(texture)
    node.addChild(picture)
  }
  app.scene.find('Canvas/Main Camera')?.getComponent(Camera)?.render()
  node.destroy()
}
