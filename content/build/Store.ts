import { existsSync, statSync } from 'node:fs'
import { copyFile, mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { AssetKind, AssetRow, BundleIndex, BundleList, PackRow } from '#platform/engine/assets/format'
import { fileName, hash } from './hash'
import { IMAGE_ENDING } from './image'
import type { Made, Unit } from './kinds'
import { renameNew } from './renameNew'

/** What one unit has made. */
interface Entry {
  key: string
  bundle: string
  index: AssetRow[]
  /** Bytes of each file. */
  files: Record<string, number>
  /** Its pictures were encoded quickly. */
  quick?: true
}

/** A unit that has to be made. */
interface Job {
  unit: Unit
  key: string
  work: number
}

const DEFAULT_ENDING: Partial<Record<AssetKind, string>> = { image: IMAGE_ENDING, audio: 'wav', buffer: 'bin', text: 'txt' }

/** Texts up to this length are stored in the index, because a request for each would take longer than their bytes. */
const MAX_TEXT_IN_INDEX = 48_000
/** Larger files aren't packed with others. */
const MAX_PACKED_BYTES = 24_000
/** Size of a pack. Whoever needs one of its files loads all of them, so packs of sounds are smaller. */
const PACK_BYTES: Partial<Record<AssetKind, number>> = { image: 256_000, audio: 128_000 }

/** Writes the bundles, and knows which units have changed since the last build. All files are kept in a cache, from which the bundles are copied. */
export class Store {
  private previous: Record<string, Entry> = {}
  private readonly entries: Record<string, Entry> = {}
  private readonly listFile: string
  private readonly files: string

  constructor(
    readonly out: string,
    readonly cache: string,
    /** Larger files are good enough. */
    readonly quick = false,
  ) {
    this.listFile = join(cache, 'units.json')
    this.files = join(cache, 'files')
  }

  async open(): Promise<void> {
    await mkdir(this.out, { recursive: true })
    await mkdir(this.files, { recursive: true })
    this.previous = await readList(this.listFile)
  }

  /**
   * Returns the units that have to be built: those whose inputs have changed, that miss a file, or whose files are larger than wanted. The largest
   * come first, so that no thread is still busy with one when the others have finished.
   */
  outdated(units: readonly Unit[], tools: string): Job[] {
    const jobs: Job[] = []
    for (const unit of units) {
      const inputs = JSON.stringify(unit.inputs, refuseFunctions)
      const key = hash(`${tools}${unit.bundle}${inputs}`)
      const old = this.previous[unit.name]
      if (old?.key === key && (this.quick || !old.quick) && Object.entries(old.files).every(([file, size]) => isWhole(join(this.files, file), size)))
        this.entries[unit.name] = old
      else jobs.push({ unit, key, work: unit.work ?? inputs.length })
    }
    return jobs.sort((a, b) => b.work - a.work)
  }

  async make({ unit, key }: Job): Promise<void> {
    this.entries[unit.name] = await this.write(unit, key, await unit.make())
  }

  private async write(unit: Unit, key: string, made: Made): Promise<Entry> {
    const files = new Map<string, Uint8Array>()
    const index = made.assets.map(({ path, kind, bytes, ending, extra }): AssetRow => {
      if (typeof bytes === 'string' && bytes.length <= MAX_TEXT_IN_INDEX && !extra?.stream) return [path, kind, '', { ...extra, text: bytes }]
      const file = bytes === undefined ? '' : fileName(bytes, ending ?? DEFAULT_ENDING[kind] ?? 'json')
      if (bytes !== undefined) files.set(file, Buffer.from(bytes))
      return extra ? [path, kind, file, extra] : [path, kind, file]
    })
    await Promise.all([...files].map(([name, bytes]) => writeFile(join(this.files, name), bytes)))
    const sizes = Object.fromEntries([...files].map(([name, bytes]) => [name, bytes.length]))
    return { key, bundle: unit.bundle, index, files: sizes, ...(this.quick && index.some(([, kind]) => kind === 'image') && { quick: true }) }
  }

  /** Writes the bundles, removes files that are no longer needed, and returns the number of bundles. */
  async close(order: string[]): Promise<number> {
    const bundles = new Map<string, Entry[]>()
    for (const name of order) {
      const entry = this.entries[name]
      bundles.set(entry.bundle, [...(bundles.get(entry.bundle) ?? []), entry])
    }
    const versions: BundleList = Object.fromEntries(
      await Promise.all([...bundles].map(async ([name, entries]) => [name, await this.writeBundle(name, entries)])),
    )
    await removeOthers(this.out, [...bundles.keys(), 'bundles.json'])
    await removeOthers(
      this.files,
      Object.values(this.entries).flatMap(({ files }) => Object.keys(files)),
    )
    await writeIfChanged(join(this.out, 'bundles.json'), JSON.stringify(versions))
    await writeFile(`${this.listFile}.new`, JSON.stringify(this.entries))
    renameNew(this.listFile)
    return bundles.size
  }

  /** Returns the bundle's version. */
  private async writeBundle(name: string, entries: readonly Entry[]): Promise<string> {
    const folder = join(this.out, name)
    const assets = entries.flatMap(({ index }) => index)
    checkPaths(name, assets)
    const sizes = Object.assign({}, ...entries.map(({ files }) => files))
    const packs = packsOf(assets, sizes)
    const version = hash(JSON.stringify([assets, packs])).slice(0, 8)
    const packed = new Set(packs.flatMap(([, files]) => files.map(([file]) => file)))
    const single = Object.keys(sizes).filter((file) => !packed.has(file))
    await mkdir(folder, { recursive: true })
    for (const file of single) if (!isWhole(join(folder, file), sizes[file])) await copyFile(join(this.files, file), join(folder, file))
    for (const [pack, files] of packs) {
      if (
        isWhole(
          join(folder, pack),
          files.reduce((sum, [, size]) => sum + size, 0),
        )
      )
        continue
      await writeFile(join(folder, pack), Buffer.concat(await Promise.all(files.map(([file]) => readFile(join(this.files, file))))))
    }
    const index: BundleIndex = { name, version, assets, ...(packs.length > 0 && { packs }) }
    await writeIfChanged(join(folder, 'index.json'), JSON.stringify(index))
    await removeOthers(folder, [...single, ...packs.map(([pack]) => pack), 'index.json'])
    return version
  }
}

/** In JSON all functions are equal, so what they make would never be made anew. */
function refuseFunctions(key: string, value: unknown): unknown {
  if (typeof value === 'function') throw new Error(`an input is a function: ${key}`)
  return value
}

/** Neighbours in the index share a pack, because they are mostly needed together. */
function packsOf(assets: readonly AssetRow[], sizes: Readonly<Record<string, number>>): PackRow[] {
  const packs: PackRow[1][] = []
  for (const [kind, limit] of Object.entries(PACK_BYTES)) {
    const files = new Set(assets.flatMap(([, one, file]) => (one === kind && sizes[file] <= MAX_PACKED_BYTES ? [file] : [])))
    let room = 0
    for (const file of files) {
      const size = sizes[file]
      if (size > room) {
        packs.push([])
        room = limit
      }
      packs.at(-1)?.push([file, size])
      room -= size
    }
  }
  return packs.filter((files) => files.length > 1).map((files) => [fileName(JSON.stringify(files), 'pack'), files])
}

function checkPaths(bundle: string, index: AssetRow[]): void {
  const seen = new Set<string>()
  for (const [path, kind] of index) {
    if (seen.has(`${kind} ${path}`)) throw new Error(`bundle "${bundle}" holds two ${kind} assets "${path}"`)
    seen.add(`${kind} ${path}`)
  }
}

/** Whether the file is there with all its bytes: a build that was stopped leaves cut-off ones. */
function isWhole(file: string, size: number): boolean {
  return statSync(file, { throwIfNoEntry: false })?.size === size
}

/** A list that can't be read counts as missing, and everything is built anew. */
async function readList(file: string): Promise<Record<string, Entry>> {
  try {
    return JSON.parse(await readFile(file, 'utf8'))
  } catch {
    return {}
  }
}

async function removeOthers(folder: string, wanted: readonly string[]): Promise<void> {
  const names = new Set(wanted)
  for (const name of await readdir(folder)) if (!names.has(name)) await rm(join(folder, name), { recursive: true, maxRetries: 5 })
}

async function writeIfChanged(file: string, text: string): Promise<void> {
  if (!existsSync(file) || (await readFile(file, 'utf8')) !== text) await writeFile(file, text)
}
