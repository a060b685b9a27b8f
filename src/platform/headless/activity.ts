/**
 * Loads, requests and connections that are under way in real time. A stepped clock looks here, so that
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

export function isBusy(): boolean {
  return open.size > 0
}

export function describeActivity(): string[] {
  return [...open].map((entry) => entry.name)
}
