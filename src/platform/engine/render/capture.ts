import { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { SceneNode } from '#platform/engine/SceneNode'

/** The node alone; its box is the whole picture. */
export function captureNode(node: SceneNode, target?: RenderTexture): RenderTexture {
  return target ?? new RenderTexture(node.width, node.height)
}
