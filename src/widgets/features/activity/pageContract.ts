/** How a center and its pages work together. */
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { FingerKey, FingerPlace } from '#framework/module/FingerTips'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { WindowClass } from '#framework/module/WindowOpening'
import { guard } from '#platform/engine/current'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The start record of every page. */
export interface PageParams {
  /** undefined for the page of a top tab. */
  activityId?: number
  container?: FuiComponent
  /** Puts the page into the container. */
  onOpend?: (page?: ModuleWindow) => void
}

export interface FingerTarget {
  comp: FingerKey
  priority?: number
  scale?: number
  container?: FuiComponent
  getPos?: FingerPlace
}

declare module '#platform/notify/Notification' {
  interface NoteBodies {
    ACTIVITY_ADD_FINGER: FingerTarget
    ACTIVITY_REMOVE_FINGER: Pick<FingerTarget, 'comp'>
  }
}

/** Adds a target of the center's finger, or removes it. There is one finger for all pages, and it points at the target with the highest priority. */
export function pointAt(comp: FingerKey, isWanted: boolean, details: Omit<FingerTarget, 'comp'> = {}): void {
  if (isWanted) MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_ADD_FINGER, { comp, ...details })
  else MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_REMOVE_FINGER, { comp })
}

/** Hands the window to the center and starts it there. Without a container the module closes. */
export function openPage(module: BaseModuleMediator<PageParams>, window: WindowClass, item: string, opened?: () => void): void {
  const params = module.startUpParams
  if (!params?.container) {
    Log.w(module.moduleName, '未传入容器')
    ModuleMgr.closeModule(module.moduleName)
    return
  }
  const ready = (page: ModuleWindow) => {
    params.onOpend?.(page)
    guard(page.onStartUp, page, params)
    module.dispatchModuleOpenComplete()
    opened?.()
  }
  // Reset, because a module that was opened before would show the window outside the center first.
  module.handledOpenModule = false
  module.openModuleWindow(window, item, { ready, show: false, startArgs: [params] })
}
