import type { ModuleClass } from '#framework/module/ModuleMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { ActivityIconClass } from '#models/activity/ActivityMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { BaseActivityMediator } from '#models/activity/BaseActivityMediator'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { openPage } from '#widgets/features/activity/pageContract'

export interface PagePlan {
  /** Id of the activity, if the start record has none. */
  id: number
  window: WindowClass
  /** "MainUI" unless given. */
  item?: string
  /** Whether opening the page tells the server that the player has seen the new activity. */
  marksSeen?: boolean
  /** Whether the activity also counts as new while the player has no record of it. */
  isNewWithoutRecord?: boolean
  /** Whether it opens as a window of its own outside a center. */
  opensOutsideCenter?: boolean
}

/** The module of an activity's page. Most only say what their `page` is. */
export abstract class PageMediator<Params extends PageParams = PageParams> extends BaseActivityMediator<Params> {
  protected abstract readonly page: PagePlan
  private standsAlone = false

  override startModule(params?: Params, isPreload = false): void {
    const start = { ...params, activityId: params?.activityId ?? this.page.id } as Params
    super.startModule(start, isPreload)
    this.open(start)
  }

  /** Overridden by modules that have further windows. */
  protected open({ container }: Params): void {
    const { window, item = 'MainUI', opensOutsideCenter = false } = this.page
    const standsAlone = opensOutsideCenter && !container
    // A center changes the size, place and backdrop of its pages for good, so the window isn't used in both ways.
    if (standsAlone !== this.standsAlone) this.disposeWindows()
    this.standsAlone = standsAlone
    if (standsAlone) {
      this.openAlone(window, item, (page) => {
        if (page instanceof ActivityPage) page.standAlone()
        this.readActivityUI()
      })
    } else openPage(this, window, item, () => this.readActivityUI())
  }

  /** A window outside the center's container: a popup, or rules above the page. */
  protected openAlone(window: WindowClass, item: string, opened?: (shown: ModuleWindow) => void): void {
    const params = this.startUpParams
    const ready = (shown: ModuleWindow) => {
      params?.onOpend?.(shown)
      this.dispatchModuleOpenComplete()
      opened?.(shown)
    }
    this.openModuleWindow(window, item, { ready, startArgs: [params] })
  }

  /** Called when the page is open: removes the red dot for what the player sees now. */
  protected readActivityUI(): void {
    const id = this.activityId ?? this.page.id
    const { marksSeen, isNewWithoutRecord } = this.page
    if (marksSeen && (ActivityMgr.getActivityData(id)?.isNew ?? isNewWithoutRecord)) ActivityHandler.instance.clearNewActivityFlag(id)
  }
}

/** For the `index.ts` of a page: `export const register = definePage(UIDefine.Activity3, Activity3Mediator, Activity3Icon)`. */
export function definePage(id: string, mediator: ModuleClass, icon?: ActivityIconClass): () => void {
  return () => {
    ModuleMgr.registerModule(id, mediator)
    if (icon) ActivityMgr.registerActivity(id, icon)
  }
}
