import { TypeDefine } from '#common/define/TypeDefine'
import { Log } from '#common/Log'
import type { Asset } from '#platform/engine/assets/Asset'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle, ListedAsset } from '#platform/engine/assets/Bundle'
import { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'

/** Loads one skeleton with its atlases. */
export class DBAssetLoader {
  skeletonAsset: SkeletonAsset | null = null
  readonly atlasAssets: AtlasAsset[] = []
  /** Whether a missing asset is a fault: battles load everything beforehand, screens load figures when they show them. */
  expectsPreload = true
  premultipliedAlpha = false

  /** Whether the pictures are spread over several atlases. */
  get autoSearch(): boolean {
    return this.atlasAssets.length > 1
  }

  /** `done` is called before this returns if everything is already loaded and loading is synchronous, as in battles. */
  load(bundleName: string, path: string, done: (loader: DBAssetLoader) => void, failed?: ((error: Error) => void) | null): void {
    assets.loadBundle(bundleName, null, (bundleError, bundle) => {
      if (!bundle) return failed?.(bundleError as Error)
      const parts = partsOf(bundle, path)
      if (!parts.some(({ type }) => type === SkeletonAsset)) return failed?.(new Error(`bundle "${bundleName}" has no skeleton in "${path}"`))
      const cached = parts.map((part) => bundle.get(part.path, part.type))
      const missing = parts.filter((_, i) => !cached[i])
      this.take(cached)
      if (missing.length === 0) return done(this)
      if (this.expectsPreload) Log.e('DBAssetLoader', `资源未进行预加载（mainRole、skin 的请忽视） bundle:${bundleName}   path:${missing[0].path}`)
      assets.loadMany(missing, null, (error, loaded) => {
        if (error) {
          Log.e('DBAssetLoader', error)
          return failed?.(error)
        }
        this.take(loaded ?? [])
        done(this)
      })
    })
  }

  private take(found: readonly (Asset | null)[]): void {
    for (const asset of found) {
      if (asset instanceof SkeletonAsset) this.skeletonAsset = asset
      else if (asset instanceof AtlasAsset) this.atlasAssets.push(asset)
    }
  }

  destroy(): void {
    if (this.skeletonAsset) assets.release(this.skeletonAsset)
    for (const atlas of this.atlasAssets.splice(0)) {
      assets.release(atlas)
      assets.release(atlas.texture)
    }
  }
}

/** Some bundles keep each skeleton in a folder, with any number of atlases; the others in a pair of files. */
function partsOf(bundle: Bundle, path: string): ListedAsset[] {
  if (TypeDefine.folderMode.includes(bundle.name)) return [...bundle.list(path, SkeletonAsset), ...bundle.list(path, AtlasAsset)]
  return [
    { bundle: bundle.name, path: path + TypeDefine.DB_SKE, type: SkeletonAsset },
    { bundle: bundle.name, path: path + TypeDefine.DB_TEX, type: AtlasAsset },
  ]
}
