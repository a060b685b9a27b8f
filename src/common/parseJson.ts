/** A record or list in a text from outside; undefined when the text is empty, damaged or holds something else. */
export function parseJson<T extends object>(text: unknown): T | undefined {
  if (typeof text !== 'string' || !text) return undefined
  try {
    const value: unknown = JSON.parse(text)
    return typeof value === 'object' && value !== null ? (value as T) : undefined
  } catch {
    return undefined
  }
}
