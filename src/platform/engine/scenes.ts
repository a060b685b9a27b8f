import { SceneNode } from '#platform/engine/SceneNode'

export interface Scene {
  readonly name: string
  readonly root: SceneNode
  find(path: string): SceneNode | null
}

const builders = new Map<string, (root: SceneNode) => void>()

/** Scenes are functions, not files: they make nodes, add components and set their members. */
export function registerScene(name: string, build: (root: SceneNode) => void): void {
  builders.set(name, build)
}

export function hasScene(name: string): boolean {
  return builders.has(name)
}

/** Built while it is in no scene yet, so that components find their siblings when they are enabled. */
export function buildScene(name: string): Scene {
  const root = new SceneNode(name)
  root.setAnchor(0, 0)
  builders.get(name)?.(root)
  return { name, root, find: (path) => root.find(path) }
}
