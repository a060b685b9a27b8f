import { Lanes } from '#platform/browser/Lanes'
import type { BundleIndex, BundleList } from '#platform/engine/assets/format'
import { readPlace } from '#platform/engine/assets/place'
import type { AssetPort } from '#platform/ports'

/** The only files that change under their name; all others are named by their hash, or asked for with their version. */
const CHANGING = /\/(?:bundles|index)\.json$/

/** ms without a byte after which a request is given up. A slow line may take as long as it needs. */
const SILENCE = 10_000
/** ms for which a host that has been silent twice isn't asked any more, so that whoever loads in several steps doesn't wait for each of them. */
const DEAD = 3000
/** Downloads at a time: a browser opens no more connections to an older host. */
const LANES = 6
/** Packs that stay in memory, of a quarter of a megabyte each. */
const MOST_PACKS = 32

/** ms for which the refusal of a pack counts for its other files. */
const REFUSED = 300

class Silence extends Error {}

/** When a byte has last come from anywhere. */
let heardAt = 0

async function fetchOnce(url: string, cache: RequestCache, priority: RequestPriority): Promise<Uint8Array> {
  const abort = new AbortController()
  let limit: ReturnType<typeof setTimeout> | undefined
  const alive = () => {
    clearTimeout(limit)
    limit = setTimeout(() => abort.abort(new Silence(`${url} does not answer`)), SILENCE)
  }
  try {
    alive()
    const reply = await fetch(url, { cache, priority, signal: abort.signal })
    heardAt = performance.now()
    if (!reply.ok || !reply.body) throw new Error(`${url} answers with status ${reply.status}`)
    const parts: Uint8Array[] = []
    const reader = reply.body.getReader()
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value)
      heardAt = performance.now()
      alive()
    }
    return joined(parts)
  } finally {
    clearTimeout(limit)
  }
}

function joined(parts: readonly Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(parts.reduce((sum, part) => sum + part.length, 0))
  let at = 0
  for (const part of parts) {
    whole.set(part, at)
    at += part.length
  }
  return whole
}

/** The bundles lie beside the page. */
export class FetchAssets implements AssetPort {
  /** Downloads that nobody has read yet. */
  private readonly ahead = new Map<string, Promise<Uint8Array>>()
  /** Packs stay for their other files; the one that was read last stands last. */
  private readonly packs = new Map<string, Promise<Uint8Array>>()
  /** Files whose content could not be used; the browser's cache may still hold it. */
  private readonly damaged = new Set<string>()
  private readonly lanes = new Lanes(LANES)
  private deadUntil = 0

  address(bundle: string, file: string, version?: string): string {
    const folder = bundle.includes('/') ? bundle : `bundles/${bundle}`
    const url = new URL(`${folder.replace(/\/$/, '')}/${file}`, document.baseURI)
    if (version) url.searchParams.set('v', version)
    return url.href
  }

  /** The reader's own: decoders take the memory away. */
  readBytes(url: string): Promise<Uint8Array> {
    return this.read(url, (bytes) => bytes.slice())
  }

  readText(url: string): Promise<string> {
    return this.read(url, (bytes) => new TextDecoder().decode(bytes))
  }

