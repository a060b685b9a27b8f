/** Queues are kept this short, because later entries would be out of date when their turn came. */
export const MAX_WAITING = 16

/** Appends the entry, and removes the oldest if the queue is too long. */
export function enqueue<T>(queue: T[], entry: T): void {
  if (queue.push(entry) > MAX_WAITING) queue.shift()
}
