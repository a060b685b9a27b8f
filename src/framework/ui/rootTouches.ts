/** A battle switches off the touches of the UI's root. Screens that open above it switch them on again for a while, each under a name of its own. */
import { GlobalValue } from '#common/GlobalValue'
import { FuiRoot } from '#platform/ui/FuiRoot'

export function borrowRootTouches(name: string): void {
  GlobalValue.enableGrootFlag.add(name)
  FuiRoot.inst.touchable = true
}

/** When the last name is returned, the touches are switched off again if a battle still runs. */
export function returnRootTouches(name: string): void {
  const { enableGrootFlag, disableGrootFlag } = GlobalValue
  enableGrootFlag.delete(name)
  if (disableGrootFlag.size > 0 && enableGrootFlag.size === 0) FuiRoot.inst.touchable = false
}

/** The battle is being left. Its screens may stand for a while yet, but buttons that are made from now on hear only the root's touches. */
export function freeRootTouches(): void {
  GlobalValue.disableGrootFlag.clear()
  FuiRoot.inst.touchable = true
}
