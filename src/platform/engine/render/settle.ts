/** Things that change many times between two pictures are built once, just before the next one. */
import { guard } from '#platform/engine/current'

export interface Unsettled {
  /** Whether it is in the list already. */
  engWaits: boolean
  engSettle(): void
}

const waiting: Unsettled[] = []

export function settleLater(one: Unsettled): void {
  if (one.engWaits) return
  one.engWaits = true
  waiting.push(one)
}

/** Has to run before anything is drawn. */
export function settleAll(): void {
  for (let one = waiting.pop(); one; one = waiting.pop()) {
    guard(one.engSettle, one)
    one.engWaits = false
  }
}
