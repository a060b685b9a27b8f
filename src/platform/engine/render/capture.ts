import { current } from '#platform/engine/current'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import { rebuildPending } from '#platform/engine/render/rebuild'
import type { SceneNode } from '#platform/engine/SceneNode'
import { Matrix } from '#platform/util/Matrix'

/** Draws a node alone into a texture, even if it is covered, off the screen or in no scene. Its box fills the texture. */
export function captureNode(node: SceneNode, target = new RenderTexture(node.width, node.height, { stencil: true })): RenderTexture {
  if (!node.engDraw || !current.draw) return target
  rebuildPending()
  const scaleX = target.width / (node.width || 1)
  const scaleY = target.height / (node.height || 1)
  const view = new Matrix().set(scaleX, 0, 0, scaleY, node.anchorX * target.width, node.anchorY * target.height)
  current.draw.renderNode(node.engDraw, target, view)
  return target
}
