import { Asset } from '#platform/engine/assets/Asset'
import { AssetEntry } from '#platform/engine/assets/AssetEntry'
import type { SceneNode } from '#platform/engine/SceneNode'

/** Makes a tree of nodes. Like a scene, it is a function and not a file. */
export class Prefab extends Asset {
  constructor(private readonly build: () => SceneNode) {
    super()
  }

  instantiate(): SceneNode {
    return this.build()
  }
}

const entries = new Map<string, AssetEntry>()

/** From now on the bundle loads it under that path, but doesn't list it. */
export function registerPrefab(bundle: string, path: string, build: () => SceneNode): void {
  entries.set(`${bundle}/${path}`, new AssetEntry({ type: Prefab, load: async () => new Prefab(build) }, { path, url: '', siblings: null }))
}

export function prefabEntry(bundle: string, path: string): AssetEntry | null {
  return entries.get(`${bundle}/${path}`) ?? null
}
