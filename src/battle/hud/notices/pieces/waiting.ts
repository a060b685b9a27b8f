/** With more entries waiting than this, the last would be out of date when their turn came. */
export const MOST_WAITING = 16

/** Appends, and lets the oldest go when the line is too long. */
export function joinLine<T>(line: T[], entry: T): void {
  if (line.push(entry) > MOST_WAITING) line.shift()
}
