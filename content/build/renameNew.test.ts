/*
 * Tests the retries against a mocked file system, so no file is touched. The waits between tries
 * are real.
 */
import { expect, it, vi } from 'vitest'
import { renameNew } from './renameNew'

/**
 * Hoisted, because vi.mock moves above the imports and its factory needs this function.
 */
const renameSync = vi.hoisted(() => vi.fn())
vi.mock('node:fs', () => ({ renameSync }))

function fail(code: string): never {
  throw Object.assign(new Error(code), { code })
}

it('waits for a file that somebody holds, but not for one that is missing', () => {
  renameSync.mockImplementationOnce(() => fail('EBUSY')).mockImplementationOnce(() => fail('EPERM'))
  renameNew('players.json')
  // Two failures and then a success, as the mock returns normally once its queued answers are used
  // up.
  expect(renameSync).toHaveBeenCalledTimes(3)
  renameSync.mockImplementationOnce(() => fail('ENOENT'))
  expect(() => renameNew('players.json')).toThrow('ENOENT')
})
