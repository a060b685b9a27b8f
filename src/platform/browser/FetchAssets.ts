import { DownloadQueue } from '#platform/browser/DownloadQueue'
import type { BundleIndex, BundleList } from '#platform/engine/assets/format'
import { Gone } from '#platform/engine/assets/Gone'
import { readPlace } from '#platform/engine/assets/place'
import { readBody } from '#platform/net/fetchWeb'
import type { AssetPort } from '#platform/ports'

/** Only these files change under the same name. All others have a hash in their name, or are requested with their version. */
const CHANGING = /\/(?:bundles|index)\.json$/

/** A download is aborted after this time without a byte, however long it takes in all. */
const SILENCE_MS = 10_000
/** After a host has twice not answered, requests fail at once for this time, so that loading in several steps doesn't wait each time. */
const DEAD_HOST_MS = 3000
/** Browsers open no more connections to a host. */
const DOWNLOADS_AT_ONCE = 6
/** Packs are kept in memory for their other files. Each has about a quarter of a megabyte. */
const MAX_PACKS = 32
/** Some hosts call a missing file forbidden. Others of the 400s pass, such as that for too many requests. */
const GONE: readonly number[] = [403, 404, 410]

/** For this time, a refused pack counts as refused for its other files too. */
const REFUSAL_MS = 300
/** What was downloaded in advance and isn't read for this long, as after a match that was called off, is left to the browser's cache. */
const UNREAD_MS = 60_000

class NoAnswer extends Error {}

/** When the last byte arrived, from any download. */
let lastByteAt = 0

async function fetchOnce(url: string, cache: RequestCache, priority: RequestPriority): Promise<Uint8Array> {
  const abort = new AbortController()
  let limit: ReturnType<typeof setTimeout> | undefined
  const alive = () => {
    clearTimeout(limit)
    limit = setTimeout(() => abort.abort(new NoAnswer(`${url} does not answer`)), SILENCE_MS)
  }
  try {
    alive()
    const reply = await fetch(url, { cache, priority, signal: abort.signal })
    lastByteAt = performance.now()
    if (GONE.includes(reply.status)) throw new Gone(`${url} answers with status ${reply.status}`)
    if (!reply.ok || !reply.body) throw new Error(`${url} answers with status ${reply.status}`)
    return await readBody(reply.body, () => {
      lastByteAt = performance.now()
      alive()
    })
  } catch (error) {
    // WebKit reports an error of its own instead of the reason.
    throw abort.signal.aborted ? abort.signal.reason : error
  } finally {
    clearTimeout(limit)
  }
}

/** Downloads bundles, which are beside the page on the host. */
export class FetchAssets implements AssetPort {
  /** Files that were downloaded in advance and haven't been read yet. */
  private readonly unread = new Map<string, Promise<Uint8Array>>()
  /** Packs by address, the most recently used one last. */
  private readonly packs = new Map<string, Promise<Uint8Array>>()
  /** Files with damaged content. They are downloaded again, because the browser's cache may still have the damaged copy. */
  private readonly damaged = new Set<string>()
  private readonly queue = new DownloadQueue(DOWNLOADS_AT_ONCE)
  private deadUntil = 0

  address(bundle: string, file: string, version?: string): string {
    const folder = bundle.includes('/') ? bundle : `bundles/${bundle}`
    const url = new URL(`${folder.replace(/\/$/, '')}/${file}`, document.baseURI)
    if (version) url.searchParams.set('v', version)
    return url.href
  }

  /** A copy, because some decoders take the memory. */
  readBytes(url: string): Promise<Uint8Array> {
    return this.read(url, (bytes) => bytes.slice())
  }

  readText(url: string): Promise<string> {
    return this.read(url, (bytes) => new TextDecoder().decode(bytes))
  }

