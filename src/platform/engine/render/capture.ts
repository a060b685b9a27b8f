import { current } from '#platform/engine/current'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import { settleAll } from '#platform/engine/render/settle'
import type { SceneNode } from '#platform/engine/SceneNode'
import { Matrix } from '#platform/util/Matrix'

/** The node alone, also one that is covered, off the screen or in no scene; its box is the whole picture. */
export function captureNode(node: SceneNode, target = new RenderTexture(node.width, node.height, { stencil: true })): RenderTexture {
  if (!node.engDraw || !current.draw) return target
  settleAll()
  const scaleX = target.width / (node.width || 1)
  const scaleY = target.height / (node.height || 1)
  const view = new Matrix().set(scaleX, 0, 0, scaleY, node.anchorX * target.width, node.anchorY * target.height)
  current.draw.renderNode(node.engDraw, target, view)
  return target
}
