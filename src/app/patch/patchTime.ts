/** When the last patch was finished. The entrance asks for it, so it doesn't belong into the patches' own code, which browsers don't load. */
import { storage } from '#platform/engine/storage'
import { wallNow } from '#platform/engine/time'

/** The time in ms. */
const PATCH_TIME_KEY = 'last-patch-time'

/** A start so soon after a patch is the restart that belongs to the patch. */
export const JUST_PATCHED_MS = 3000

/** ms */
export function timeSincePatch(): number {
  return wallNow() - (Number.parseInt(storage.getItem(PATCH_TIME_KEY) ?? '', 10) || 0)
}

/** 0: forget it. */
export function setPatchTime(time: number): void {
  storage.setItem(PATCH_TIME_KEY, String(time))
}