  /** Decoded in the background. */
  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    const source = await this.read(url, (bytes) => createImageBitmap(new Blob([bytes as BlobPart])))
    return { width: source.width, height: source.height, source }
  }

  distrust(url: string): void {
    const { file } = readPlace(url)
    this.damaged.add(file)
    // A damaged pack must not be used for its other files.
    const pack = this.packs.get(file)
    pack?.then(
      () => this.forgetPack(file, pack),
      () => {},
    )
  }

  /**
   * Downloads files that the start will need. The start requests its bundles one after another, and would wait for the
   * host each time. `whole`: bundles with all their files, in this order; `indexed`: bundles with their index only. If a
   * download fails, whoever reads the file gets the error.
   */
  async fetchAhead(whole: readonly string[], indexed: readonly string[]): Promise<void> {
    const json = async <T>(url: string): Promise<T> => JSON.parse(new TextDecoder().decode(await this.begin(url)))
    try {
      const list = this.address('', 'bundles.json')
      const versions = await json<BundleList>(list)
      // Requested again, because the fonts have already read the first answer and the engine reads the list too.
      this.begin(list)
      const indexOf = (name: string) => this.address(name, 'index.json', versions[name])
      const indexes = await Promise.all(whole.map((name) => json<BundleIndex>(indexOf(name))))
      for (const [i, index] of indexes.entries()) for (const file of filesOf(index)) this.fetchEarly(this.address(whole[i], file))
      for (const name of indexed) if (versions[name]) this.fetchEarly(indexOf(name))
    } catch {
      // Whoever reads these files later tries again and reports the error.
    }
  }

  fetchEarly(url: string): void {
    this.begin(readPlace(url).file)
  }

  /** Begins a download. If it fails, whoever reads the file later gets the error. */
  private begin(file: string): Promise<Uint8Array> {
    const known = this.unread.get(file) ?? this.packs.get(file)
    if (known) return known
    const bytes = this.download(file, false)
    this.unread.set(file, bytes)
    const forget = () => {
      if (this.unread.get(file) === bytes) this.unread.delete(file)
    }
    bytes.then(
      () => setTimeout(forget, UNREAD_MS),
      () => {},
    )
    return bytes
  }

  /** Files of bundles never change under the same name, so cached copies are used without asking the host. */
  private download(file: string, isUrgent: boolean, isAgain = false): Promise<Uint8Array> {
    const isOurs = file.startsWith(new URL('bundles/', document.baseURI).href)
    const cache = isAgain ? 'reload' : CHANGING.test(file) ? 'no-cache' : isOurs ? 'force-cache' : 'default'
    return this.queue.run(file, isUrgent, async () => {
      const start = performance.now()
      if (start < this.deadUntil) throw new NoAnswer(`${file} is not asked for, because nothing answers`)
      try {
        return await fetchOnce(file, cache, isUrgent ? 'auto' : 'low')
      } catch (error) {
        if (isOurs && error instanceof NoAnswer && lastByteAt < start) {
          if (isAgain) this.deadUntil = performance.now() + DEAD_HOST_MS
          this.queue.failWaiting(error)
        }
        throw error
      }
    })
  }

  /** If a file can't be downloaded or decoded, it is requested once more, without the browser's cache. */
  private async read<T>(url: string, decode: (bytes: Uint8Array) => T | Promise<T>): Promise<T> {
    const { file, start, end } = readPlace(url)
    const isPack = end !== undefined
    const open = async (bytes: Promise<Uint8Array>) => decode((await bytes).subarray(start, end))
    let first: Promise<Uint8Array> | undefined
    if (!this.damaged.delete(file)) {
      first = this.unread.get(file) ?? this.packs.get(file) ?? this.download(file, true)
      this.queue.makeUrgent(file)
      this.unread.delete(file)
      if (isPack) this.keepPack(file, first)
      try {
        return await open(first)
      } catch (error) {
        console.warn('asking again:', error)
      }
    }
    // Another file of the pack may have been read meanwhile and have requested the pack again.
    const newer = this.packs.get(file)
    const again = newer && newer !== first ? newer : this.download(file, true, true)
    if (isPack) this.keepPack(file, again)
    return open(again)
  }

  private keepPack(file: string, bytes: Promise<Uint8Array>): void {
    this.packs.delete(file)
    this.packs.set(file, bytes)
    // After a failure the pack is forgotten soon, so that a later try asks the host again. If there was no answer it is kept for longer, or each file
    // would wait for the time limit.
    bytes.catch((error) => setTimeout(() => this.forgetPack(file, bytes), error instanceof NoAnswer ? DEAD_HOST_MS : REFUSAL_MS))
    const [oldest] = this.packs.keys()
    if (this.packs.size > MAX_PACKS) this.packs.delete(oldest)
  }

  /** Does nothing if the pack has been requested again meanwhile. */
  private forgetPack(file: string, bytes: Promise<Uint8Array>): void {
    if (this.packs.get(file) === bytes) this.packs.delete(file)
  }
}

function filesOf({ assets, packs = [] }: BundleIndex): Set<string> {
  const packOf = new Map(packs.flatMap(([pack, files]) => files.map(([file]) => [file, pack] as const)))
  return new Set(assets.flatMap(([, , file]) => (file ? [packOf.get(file) ?? file] : [])))
}
