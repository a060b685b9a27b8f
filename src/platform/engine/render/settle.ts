/** Whatever changes many times between two pictures is built once, just before the next one. */
import { guard } from '#platform/engine/current'

export interface Unsettled {
  /** Already in the list. */
  engWaits: boolean
  engSettle(): void
}

const waiting: Unsettled[] = []

export function settleLater(one: Unsettled): void {
  if (one.engWaits) return
  one.engWaits = true
  waiting.push(one)
}

/** Before anything is drawn. */
export function settleAll(): void {
  for (let one = waiting.pop(); one; one = waiting.pop()) {
    guard(one.engSettle, one)
    one.engWaits = false
  }
}
