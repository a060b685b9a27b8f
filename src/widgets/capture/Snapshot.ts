import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { SceneNode } from '#platform/engine/SceneNode'

/** Shows a captured picture, which is upside down in memory. The picture is destroyed together with this component. */
export class Snapshot extends Sprite {
  /** Makes a node of the picture's size for it. */
  static of(picture: RenderTexture): Snapshot {
    const frame = new SpriteFrame(picture)
    frame.flipY = true
    const snapshot = new SceneNode('snapshot').addComponent(Snapshot)
    snapshot.spriteFrame = frame
    return snapshot
  }

  override onDestroy(): void {
    this.spriteFrame?.texture.destroy()
  }
}
