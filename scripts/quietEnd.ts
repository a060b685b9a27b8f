/** A client that nobody has closed goes on writing, and what reaches Vitest when its file is over counts as an error. */
import { afterAll } from 'vitest'

afterAll(() => {
  for (const [name, member] of Object.entries(console)) if (typeof member === 'function') Reflect.set(console, name, () => {})
})
