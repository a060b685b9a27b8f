import type { Asset, AssetType } from '#platform/engine/assets/Asset'

/** One of the two is null, except for a batch, which gives what it could load beside the first error. */
export type LoadDone<T> = (error: Error | null, result: T | null) => void
export type LoadProgress = (finished: number, total: number, item: AssetRequest) => void
/** Without a type: the first asset of that path. */
export type AssetRequest = { bundle: string; path: string; type?: AssetType } | { bundle: string; dir: string } | { url: string }

export interface ListedAsset {
  bundle: string
  path: string
  type: AssetType
}

export class Bundle {
  constructor(
    readonly name: string,
    readonly version: string,
  ) {}

  /** From memory only. */
  get<A extends Asset>(_path: string, _type: AssetType<A>): A | null {
    return null
  }

  /** In the index, loaded or not. */
  has(_path: string, _type: AssetType): boolean {
    return false
  }

  /** Everything below the folder, at any depth, in the order of the index. */
  list(_dir: string, _type?: AssetType): ListedAsset[] {
    return []
  }

  load<A extends Asset>(_path: string, _type: AssetType<A>, _done: LoadDone<A>): void {}

  loadDir(_dir: string, _progress: LoadProgress | null, _done: LoadDone<Asset[]>): void {}

  releaseAll(): void {}
}
