/** Runs around every test: a name that code looked up in a package, in vain, fails it. */
import { afterAll, afterEach, expect } from 'vitest'
import { missingNames } from '#platform/ui/missingNames'

function expectNoneMissing(): void {
  const missing = [...missingNames]
  missingNames.clear()
  expect(missing, 'names that a UI package lacks').toEqual([])
}

afterEach(expectNoneMissing)
afterAll(expectNoneMissing)
