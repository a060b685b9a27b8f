import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { AssetKind, AssetRow, BundleList } from '#platform/engine/assets/format'
import { fileName, hash } from './hash'
import { IMAGE_ENDING } from './image'
import type { Made, Unit, Words } from './kinds'

/** The assets and words that one unit has left in its bundle. */
interface Entry {
  key: string
  bundle: string
  index: AssetRow[]
  files: string[]
  words?: Words
}

const DEFAULT_ENDING: Partial<Record<AssetKind, string>> = { image: IMAGE_ENDING, audio: 'wav', buffer: 'bin', text: 'txt' }

/** Kinds whose files are stored in the index itself. Dozens of them are read at the start, and a request for each would cost more than its bytes. */
const IN_THE_INDEX: readonly AssetKind[] = ['material', 'shader']

/** The bundles on disk, and a list of what was made from which inputs. */
export class Store {
  private _old: Record<string, Entry> = {}
  private readonly _entries: Record<string, Entry> = {}
  private readonly _listFile: string

  constructor(
    readonly out: string,
    readonly cache: string,
  ) {
    this._listFile = join(cache, 'units.json')
  }

  async open(): Promise<void> {
    await mkdir(this.out, { recursive: true })
    await mkdir(this.cache, { recursive: true })
    if (existsSync(this._listFile)) this._old = JSON.parse(await readFile(this._listFile, 'utf8'))
  }

  /** Makes the unit when its inputs have changed or a file of it is gone; tells whether it did. */
  async take(unit: Unit, tools: string): Promise<boolean> {
    const key = hash(`${tools}${unit.bundle}${JSON.stringify(unit.inputs)}`)
    const old = this._old[unit.name]
    if (old?.key === key && old.files.every((file) => existsSync(join(this.out, old.bundle, file)))) {
      this._entries[unit.name] = old
      return false
    }
    this._entries[unit.name] = await this._write(unit, key, await unit.make())
    return true
  }

  private async _write(unit: Unit, key: string, made: Made): Promise<Entry> {
    const folder = join(this.out, unit.bundle)
    await mkdir(folder, { recursive: true })
    const files = new Map<string, Uint8Array | string>()
    const index = made.assets.map(({ path, kind, bytes, ending, extra }): AssetRow => {
      if (IN_THE_INDEX.includes(kind) && typeof bytes === 'string') return [path, kind, '', { ...extra, text: bytes }]
      const file = bytes === undefined ? '' : fileName(bytes, ending ?? DEFAULT_ENDING[kind] ?? 'json')
      if (bytes !== undefined) files.set(file, bytes)
      return extra ? [path, kind, file, extra] : [path, kind, file]
    })
    await Promise.all([...files].map(([name, bytes]) => writeFile(join(folder, name), bytes)))
    return { key, bundle: unit.bundle, index, files: [...files.keys()], words: made.words }
  }

  /** The characters that these bundles need in the page's fonts, or those of all bundles. */
  words(bundles?: readonly string[]): Required<Words> {
    const all = Object.values(this._entries).flatMap(({ bundle, words }) => (words && (!bundles || bundles.includes(bundle)) ? [words] : []))
    const characters = (kind: keyof Words) => [...new Set(all.map((words) => words[kind] ?? '').join(''))].sort().join('')
    return { body: characters('body'), title: characters('title') }
  }

  /** Writes the indexes, drops what no unit made any more, and tells the number of bundles. */
  async close(order: string[]): Promise<number> {
    const bundles = new Map<string, { index: AssetRow[]; files: Set<string> }>()
    for (const name of order) {
      const entry = this._entries[name]
      const bundle = bundles.get(entry.bundle) ?? { index: [], files: new Set(['index.json']) }
      bundle.index.push(...entry.index)
      for (const file of entry.files) bundle.files.add(file)
      bundles.set(entry.bundle, bundle)
    }
    const versions: BundleList = {}
    for (const [name, { index, files }] of bundles) {
      checkPaths(name, index)
      versions[name] = hash(JSON.stringify(index)).slice(0, 8)
      await writeIfChanged(join(this.out, name, 'index.json'), JSON.stringify({ name, version: versions[name], assets: index }))
      for (const file of await readdir(join(this.out, name))) if (!files.has(file)) await rm(join(this.out, name, file), { recursive: true })
    }
    for (const name of await readdir(this.out)) if (!bundles.has(name) && name !== 'bundles.json') await rm(join(this.out, name), { recursive: true })
    await writeIfChanged(join(this.out, 'bundles.json'), JSON.stringify(versions))
    await writeFile(this._listFile, JSON.stringify(this._entries))
    return bundles.size
  }
}

function checkPaths(bundle: string, index: AssetRow[]): void {
  const seen = new Set<string>()
  for (const [path, kind] of index) {
    if (seen.has(`${kind} ${path}`)) throw new Error(`bundle "${bundle}" holds two ${kind} assets "${path}"`)
    seen.add(`${kind} ${path}`)
  }
}

async function writeIfChanged(file: string, text: string): Promise<void> {
  if (!existsSync(file) || (await readFile(file, 'utf8')) !== text) await writeFile(file, text)
}
