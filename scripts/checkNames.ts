/** Runs after every test, and fails it if code has looked up a name that the UI package lacks. */
import { afterAll, afterEach, expect } from 'vitest'
import { missingNames } from '#platform/ui/missingNames'

function expectNoneMissing(): void {
  const missing = [...missingNames]
  missingNames.clear()
  expect(missing, 'names that a UI package lacks').toEqual([])
}

afterEach(expectNoneMissing)
afterAll(expectNoneMissing)
