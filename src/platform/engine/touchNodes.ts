/** The nodes that listen for raw touches. There are only a few dozen, so finding those under a finger needs no search through the tree. */
import type { SceneNode } from '#platform/engine/SceneNode'

export const RAW_TOUCHES = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'] as const
export type RawTouchType = (typeof RAW_TOUCHES)[number]

/** Sent for a mouse only. "mouse-down" bubbles, the other two don't. */
const RAW_MOUSE = ['mouse-down', 'mouse-enter', 'mouse-leave'] as const
export type RawMouseType = (typeof RAW_MOUSE)[number]

/** Active nodes only. Nodes add and remove themselves. */
export const touchNodes = new Set<SceneNode>()

const RAW_INPUT: readonly string[] = [...RAW_TOUCHES, ...RAW_MOUSE]

export function isRawInput(type: string): boolean {
  return RAW_INPUT.includes(type)
}

export function hearsTouches(node: SceneNode): boolean {
  return RAW_TOUCHES.some((type) => node.has(type))
}

/** The node and all of its parents, up to the root. */
export function chainOf(node: SceneNode): SceneNode[] {
  const chain: SceneNode[] = []
  for (let one: SceneNode | null = node; one; one = one.parent) chain.push(one)
  return chain
}

/** Later siblings lie above earlier ones, and children above their parents. */
export function isAbove(node: SceneNode, other: SceneNode): boolean {
  const a = chainOf(node).reverse()
  const b = chainOf(other).reverse()
  let i = 0
  while (i < a.length && a[i] === b[i]) i++
  if (i === a.length || i === b.length) return a.length > b.length
  if (i === 0) return false
  const siblings = a[i - 1].children
  return siblings.indexOf(a[i]) > siblings.indexOf(b[i])
}

/** The nodes under a point that listen for one of these events, the front-most first. */
export function nodesAt(worldX: number, worldY: number, types: readonly string[]): SceneNode[] {
  const found: SceneNode[] = []
  for (const node of touchNodes) {
    if (!node.hits(worldX, worldY)) continue
    if (types.some((type) => node.has(type))) found.push(node)
    // The node may have lost its last listener since it was added.
    else if (!RAW_INPUT.some((type) => node.has(type))) touchNodes.delete(node)
  }
  return found.sort((a, b) => (isAbove(a, b) ? -1 : 1))
}
