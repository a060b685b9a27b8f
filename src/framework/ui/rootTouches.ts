/** A battle switches the touches of the UI's root off. What opens above it borrows them, under a name of its own. */
import { GlobalValue } from '#common/GlobalValue'
import { FuiRoot } from '#platform/ui/FuiRoot'

export function borrowRootTouches(name: string): void {
  GlobalValue.enableGrootFlag.add(name)
  FuiRoot.inst.touchable = true
}

/** They go off again with the last who has borrowed them, if a battle still runs. */
export function returnRootTouches(name: string): void {
  const { enableGrootFlag, disableGrootFlag } = GlobalValue
  enableGrootFlag.delete(name)
  if (disableGrootFlag.size > 0 && enableGrootFlag.size === 0) FuiRoot.inst.touchable = false
}
