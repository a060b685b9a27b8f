import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import type { AssetSource, Loader } from '#platform/engine/assets/loaders'
import { ports } from '#platform/engine/current'
import type { Texture } from '#platform/engine/render/Texture'

/** The bundle as its assets see it. */
export interface Siblings {
  engEntry(path: string, type: AssetType): AssetEntry | Error
  engPicture(file: string): AssetEntry
}

export interface EntryOptions {
  path: string
  url: string
  extra?: Record<string, unknown>
  /** The bundle around the asset; null for an asset that stands alone. */
  siblings: Siblings | null
}

const NOT_FAILED = Number.POSITIVE_INFINITY
/** A failure that is older tells nothing about the host any more: its line may be back. */
const FAILURE_MS = 2000

/** An asset of a bundle, loaded or not. */
export class AssetEntry<A extends Asset = Asset> {
  readonly path: string
  readonly url: string
  readonly extra: Record<string, unknown>
  private readonly siblings: Siblings | null
  private _asset: A | null = null
  private loading: Promise<A> | null = null
  private needs: AssetEntry[] = []
  private onRead: (() => void)[] = []
  /** A load that `prepare` has started and nobody has asked for yet. */
  private prepared: { load: Promise<A>; failedAt: number } | null = null

  constructor(
    private readonly loader: Loader<A>,
    options: EntryOptions,
  ) {
    this.path = options.path
    this.url = options.url
    this.extra = options.extra ?? {}
    this.siblings = options.siblings
  }

  get type(): AssetType<A> {
    return this.loader.type
  }

  /** null while it isn't loaded, and after an asset that it depends on was released. */
  get asset(): A | null {
    if (!this._asset?.isValid) return null
    for (const need of this.needs) if (!need.asset) return null
    return this._asset
  }

  /** All requests share one load; after a failure it can be tried again. `onRead`: the file has been read. */
  load(onRead?: () => void): Promise<A> {
    const { asset } = this
    const prepared = this.prepared && ports().clock.now() < this.prepared.failedAt + FAILURE_MS ? this.prepared : null
    this.prepared = null
    if (asset) return Promise.resolve(asset)
    if (onRead) this.onRead.push(onRead)
    if (!this.loading) {
      const forget = () => {
        this.loading = null
        this.onRead = []
      }
      this.loading = prepared?.load ?? this.readAsset()
      this.loading.then(forget, forget)
    }
    return this.loading
  }

  /** Starts downloading the file, or the picture that the asset needs, before anybody asks. Decodes nothing. */
  fetch(): void {
    if (this.asset || this.loading || this.prepared) return
    const { url, extra, siblings } = this
    if (url) {
      if (!extra.stream) ports().assets.fetchEarly?.(url)
      return
    }
    const picture = siblings && this.loader.pictureOf?.(extra, siblings)
    if (picture instanceof AssetEntry) picture.fetch()
  }

  /** Starts loading before anybody asks. A failure is kept for a `load` that soon follows, so that an unreachable host is waited for only once. */
  prepare(): void {
    if (this.asset || this.loading || this.prepared?.failedAt === NOT_FAILED) return
    const prepared = { load: this.readAsset(), failedAt: NOT_FAILED }
    prepared.load.catch(() => {
      prepared.failedAt = ports().clock.now()
    })
    this.prepared = prepared
  }

  release(): void {
    // An asset that is still loading is released when it arrives.
    this.prepared?.load.then(
      (asset) => asset.destroy(),
      () => {},
    )
    this.prepared = null
    this._asset?.destroy()
    this._asset = null
  }

  private async readAsset(): Promise<A> {
    this.needs = []
    try {
      const asset = await this.loader.load(this.source())
      asset.engOrigin(this.path.slice(this.path.lastIndexOf('/') + 1), this.url)
      this._asset = asset
      return asset
    } catch (cause) {
      ports().assets.distrust?.(this.url)
      throw new Error(`${this.path} cannot be loaded: ${cause instanceof Error ? cause.message : cause}`, { cause })
    }
  }

  private source(): AssetSource {
    const { path, url, extra } = this
    const { assets } = ports()
    const given = typeof extra.text === 'string' ? extra.text : null
    const text = () => this.read(given === null ? assets.readText(url) : Promise.resolve(given))
    return {
      path,
      url,
      extra,
      text,
      json: async () => JSON.parse(await text()),
      bytes: () => this.read(given === null ? assets.readBytes(url) : Promise.resolve(new TextEncoder().encode(given))),
      image: () => this.read(assets.readImage(url)),
      need: <N extends Asset>(path: string, type: AssetType<N>) => this.need(this.siblings?.engEntry(path, type)) as Promise<N>,
      needPicture: (file) => this.need(this.siblings?.engPicture(file)) as Promise<Texture>,
    }
  }

  private async need(entry: AssetEntry | Error = new Error('it stands in no bundle')): Promise<Asset> {
    if (entry instanceof Error) throw entry
    this.needs.push(entry)
    return entry.load()
  }

  private async read<T>(file: Promise<T>): Promise<T> {
    const content = await file
    for (const fn of this.onRead.splice(0)) fn()
    return content
  }
}
