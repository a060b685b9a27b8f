import type { Asset } from '#platform/engine/assets/Asset'
import type { AssetRequest, Bundle, LoadDone, LoadProgress } from '#platform/engine/assets/Bundle'
import type { Texture } from '#platform/engine/render/Texture'

export type { AssetRequest, LoadDone, LoadProgress } from '#platform/engine/assets/Bundle'

export const assets = {
  loadBundle(_nameOrUrl: string, _options: { version?: string } | LoadDone<Bundle> | null, _done?: LoadDone<Bundle>): void {},
  removeBundle(_bundle: Bundle): void {},
  /** Only when it is loaded; starts nothing. */
  getBundle(_name: string): Bundle | null {
    return null
  },
  get bundles(): readonly Bundle[] {
    return []
  },
  /** `register` runs each time the bundle of that name is loaded, before anyone hears of it. */
  registerCode(_name: string, _load: () => Promise<{ register(): void }>): void {},
  loadMany(_requests: AssetRequest | AssetRequest[], _progress: LoadProgress | null, _done: LoadDone<(Asset | null)[]>): void {},
  /** PNG or JPEG; kept by address. */
  loadRemoteImage(_url: string, _done: LoadDone<Texture>): void {},
  release(_asset: Asset): void {},
}
