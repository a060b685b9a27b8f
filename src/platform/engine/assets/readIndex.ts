import type { BundleIndex } from '#platform/engine/assets/format'
import type { AssetPort } from '#platform/ports'

/** Damaged content is asked for once more, past the browser's cache, which would give the same again. */
export async function readJson<T>(port: AssetPort, url: string, fits: (value: T) => boolean): Promise<T> {
  const first = parsed(await port.readText(url), fits)
  if (first) return first
  port.distrust?.(url)
  const second = parsed(await port.readText(url), fits)
  if (!second) throw new Error(`${url} is damaged`)
  return second
}

/**
 * Reads what is in a bundle. While a new release is uploaded, the host may still give the old index, and the browser then keeps that under the new version's
 * address. So an index of another version is asked for once more, too; the host's second answer counts, whatever it is.
 */
export async function readIndex(port: AssetPort, bundle: string, version?: string): Promise<BundleIndex> {
  const url = port.address(bundle, 'index.json', version)
  const index = await readJson<BundleIndex>(port, url, isIndex)
  // Other hosts may count versions in their own way.
  if (!version || bundle.includes('/') || (index.version ?? version) === version) return index
  port.distrust?.(url)
  return readJson<BundleIndex>(port, url, isIndex)
}

function parsed<T>(text: string, fits: (value: T) => boolean): T | null {
  try {
    const value = JSON.parse(text)
    return fits(value) ? value : null
  } catch {
    return null
  }
}

function isIndex(value: Partial<BundleIndex> | null): boolean {
  const isRow = (row: unknown) => Array.isArray(row) && row.length >= 3 && row.slice(0, 3).every((part) => typeof part === 'string')
  return Array.isArray(value?.assets) && value.assets.every(isRow)
}
