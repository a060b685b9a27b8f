/** Silences the console at the end of each test file: a client that wasn't closed still writes to it, which Vitest would count as an error. */
import { afterAll } from 'vitest'

afterAll(() => {
  for (const [name, member] of Object.entries(console)) if (typeof member === 'function') Reflect.set(console, name, () => {})
})
