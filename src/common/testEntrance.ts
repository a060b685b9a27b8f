import { settings } from '#common/settings'
import { storage } from '#platform/engine/storage'

/** Key in the device's storage; "1" chooses the testers' entrance for the next start. */
export const TEST_ENTRANCE_FLAG = 'start-from-web-test-entrance'

/** Anybody can write into the device's storage, so the flag alone isn't enough. */
export function startsAtTestEntrance(): boolean {
  return settings.isTestBuild && storage.getItem(TEST_ENTRANCE_FLAG) === '1'
}
