import { SceneNode } from '#platform/engine/SceneNode'

export interface Scene {
  readonly name: string
  readonly root: SceneNode
  find(path: string): SceneNode | null
}

const builders = new Map<string, (root: SceneNode) => void>()

/** `build` makes the scene's nodes and components. */
export function registerScene(name: string, build: (root: SceneNode) => void): void {
  builders.set(name, build)
}

export function hasScene(name: string): boolean {
  return builders.has(name)
}

/** The nodes are activated only when all of them are built, so that components find each other in `onEnable`. */
export function buildScene(name: string): Scene {
  const root = new SceneNode(name)
  root.setAnchor(0, 0)
  builders.get(name)?.(root)
  return { name, root, find: (path) => root.find(path) }
}
