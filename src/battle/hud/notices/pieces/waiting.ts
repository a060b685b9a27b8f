/** What waits behind so many others would be stale by its turn. */
export const MOST_WAITING = 16

/** Appends, and lets the oldest go when the line is too long. */
export function joinLine<T>(line: T[], entry: T): void {
  if (line.push(entry) > MOST_WAITING) line.shift()
}
