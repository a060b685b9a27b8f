/** Which nodes listen for raw touches, and which of them is in front: a few dozen, so that nobody has to search the tree. */
import type { SceneNode } from '#platform/engine/SceneNode'

export const RAW_TOUCHES = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'] as const
export type RawTouchType = (typeof RAW_TOUCHES)[number]

/** Active nodes only; they enter and leave by themselves. */
export const touchNodes = new Set<SceneNode>()

export function isRawTouch(type: string): boolean {
  return (RAW_TOUCHES as readonly string[]).includes(type)
}

export function hearsTouches(node: SceneNode): boolean {
  return RAW_TOUCHES.some((type) => node.has(type))
}

function pathOf(node: SceneNode): SceneNode[] {
  const path: SceneNode[] = []
  for (let one: SceneNode | null = node; one; one = one.parent) path.push(one)
  return path.reverse()
}

/** Later siblings lie above earlier ones, and children above their parents. */
export function isAbove(node: SceneNode, other: SceneNode): boolean {
  const a = pathOf(node)
  const b = pathOf(other)
  let i = 0
  while (i < a.length && a[i] === b[i]) i++
  if (i === a.length || i === b.length) return a.length > b.length
  if (i === 0) return false
  const siblings = a[i - 1].children
  return siblings.indexOf(a[i]) > siblings.indexOf(b[i])
}

/** The front-most listening node under a point, `except` one that hears everything anyway. */
export function touchedNode(worldX: number, worldY: number, except: SceneNode | null): SceneNode | null {
  let front: SceneNode | null = null
  for (const node of touchNodes) {
    if (node === except || !node.hits(worldX, worldY)) continue
    // Its last listener may have gone since it entered.
    if (!hearsTouches(node)) touchNodes.delete(node)
    else if (!front || isAbove(node, front)) front = node
  }
  return front
}
