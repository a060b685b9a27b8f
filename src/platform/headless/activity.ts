/**
 * Requests and connections that are under way in real time. A stepped clock looks here, so that
 * a time limit of the game does not pass in virtual time before a real answer could come.
 */
const open = new Set<{ name: string }>()

export function begin(name: string): () => void {
  const entry = { name }
  open.add(entry)
  return () => open.delete(entry)
}

export async function during<T>(name: string, work: Promise<T>): Promise<T> {
  const end = begin(name)
  try {
    return await work
  } finally {
    end()
  }
}

const timeless = new Set<Promise<unknown>>()

/** Work of this machine, which always ends: a stepped clock stands still for it, so that a test runs alike on fast and slow ones. */
export async function inNoTime<T>(work: Promise<T>): Promise<T> {
  timeless.add(work)
  try {
    return await work
  } finally {
    timeless.delete(work)
  }
}

/** Waits for one turn of the event loop, and for more until nothing is left that takes no time. */
export async function catchUp(): Promise<void> {
  do {
    await Promise.allSettled(timeless)
    await new Promise<void>((resolve) => setImmediate(resolve))
  } while (timeless.size > 0)
}

export function isBusy(): boolean {
  return open.size > 0
}

export function describeActivity(): string[] {
  return [...open].map((entry) => entry.name)
}
