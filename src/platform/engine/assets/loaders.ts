import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import type { AssetKind } from '#platform/engine/assets/format'

/** What an asset is made from: its file, its line in the index, and the assets beside it. */
export interface AssetSource {
  readonly path: string
  /** Address of the file. */
  readonly url: string
  // biome-ignore lint/suspicious/noExplicitAny: each kind knows what its lines in the index hold.
  readonly extra: Record<string, any>
  bytes(): Promise<Uint8Array>
  text(): Promise<string>
  // biome-ignore lint/suspicious/noExplicitAny: each kind knows its format.
  json(): Promise<any>
  image(): Promise<{ width: number; height: number; source: unknown }>
  /** Another asset of the bundle that this one lives on. */
  need<A extends Asset>(path: string, type: AssetType<A>): Promise<A>
  /** The same for an asset that is named by its file. */
  needFile<A extends Asset>(file: string, type: AssetType<A>): Promise<A>
}

export interface Loader<A extends Asset = Asset> {
  type: AssetType<A>
  load(source: AssetSource): Promise<A>
}

const loaders = new Map<AssetKind, Loader[]>()

/**
 * Every class of assets registers here how it is made from its kind of file. A kind with several loaders
 * answers as all of their classes and is listed as each of them, in the order of registration.
 */
export function registerLoader<A extends Asset>(kind: AssetKind, type: AssetType<A>, load: (source: AssetSource) => Promise<A>): void {
  const list = loaders.get(kind)
  if (list) list.push({ type, load })
  else loaders.set(kind, [{ type, load }])
}

export function loadersOf(kind: AssetKind): readonly Loader[] {
  return loaders.get(kind) ?? []
}
