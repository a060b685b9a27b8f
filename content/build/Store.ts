import { existsSync } from 'node:fs'
import { copyFile, mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { AssetKind, AssetRow, BundleIndex, BundleList, PackRow } from '#platform/engine/assets/format'
import { fileName, hash } from './hash'
import { IMAGE_ENDING } from './image'
import type { Made, Unit, Words } from './kinds'

/** The assets and words that one unit has left in its bundle. */
interface Entry {
  key: string
  bundle: string
  index: AssetRow[]
  /** Bytes of each file. */
  files: Record<string, number>
  words?: Words
}

/** A unit that has to be made. */
interface Job {
  unit: Unit
  key: string
  /** Length of its inputs, which tells roughly how much work it is. */
  size: number
}

const DEFAULT_ENDING: Partial<Record<AssetKind, string>> = { image: IMAGE_ENDING, audio: 'wav', buffer: 'bin', text: 'txt' }

/** Texts up to this length stand in the index itself: a request for each would cost more than their bytes. */
const LONGEST_IN_INDEX = 48_000
/** Bytes. Larger files are worth a request of their own. */
const LARGEST_PACKED = 48_000
/** Bytes of a pack. Whoever needs one of its files loads all; phones load a sound only when it is played. */
const PACK_SIZES: Partial<Record<AssetKind, number>> = { image: 256_000, audio: 128_000 }

/** The bundles on disk, and a list of what was made from which inputs. Every file also lies in the cache, from which the bundles are put together. */
export class Store {
  private old: Record<string, Entry> = {}
  private readonly entries: Record<string, Entry> = {}
  private readonly listFile: string
  private readonly files: string

  constructor(
    readonly out: string,
    readonly cache: string,
  ) {
    this.listFile = join(cache, 'units.json')
    this.files = join(cache, 'files')
  }

  async open(): Promise<void> {
    await mkdir(this.out, { recursive: true })
    await mkdir(this.files, { recursive: true })
    if (existsSync(this.listFile)) this.old = JSON.parse(await readFile(this.listFile, 'utf8'))
  }

  /**
   * Keeps the units that are up to date, and gives those whose inputs have changed or that miss a file. The largest come first: one that is begun
   * last would be made while the other threads have nothing left to do.
   */
  outdated(units: readonly Unit[], tools: string): Job[] {
    const jobs: Job[] = []
    for (const unit of units) {
      const inputs = JSON.stringify(unit.inputs)
      const key = hash(`${tools}${unit.bundle}${inputs}`)
      const old = this.old[unit.name]
      if (old?.key === key && Object.keys(old.files).every((file) => existsSync(join(this.files, file)))) this.entries[unit.name] = old
      else jobs.push({ unit, key, size: inputs.length })
    }
    return jobs.sort((a, b) => b.size - a.size)
  }

  async make({ unit, key }: Job): Promise<void> {
    this.entries[unit.name] = await this.write(unit, key, await unit.make())
  }

  private async write(unit: Unit, key: string, made: Made): Promise<Entry> {
    const files = new Map<string, Uint8Array>()
    const index = made.assets.map(({ path, kind, bytes, ending, extra }): AssetRow => {
      if (typeof bytes === 'string' && bytes.length <= LONGEST_IN_INDEX && !extra?.stream) return [path, kind, '', { ...extra, text: bytes }]
      const file = bytes === undefined ? '' : fileName(bytes, ending ?? DEFAULT_ENDING[kind] ?? 'json')
      if (bytes !== undefined) files.set(file, Buffer.from(bytes))
      return extra ? [path, kind, file, extra] : [path, kind, file]
    })
    await Promise.all([...files].map(([name, bytes]) => writeFile(join(this.files, name), bytes)))
    const sizes = Object.fromEntries([...files].map(([name, bytes]) => [name, bytes.length]))
    return { key, bundle: unit.bundle, index, files: sizes, words: made.words }
  }

  /** The characters that these bundles need in the page's fonts, or those of all bundles. */
  words(bundles?: readonly string[]): Required<Words> {
    const all = Object.values(this.entries).flatMap(({ bundle, words }) => (words && (!bundles || bundles.includes(bundle)) ? [words] : []))
    const characters = (kind: keyof Words) => [...new Set(all.map((words) => words[kind] ?? '').join(''))].sort().join('')
    return { body: characters('body'), title: characters('title') }
  }

  /** Writes the bundles, drops what no unit made any more, and tells the number of bundles. */
  async close(order: string[]): Promise<number> {
    const bundles = new Map<string, Entry[]>()
    for (const name of order) {
      const entry = this.entries[name]
      bundles.set(entry.bundle, [...(bundles.get(entry.bundle) ?? []), entry])
    }
    const versions: BundleList = {}
    for (const [name, entries] of bundles) versions[name] = await this.writeBundle(name, entries)
    await removeOthers(this.out, [...bundles.keys(), 'bundles.json'])
    await removeOthers(
      this.files,
      Object.values(this.entries).flatMap(({ files }) => Object.keys(files)),
    )
    await writeIfChanged(join(this.out, 'bundles.json'), JSON.stringify(versions))
    await writeFile(this.listFile, JSON.stringify(this.entries))
    return bundles.size
  }

  /** Gives the bundle's version. */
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
    for (const file of single) if (!existsSync(join(folder, file))) await copyFile(join(this.files, file), join(folder, file))
    for (const [pack, files] of packs) {
      if (existsSync(join(folder, pack))) continue
      await writeFile(join(folder, pack), Buffer.concat(await Promise.all(files.map(([file]) => readFile(join(this.files, file))))))
    }
    const index: BundleIndex = { name, version, assets, ...(packs.length > 0 && { packs }) }
    await writeIfChanged(join(folder, 'index.json'), JSON.stringify(index))
    await removeOthers(folder, [...single, ...packs.map(([pack]) => pack), 'index.json'])
    return version
  }
}

/** Neighbours in the index share a pack, because they are mostly needed together. */
function packsOf(assets: readonly AssetRow[], sizes: Readonly<Record<string, number>>): PackRow[] {
  const packs: PackRow[1][] = []
  for (const [kind, limit] of Object.entries(PACK_SIZES)) {
    const files = new Set(assets.flatMap(([, one, file]) => (one === kind && sizes[file] <= LARGEST_PACKED ? [file] : [])))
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

async function removeOthers(folder: string, wanted: readonly string[]): Promise<void> {
  const names = new Set(wanted)
  for (const name of await readdir(folder)) if (!names.has(name)) await rm(join(folder, name), { recursive: true })
}

async function writeIfChanged(file: string, text: string): Promise<void> {
  if (!existsSync(file) || (await readFile(file, 'utf8')) !== text) await writeFile(file, text)
}
