/**
 * Whether the UI root takes touches. A battle switches them off, because its HUD listens on its own nodes; screens that open above it need
 * them. Each gives its name here, and the root takes touches if nobody has switched them off or somebody needs them.
 */
import { GlobalValue } from '#common/GlobalValue'
import { FuiRoot } from '#platform/ui/FuiRoot'

const { disableGrootFlag: disablers, enableGrootFlag: enablers } = GlobalValue

function apply(): void {
  FuiRoot.inst.touchable = disablers.size === 0 || enablers.size > 0
}

export function disableRootTouches(name: string): void {
  disablers.add(name)
  apply()
}

/** For a screen that has to work above a battle, until it calls `restoreRootTouches`. */
export function enableRootTouches(name: string): void {
  enablers.add(name)
  apply()
}

export function restoreRootTouches(name: string): void {
  enablers.delete(name)
  apply()
}

/** Switches the touches on, whatever runs: for testers' tools, and when the battle is being left. Its screens may stay for a while, but buttons that are made from now on need the root's touches. */
export function resetRootTouches(): void {
  disablers.clear()
  apply()
}
