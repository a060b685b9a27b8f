/*
 * Gives the store's code one dispatcher, found by the shop's module name, and lets a panel
 * subscribe to several events with a single function to undo it.
 */
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { StoreDefine } from '#widgets/features/shop/StoreDefine'

export const storeBus = () => LocalEventDispatcher.getInst(StoreDefine.ModuleName)

/** Listens on the shop's local bus. The returned function ends that. */
export function listenOnStoreBus(listeners: Readonly<Record<string, (body: never) => void>>): () => void {
  const bus = storeBus()
  // Kept for the returned function, since removal must pass the same function objects that were
  // added.
  const entries = Object.entries(listeners) as [string, (body: unknown) => void][]
  for (const [event, listener] of entries) bus.addEventListener(event, listener)
  return () => {
    for (const [event, listener] of entries) bus.removeEventListener(event, listener)
  }
}
