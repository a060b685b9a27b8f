/**
 * Requests and connections that take real time. While there are any, a stepped clock slows down, so that the game's time
 * limits don't pass before a real answer can arrive.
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

/** Stops a stepped clock while the work runs, so that a test gives the same result on fast and slow machines. Only for work that is sure to end. */
export async function withClockStopped<T>(work: Promise<T>): Promise<T> {
  timeless.add(work)
  try {
    return await work
  } finally {
    timeless.delete(work)
  }
}

/** Waits until all such work is done, and at least for one turn of the event loop. */
export async function finishRealWork(): Promise<void> {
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
