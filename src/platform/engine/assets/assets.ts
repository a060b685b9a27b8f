import '#platform/engine/assets/AudioClip'
import '#platform/engine/assets/BitmapFont'
import '#platform/engine/assets/BufferAsset'
import '#platform/engine/assets/JsonAsset'
import '#platform/engine/assets/TextAsset'
import '#platform/engine/assets/TextFont'
import '#platform/engine/assets/TiledMapAsset'
import '#platform/engine/render/Material'
import '#platform/engine/render/ParticleAsset'
import '#platform/engine/render/SpriteFrame'
import '#platform/skeleton/AtlasAsset'
import '#platform/skeleton/SkeletonAsset'
import type { Asset } from '#platform/engine/assets/Asset'
import { AssetEntry } from '#platform/engine/assets/AssetEntry'
import { Bundle } from '#platform/engine/assets/Bundle'
import type { AssetRequest, BatchItem, LoadDone, LoadProgress } from '#platform/engine/assets/batch'
import { loadBatch } from '#platform/engine/assets/batch'
import type { BundleList } from '#platform/engine/assets/format'
import { answerLater, later } from '#platform/engine/assets/later'
import { loadersOf } from '#platform/engine/assets/loaders'
import { readIndex, readJson } from '#platform/engine/assets/readIndex'
import { ports } from '#platform/engine/current'
import type { Texture } from '#platform/engine/render/Texture'

export type { AssetRequest, LoadDone, LoadProgress } from '#platform/engine/assets/batch'

const PREPARED_AT_ONCE = 10

type BundleCode = () => Promise<{ register(): void }>

const bundles = new Map<string, Bundle>()
const loading = new Map<string, Promise<Bundle>>()
const codes = new Map<string, BundleCode>()
const remoteImages = new Map<string, AssetEntry>()
let list: Promise<BundleList> | null = null

/** Loads the list once. After a failure the next bundle tries again. */
function readList(): Promise<BundleList> {
  if (!list) {
    const { assets: port } = ports()
    list = readJson<BundleList>(port, port.address('', 'bundles.json'), (value) => typeof value === 'object' && value !== null)
    list.catch(() => {
      list = null
    })
  }
  return list
}

/** `place`: the bundle's name, or the address of a bundle on another host. */
async function readBundle(place: string, name: string, version?: string): Promise<Bundle> {
  const port = ports().assets
  const address = (file: string) => port.address(place, file)
  if (place === name) {
    const known = await readList()
    if (Object.hasOwn(known, name)) version ??= known[name]
    else if (codes.has(name)) return new Bundle({ name, version: '', assets: [] }, address)
    else throw new Error(`there is no bundle "${name}"`)
  }
  const index = await readIndex(port, place, version)
  return new Bundle({ ...index, name }, address)
}

async function openBundle(place: string, name: string, version?: string): Promise<Bundle> {
  const [bundle, code] = await Promise.all([readBundle(place, name, version), codes.get(name)?.()])
  code?.register()
  bundles.set(name, bundle)
  return bundle
}

function remoteImage(url: string): AssetEntry {
  let entry = remoteImages.get(url)
  if (!entry) {
    entry = new AssetEntry(loadersOf('image')[0], { path: url, url, siblings: null })
    remoteImages.set(url, entry)
  }
  return entry
}

/** Loaded bundles are taken at once; all others go through `assets.loadBundle`, where the game may pace them. */
function findBundle(name: string): Promise<Bundle | Error> {
  const bundle = assets.getBundle(name)
  if (bundle) return Promise.resolve(bundle)
  return new Promise((resolve) => assets.loadBundle(name, null, (error, loaded) => resolve(loaded ?? error ?? new Error(`there is no bundle "${name}"`))))
}

function itemsOf(request: AssetRequest, found: ReadonlyMap<string, Bundle | Error>): BatchItem[] {
  if ('url' in request) return [{ request, entry: remoteImage(request.url) }]
  const bundle = found.get(request.bundle) as Bundle | Error
  if (bundle instanceof Error) return [{ request, entry: bundle }]
  if ('path' in request) return [{ request, entry: bundle.engEntry(request.path, request.type) }]
  const entries = bundle.engEntries(request.dir)
  if (entries.length === 0 && request.dir) return [{ request, entry: bundle.engMissing(request.dir) }]
  return entries.map((entry) => ({ request: { bundle: bundle.name, path: entry.path, type: entry.type }, entry }))
}

