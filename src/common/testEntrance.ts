import { settings } from '#common/settings'
import { storage } from '#platform/engine/storage'

/** Key in the device's storage; "1" chooses the testers' entrance for the next start. */
export const TEST_ENTRANCE_FLAG = 'start-from-web-test-entrance'

/** Key of the host from which the next start takes its patches; empty: the usual one. */
export const PATCH_HOST_KEY = 'hot-patch-host'

/** Anybody can write into the device's storage, so the flag alone isn't enough. */
export function startsAtTestEntrance(): boolean {
  return settings.isTestBuild && storage.getItem(TEST_ENTRANCE_FLAG) === '1'
}
