/*
 * Hands the UI runtime the game's side of its hooks: logging, toasts, window notifications,
 * resizing and the clearing of masks. `joinUiRuntime` writes them into the shared `fuiHooks`
 * object in place, so holders of that object see them too.
 */
import { DebugValue } from '#common/DebugValue'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { Log } from '#common/Log'
import { softenQualityColors } from '#common/qualityColors'
import { globalBus } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { MaskCache } from '#framework/ui/MaskCache'
import { Toasts } from '#framework/ui/Toasts'
import { fuiHooks } from '#platform/ui/hooks'

/**
 * The keys are the levels that the `log` hook looks up; a level without an entry here would throw
 * there.
 */
const writers = {
  debug: Log.d,
  warning: Log.w,
  // Errors are always written, whatever the level.
  error: console.error,
}

/** Connects the game to the UI runtime. Fills `pkgsOfBundle` with the names of each bundle's packages. */
export function joinUiRuntime(pkgsOfBundle: Map<string, string[]>): void {
  softenQualityColors([TypeDefine.QUALITY_GREEN, TypeDefine.QUALITY_BLUE, TypeDefine.QUALITY_PURPLE, TypeDefine.QUALITY_ORANGE])
  Object.assign(fuiHooks, {
    log(level, tag, ...parts) {
      writers[level](tag, ...parts)
    },
    badChildIndex(operation, index) {
      console.log(index)
      // The toast is for debug runs only; the console gets the error in any case.
      if (DebugValue.isDebug) Toasts.show(`isDebug=${DebugValue.isDebug}有报错，查看控制台`)
      console.error(`${operation}: no child ${index}`)
    },
    windowAdded(window) {
      // Without a facade the notification is dropped, not kept for later.
      MVCMgr.facade?.sendNotification(MainNotes.ON_WINDOW_ADDED, window)
    },
    windowRemoved() {
      MVCMgr.facade?.sendNotification(MainNotes.ON_WINDOW_REMOVED)
    },
    onResize(listener) {
      globalBus().addEventListener(MainNotes.WINDOW_RESIZE, listener)
    },
    packageAdded(bundle, name) {
      const names = pkgsOfBundle.get(bundle) ?? []
      // Adding "a", "b" and "a" again leaves ["a", "b"].
      if (!names.includes(name)) names.push(name)
      // Matters for a bundle's first package, whose new array isn't in the map yet.
      pkgsOfBundle.set(bundle, names)
    },
    packageRemoving(idOrName) {
      MaskCache.inst.clearByPackage(idOrName)
    },
  } satisfies typeof fuiHooks)
}