/** What the request asks for of a bundle that is loaded. */
function knownEntries(request: AssetRequest): AssetEntry[] {
  if (!('bundle' in request) || !bundles.has(request.bundle)) return []
  return itemsOf(request, bundles).flatMap(({ entry }) => (entry instanceof AssetEntry ? [entry] : []))
}

async function loadRequests(requests: AssetRequest[], progress: LoadProgress | null, done: LoadDone<(Asset | null)[]>): Promise<void> {
  const names = new Set(requests.flatMap((request) => ('bundle' in request ? [request.bundle] : [])))
  const found = new Map(await Promise.all([...names].map(async (name) => [name, await findBundle(name)] as const)))
  loadBatch(
    requests.flatMap((request) => itemsOf(request, found)),
    progress,
    done,
  )
}

export const assets = {
  /** All requests for a name share one load. The game may replace this member; the original needs no `this`. */
  loadBundle(nameOrUrl: string, options: { version?: string } | LoadDone<Bundle> | null, done?: LoadDone<Bundle>): void {
    const answer = typeof options === 'function' ? options : done
    const version = typeof options === 'function' ? undefined : options?.version
    const place = nameOrUrl.replace(/\/+$/, '')
    const name = place.slice(place.lastIndexOf('/') + 1)
    const loaded = bundles.get(name)
    let load = loaded ? Promise.resolve(loaded) : loading.get(name)
    if (!load) {
      load = openBundle(place, name, version).finally(() => loading.delete(name))
      loading.set(name, load)
    }
    answerLater(load, answer)
  },

  /** Removes the bundle from the list. Its loaded assets stay usable. */
  removeBundle(bundle: Bundle): void {
    if (bundles.get(bundle.name) === bundle) bundles.delete(bundle.name)
  },

  /** null unless the bundle is loaded; starts no loading. */
  getBundle(name: string): Bundle | null {
    return bundles.get(name) ?? null
  },

  get bundles(): readonly Bundle[] {
    return [...bundles.values()]
  },

  /**
   * `register` runs each time that the bundle of that name is loaded, before the load's callback, because a module's
   * code is evaluated only once, while what it has registered may be removed with the bundle.
   */
  registerCode(name: string, load: BundleCode): void {
    codes.set(name, load)
  },

  hasCode(name: string): boolean {
    return codes.has(name)
  },

  /** Asks for everything, whatever fails; the results stand in the order of the requests, null for those that failed. */
  loadMany(requests: AssetRequest | AssetRequest[], progress: LoadProgress | null, done: LoadDone<(Asset | null)[]>): void {
    loadRequests(Array.isArray(requests) ? [...requests] : [requests], progress, done)
  },

  /** Asks the host for all files that will be needed soon, and reads none of them. Bundles that aren't there yet are passed over. */
  fetch(requests: readonly AssetRequest[]): void {
    for (const entry of requests.flatMap(knownEntries)) entry.fetch()
  },

  /**
   * Loads assets that will be asked for soon, so that lists which are loaded one after another don't wait for the host
   * each time. Only a few at once, because reading them takes time too. Bundles that aren't loaded yet are left out.
   */
  prepare(requests: readonly AssetRequest[]): void {
    for (const entry of requests.slice(0, PREPARED_AT_ONCE).flatMap(knownEntries)) entry.prepare()
    if (requests.length > PREPARED_AT_ONCE) later(() => assets.prepare(requests.slice(PREPARED_AT_ONCE)))
  },

  /** PNG, JPEG or WebP; kept by address. */
  loadRemoteImage(url: string, done: LoadDone<Texture>): void {
    answerLater(remoteImage(url).load() as Promise<Texture>, done)
  },

  /** For whoever can't use what the file holds: the next load asks the host for it, past the browser's cache. */
  reject(asset: Asset): void {
    ports().assets.distrust?.(asset.nativeUrl)
    asset.destroy()
  },

  /** Frees its memory, also for everyone who still holds it. */
  release(asset: Asset): void {
    asset.destroy()
  },
}
