/** Nodes that are drawn in another render group than their parents. The camera step gives them their parents' place and opacity before each pass. */
import type { SceneNode } from '#platform/engine/SceneNode'

export const separateNodes = new Set<SceneNode>()

/** The game distinguishes these groups, but the same cameras draw them, so they share one render group. */
const SAME_AS_DEFAULT = new Set(['default', 'GameScene', 'DieRole', 'LiveRole'])

/** The render group that the drawing port uses for a node's group. */
export function drawnGroup(name: string): string {
  return SAME_AS_DEFAULT.has(name) ? 'default' : name
}