  /** Decoded beside the main thread. */
  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    const source = await this.read(url, (bytes) => createImageBitmap(new Blob([bytes as BlobPart])))
    return { width: source.width, height: source.height, source }
  }

  distrust(url: string): void {
    const { file } = readPlace(url)
    this.damaged.add(file)
    // A pack that has arrived garbled must not serve the next reader.
    const pack = this.packs.get(file)
    pack?.then(
      () => {
        if (this.packs.get(file) === pack) this.packs.delete(file)
      },
      () => {},
    )
  }

  /**
   * The start-up asks for its bundles one after another, and would leave the line idle for a round trip each time.
   * This asks for all at once: the files of `whole`, in that order, and the indexes of `indexed`. Failures wait for the reader.
   */
  async fetchAhead(whole: readonly string[], indexed: readonly string[]): Promise<void> {
    const json = async <T>(url: string): Promise<T> => JSON.parse(new TextDecoder().decode(await this.begin(url)))
    try {
      const list = this.address('', 'bundles.json')
      const versions = await json<BundleList>(list)
      // The loading of the fonts has used up the first answer; the engine reads the list as well.
      this.begin(list)
      const indexOf = (name: string) => this.address(name, 'index.json', versions[name])
      const indexes = await Promise.all(whole.map((name) => json<BundleIndex>(indexOf(name))))
      for (const [i, index] of indexes.entries()) for (const file of filesOf(index)) this.fetchEarly(this.address(whole[i], file))
      for (const name of indexed) if (versions[name]) this.fetchEarly(indexOf(name))
    } catch {
      // A failure is left to those who read these files later: they ask again and tell the player.
    }
  }

  fetchEarly(url: string): void {
    this.begin(readPlace(url).file)
  }

  /** For a later reader, who also gets the failure. */
  private begin(file: string): Promise<Uint8Array> {
    const known = this.ahead.get(file) ?? this.packs.get(file)
    if (known) return known
    const bytes = this.download(file, false)
    this.ahead.set(file, bytes)
    bytes.catch(() => {})
    return bytes
  }

  /** Files of bundles are never changed under their names, so their cached copies need no questions, whatever the host says about them. */
  private download(file: string, isUrgent: boolean, isAgain = false): Promise<Uint8Array> {
    const isOurs = file.startsWith(new URL('bundles/', document.baseURI).href)
    const cache = isAgain ? 'reload' : CHANGING.test(file) ? 'no-cache' : isOurs ? 'force-cache' : 'default'
    return this.lanes.run(file, isUrgent, async () => {
      const start = performance.now()
      if (start < this.deadUntil) throw new Silence(`${file} is not asked for, because nothing answers`)
      try {
        return await fetchOnce(file, cache, isUrgent ? 'auto' : 'low')
      } catch (error) {
        if (isOurs && error instanceof Silence && heardAt < start) {
          if (isAgain) this.deadUntil = performance.now() + DEAD
          this.lanes.abandon(error)
        }
        throw error
      }
    })
  }

  /** What fails, stays silent or can't be decoded is asked for once more, past the browser's cache. */
  private async read<T>(url: string, decode: (bytes: Uint8Array) => T | Promise<T>): Promise<T> {
    const { file, start, end } = readPlace(url)
    const isPack = end !== undefined
    const open = async (bytes: Promise<Uint8Array>) => decode((await bytes).subarray(start, end))
    let first: Promise<Uint8Array> | undefined
    if (!this.damaged.delete(file)) {
      first = this.ahead.get(file) ?? this.packs.get(file) ?? this.download(file, true)
      this.lanes.hurry(file)
      this.ahead.delete(file)
      if (isPack) this.keepPack(file, first)
      try {
        return await open(first)
      } catch (error) {
        console.warn('asking again:', error)
      }
    }
    // Another file of the pack may have done so already.
    const newer = this.packs.get(file)
    const again = newer && newer !== first ? newer : this.download(file, true, true)
    if (isPack) this.keepPack(file, again)
    return open(again)
  }

  private keepPack(file: string, bytes: Promise<Uint8Array>): void {
    this.packs.delete(file)
    this.packs.set(file, bytes)
    const forget = () => {
      if (this.packs.get(file) === bytes) this.packs.delete(file)
    }
    // A refusal answers all who ask for the pack now; who tries again later asks the host. Silence is kept, because it costs each reader its time.
    bytes.catch((error) => {
      if (!(error instanceof Silence)) setTimeout(forget, REFUSED)
    })
    const [oldest] = this.packs.keys()
    if (this.packs.size > MOST_PACKS) this.packs.delete(oldest)
  }
}

function filesOf({ assets, packs = [] }: BundleIndex): Set<string> {
  const packOf = new Map(packs.flatMap(([pack, files]) => files.map(([file]) => [file, pack] as const)))
  return new Set(assets.flatMap(([, , file]) => (file ? [packOf.get(file) ?? file] : [])))
}
