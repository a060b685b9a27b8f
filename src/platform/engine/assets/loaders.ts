import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import type { AssetEntry, Siblings } from '#platform/engine/assets/AssetEntry'
import type { AssetKind } from '#platform/engine/assets/format'
import type { Texture } from '#platform/engine/render/Texture'

// biome-ignore lint/suspicious/noExplicitAny: each kind knows what its lines in the index hold.
export type Extra = Record<string, any>

/** What an asset is made from: its file, its line in the index, and the assets beside it. */
export interface AssetSource {
  path: string
  /** Address of the file, "" when it has none. */
  url: string
  extra: Extra
  bytes: () => Promise<Uint8Array>
  text: () => Promise<string>
  // biome-ignore lint/suspicious/noExplicitAny: each kind knows its format.
  json: () => Promise<any>
  image: () => Promise<{ width: number; height: number; source: unknown }>
  /** Loads another asset of the bundle that this one depends on. */
  need: <A extends Asset>(path: string, type: AssetType<A>) => Promise<A>
  /** Loads a picture of the bundle that this one depends on, by its file name. */
  needPicture: (file: string) => Promise<Texture>
}

export interface Loader<A extends Asset = Asset> {
  type: AssetType<A>
  load(source: AssetSource): Promise<A>
  /** The picture that it lives on, if the index tells it: so it can be fetched together with it. */
  pictureOf?(extra: Extra, siblings: Siblings): AssetEntry | Error
  /** Whether this loader is the right one for an entry, for kinds that several classes share. */
  fits?(extra: Extra): boolean
}

const loaders = new Map<AssetKind, Loader[]>()

/**
 * Each asset class registers how it is made from its kind of file. If several classes share a kind, they are listed in
 * the order of registration, and a request for any of them finds the asset.
 */
export function registerLoader<A extends Asset>(kind: AssetKind, loader: Loader<A>): void {
  loaders.set(kind, [...(loaders.get(kind) ?? []), loader])
}

export function loadersOf(kind: AssetKind, extra: Extra = {}): Loader[] {
  return (loaders.get(kind) ?? []).filter((loader) => loader.fits?.(extra) ?? true)
}
