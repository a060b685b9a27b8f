/** Subtrees that are drawn in a render group of their own, not with their parents. The camera step places them before each pass. */
import type { SceneNode } from '#platform/engine/SceneNode'

export const cutNodes = new Set<SceneNode>()

/** Drawn by the same cameras: names that the game tells apart, one group to the drawing. */
const SAME_AS_DEFAULT = new Set(['default', 'GameScene', 'DieRole', 'LiveRole'])

/** The group under which the drawing knows nodes of the group `name`. */
export function drawnGroup(name: string): string {
  return SAME_AS_DEFAULT.has(name) ? 'default' : name
}
