/** A battle switches off the touches of the UI root. Screens that open above it need them, and switch them on under a name of their own. */
import { GlobalValue } from '#common/GlobalValue'
import { FuiRoot } from '#platform/ui/FuiRoot'

export function enableRootTouches(name: string): void {
  GlobalValue.enableGrootFlag.add(name)
  FuiRoot.inst.touchable = true
}

/** Switches the touches off again if a battle still runs and no other screen needs them. */
export function restoreRootTouches(name: string): void {
  const { enableGrootFlag, disableGrootFlag } = GlobalValue
  enableGrootFlag.delete(name)
  if (disableGrootFlag.size > 0 && enableGrootFlag.size === 0) FuiRoot.inst.touchable = false
}

/** Switches the touches on, whatever runs: for testers' tools, and when the battle is being left. Its screens may stay for a while, but buttons that are made from now on need the root's touches. */
export function resetRootTouches(): void {
  GlobalValue.disableGrootFlag.clear()
  FuiRoot.inst.touchable = true
}
