import { renameSync } from 'node:fs'

/**
 * Gives `<file>.new` its name. Files are written in this way because a program can be stopped at any moment, and nobody should find half of one.
 * On Windows a virus scanner may hold a new file for a moment: then it is tried again, for a second.
 */
export function renameNew(file: string, tries = 20): void {
  try {
    renameSync(`${file}.new`, file)
  } catch (error) {
    if (tries === 0 || !/^(?:EPERM|EACCES|EBUSY)$/.test((error as NodeJS.ErrnoException).code ?? '')) throw error
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 50)
    renameNew(file, tries - 1)
  }
}
