import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import type { AssetEntry } from '#platform/engine/assets/AssetEntry'
import { later } from '#platform/engine/assets/later'

/** Without a type, the first asset with that path. */
export type AssetRequest = { bundle: string; path: string; type?: AssetType } | { bundle: string; dir: string } | { url: string }

/** One of the two is null. `loadMany` may give both: the first error, and the assets that could be loaded. */
export type LoadDone<T> = (error: Error | null, result: T | null) => void
export type LoadProgress = (finished: number, total: number, item: AssetRequest) => void

export interface BatchItem {
  request: AssetRequest
  /** An error when the asset doesn't exist. */
  entry: AssetEntry | Error
}

/**
 * A progress bar advances twice for each asset: when its file has been read and when it is ready. A failed asset counts
 * as both, so that the bar gets full.
 */
const STEPS = 2

/** A failed asset doesn't stop the others. */
export function loadBatch(items: readonly BatchItem[], progress: LoadProgress | null, done: (error: Error | null, results: (Asset | null)[]) => void): void {
  const results: (Asset | null)[] = items.map(() => null)
  let firstError: Error | null = null
  let finished = 0
  let left = items.length
  const finish = () => later(() => done(firstError, results))

  const step = (request: AssetRequest) => {
    const count = ++finished
    if (progress) later(() => progress(count, items.length * STEPS, request))
  }

  const loadOne = async ({ request, entry }: BatchItem, index: number) => {
    let steps = 0
    try {
      if (entry instanceof Error) throw entry
      results[index] = await entry.load(() => {
        steps++
        step(request)
      })
    } catch (error) {
      firstError ??= error as Error
    }
    for (; steps < STEPS; steps++) step(request)
    if (--left === 0) finish()
  }

  if (left === 0) finish()
  items.forEach(loadOne)
}
