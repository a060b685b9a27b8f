/** What may change many times between two frames is rebuilt once, just before drawing. */
import { guard } from '#platform/engine/current'

export interface Rebuildable {
  /** Whether it is in the list already. */
  engIsPending: boolean
  engRebuild(): void
}

const pending: Rebuildable[] = []

export function rebuildLater(one: Rebuildable): void {
  if (one.engIsPending) return
  one.engIsPending = true
  pending.push(one)
}

/** Has to be called before anything is drawn. */
export function rebuildPending(): void {
  for (let one = pending.pop(); one; one = pending.pop()) {
    guard(one.engRebuild, one)
    one.engIsPending = false
  }
}
