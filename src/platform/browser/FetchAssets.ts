import type { BundleIndex, BundleList } from '#platform/engine/assets/format'
import type { AssetPort } from '#platform/ports'

/** The only files that change under their name; all others are named by their hash, or asked for with their version. */
const CHANGING = /\/(?:bundles|index)\.json$/

/** ms without a byte after which a request is given up. A slow line may take as long as it needs. */
const SILENCE = 10_000

async function fetchOnce(url: string, cache: RequestCache, priority?: RequestPriority): Promise<Blob> {
  const abort = new AbortController()
  let limit: ReturnType<typeof setTimeout> | undefined
  const alive = () => {
    clearTimeout(limit)
    limit = setTimeout(() => abort.abort(new Error(`${url} does not answer`)), SILENCE)
  }
  try {
    alive()
    const reply = await fetch(url, { cache, priority, signal: abort.signal })
    if (!reply.ok || !reply.body) throw new Error(`${url} answers with status ${reply.status}`)
    const parts: BlobPart[] = []
    const reader = reply.body.getReader()
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value)
      alive()
    }
    return new Blob(parts)
  } finally {
    clearTimeout(limit)
  }
}

function download(url: string, priority?: RequestPriority): Promise<Blob> {
  return fetchOnce(url, CHANGING.test(url) ? 'no-cache' : 'default', priority)
}

/** The bundles lie beside the page. */
export class FetchAssets implements AssetPort {
  /** Downloads started by `fetchAhead`; each is handed to the first who reads its address. */
  private readonly ahead = new Map<string, Promise<Blob>>()
  /** Addresses whose content could not be used; the browser's cache may still hold it. */
  private readonly damaged = new Set<string>()

  address(bundle: string, file: string, version?: string): string {
    const folder = bundle.includes('/') ? bundle : `bundles/${bundle}`
    const url = new URL(`${folder.replace(/\/$/, '')}/${file}`, document.baseURI)
    if (version) url.searchParams.set('v', version)
    return url.href
  }

  readBytes(url: string): Promise<Uint8Array> {
    return this.read(url, async (blob) => new Uint8Array(await blob.arrayBuffer()))
  }

  readText(url: string): Promise<string> {
    return this.read(url, (blob) => blob.text())
  }

  /** Decoded beside the main thread. */
  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    const source = await this.read(url, (blob) => createImageBitmap(blob))
    return { width: source.width, height: source.height, source }
  }

  distrust(url: string): void {
    this.damaged.add(url)
  }

  /**
   * The start-up asks for its bundles one after another, and would leave the line idle for a round trip each time.
   * This asks for all at once: the files of `whole`, in that order, and the indexes of `indexed`. Failures wait for the reader.
   */
  async fetchAhead(whole: readonly string[], indexed: readonly string[]): Promise<void> {
    // At low priority, so that files which the game is waiting for overtake these.
    const ahead = (url: string) => {
      const blob = this.ahead.get(url) ?? download(url, 'low')
      this.ahead.set(url, blob)
      blob.catch(() => this.ahead.delete(url))
      return blob
    }
    const json = async <T>(url: string): Promise<T> => JSON.parse(await (await ahead(url)).text())
    try {
      const list = this.address('', 'bundles.json')
      const versions = await json<BundleList>(list)
      // The loading of the fonts has used up the first answer; the engine reads the list as well.
      ahead(list)
      const indexOf = (name: string) => this.address(name, 'index.json', versions[name])
      const indexes = await Promise.all(whole.map((name) => json<BundleIndex>(indexOf(name))))
      for (const [i, { assets }] of indexes.entries()) for (const [, , file] of assets) if (file) ahead(this.address(whole[i], file))
      for (const name of indexed) if (versions[name]) ahead(indexOf(name))
    } catch {
      // A failure is left to those who read these files later: they ask again and tell the player.
    }
  }

  /** What fails, stays silent or can't be decoded is asked for once more, past the browser's cache. */
  private async read<T>(url: string, decode: (blob: Blob) => Promise<T>): Promise<T> {
    const ahead = this.ahead.get(url)
    this.ahead.delete(url)
    try {
      if (!this.damaged.delete(url)) return await decode(await (ahead ?? download(url)))
    } catch (error) {
      console.warn('asking again:', error)
    }
    return decode(await fetchOnce(url, 'reload'))
  }
}
