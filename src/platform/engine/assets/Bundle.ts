import type { AssetType } from '#platform/engine/assets/Asset'
import { Asset } from '#platform/engine/assets/Asset'
import { AssetEntry } from '#platform/engine/assets/AssetEntry'
import type { LoadDone, LoadProgress } from '#platform/engine/assets/batch'
import { loadBatch } from '#platform/engine/assets/batch'
import type { AssetRow, BundleIndex } from '#platform/engine/assets/format'
import { answerLater, later } from '#platform/engine/assets/later'
import { loadersOf } from '#platform/engine/assets/loaders'
import { Prefab, prefabEntry } from '#platform/engine/assets/Prefab'
import { placeInPack } from '#platform/engine/assets/place'

export interface ListedAsset {
  bundle: string
  path: string
  type: AssetType
}

/** Files lie side by side in the bundle's folder: a name that leads elsewhere is refused, whoever wrote the index. */
const FILE = /^\w[\w.-]*$/

/** A request for a base class also finds its subclasses, and the other way round: only the loaded file tells which kind of font it holds. */
function related(a: AssetType, b: AssetType): boolean {
  return a === b || a.prototype instanceof b || b.prototype instanceof a
}

export class Bundle {
  readonly name: string
  readonly version: string
  private readonly entries: AssetEntry[] = []
  private readonly byPath = new Map<string, AssetEntry[]>()
  private readonly pictures = new Map<string, AssetEntry>()
  private readonly address: (file: string) => string
  /** Where the files of packs lie. */
  private readonly packed = new Map<string, string>()

  constructor(index: BundleIndex, address: (file: string) => string) {
    this.name = index.name
    this.version = index.version
    this.address = address
    for (const [pack, files] of index.packs ?? []) {
      let start = 0
      for (const [file, size] of files) {
        this.packed.set(file, placeInPack(this.fileAddress(pack), start, size))
        start += size
      }
    }
    for (const row of index.assets) this.add(row)
  }

  /** null unless the asset has been loaded. */
  get<A extends Asset>(path: string, type: AssetType<A>): A | null {
    const asset = this.find(path, type)?.asset
    return asset instanceof type ? asset : null
  }

  /** Whether the index lists it, loaded or not. */
  has(path: string, type: AssetType): boolean {
    return this.find(path, type) !== null
  }

  /** Everything below the folder, at any depth, in the order of the index; "" or "./" is the whole bundle. */
  list(dir: string, type?: AssetType): ListedAsset[] {
    return this.engEntries(dir, type).map((entry) => ({ bundle: this.name, path: entry.path, type: entry.type }))
  }

  load<A extends Asset>(path: string, type: AssetType<A>, done: LoadDone<A>): void {
    answerLater(this.loadAsset(path, type), done)
  }

  loadDir(dir: string, progress: LoadProgress | null, done: LoadDone<Asset[]>): void {
    const entries = this.engEntries(dir)
    if (entries.length === 0 && dir) {
      later(() => done(this.engMissing(dir), null))
      return
    }
    const items = entries.map((entry) => ({ request: { bundle: this.name, path: entry.path, type: entry.type }, entry }))
    loadBatch(items, progress, (error, assets) => done(error, error ? null : (assets as Asset[])))
  }

  /** Frees all loaded assets, even those still in use. */
  releaseAll(): void {
    for (const entry of [...this.entries, ...this.pictures.values()]) entry.release()
  }

  // --- for the engine

  engEntries(dir: string, type?: AssetType): AssetEntry[] {
    const folder = dir.replace(/^(?:\.?\/)+|\/+$/g, '')
    const prefix = folder && folder !== '.' ? `${folder}/` : ''
    return this.entries.filter((entry) => entry.path.startsWith(prefix) && (!type || related(entry.type, type)))
  }

  engEntry(path: string, type: AssetType = Asset): AssetEntry | Error {
    return this.find(path, type) ?? this.engMissing(path, type)
  }

  engMissing(path: string, type?: AssetType): Error {
    return new Error(`bundle "${this.name}" has no ${type && type !== Asset ? `${type.name} ` : ''}"${path}"`)
  }

  /** The picture in that file, listed in the index or not. */
  engPicture(file: string): AssetEntry {
    let entry = this.pictures.get(file)
    if (!entry) {
      entry = new AssetEntry(loadersOf('image')[0], { path: file, url: this.fileAddress(file), siblings: this })
      this.pictures.set(file, entry)
    }
    return entry
  }

  private find(path: string, type: AssetType): AssetEntry | null {
    if (type === Prefab) return prefabEntry(this.name, path)
    const entries = this.byPath.get(path)
    if (!entries) return null
    for (const entry of entries) if (entry.type === type) return entry
    for (const entry of entries) if (related(entry.type, type)) return entry
    return null
  }

  private async loadAsset<A extends Asset>(path: string, type: AssetType<A>): Promise<A> {
    const asset = await this.find(path, type)?.load()
    if (asset instanceof type) return asset
    throw this.engMissing(path, type)
  }

  /** Kinds that nobody here can read are left out. */
  private add([path, kind, file, extra]: AssetRow): void {
    const url = file && this.fileAddress(file)
    const entries = loadersOf(kind, extra).map((loader) => new AssetEntry(loader, { path, url, extra, siblings: this }))
    if (entries.length === 0) return
    this.entries.push(...entries)
    this.byPath.set(path, [...(this.byPath.get(path) ?? []), ...entries])
    if (kind === 'image') this.pictures.set(file, entries[0])
  }

  private fileAddress(file: string): string {
    if (!FILE.test(file)) throw new Error(`bundle "${this.name}" names a file outside its folder: "${file}"`)
    return this.packed.get(file) ?? this.address(file)
  }
}
