import type { ModuleClass } from '#framework/module/ModuleMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { ActivityIconClass } from '#models/activity/ActivityMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { BaseActivityMediator } from '#models/activity/BaseActivityMediator'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { openPage } from '#widgets/features/activity/pageContract'

export interface PagePlan {
  /** Id of the activity, for an opening that names none. */
  id: number
  window: WindowClass
  /** "MainUI" unless given. */
  item?: string
  /** Opening it tells the server that a new activity was seen. */
  marksSeen?: boolean
  /** An activity of which the player has no record counts as new too, because its dot shows then. */
  startsNew?: boolean
  /** Outside a center it opens as a window of its own. */
  standsAlone?: boolean
}

/** The module of an activity's page. Most only say what their `page` is. */
export abstract class PageMediator<Params extends PageParams = PageParams> extends BaseActivityMediator<Params> {
  protected abstract readonly page: PagePlan

  override startModule(params?: Params, isPreload = false): void {
    const start = { ...params, activityId: params?.activityId ?? this.page.id } as Params
    super.startModule(start, isPreload)
    this.open(start)
  }

  /** A module with further windows chooses here. */
  protected open({ container }: Params): void {
    const { window, item = 'MainUI', standsAlone } = this.page
    if (standsAlone && !container) this.openAlone(window, item, () => this.readActivityUI())
    else openPage(this, window, item, () => this.readActivityUI())
  }

  /** A window outside the center's container: a popup, or rules above the page. */
  protected openAlone(window: WindowClass, item: string, opened?: () => void): void {
    const params = this.startUpParams
    const ready = (shown: ModuleWindow) => {
      params?.onOpend?.(shown)
      this.dispatchModuleOpenComplete()
      opened?.()
    }
    this.openModuleWindow(window, item, { ready, startArgs: [params] })
  }

  /** The page is open: what the player has seen now brings no red dot any more. */
  protected readActivityUI(): void {
    const id = this.activityId ?? this.page.id
    const { marksSeen, startsNew } = this.page
    if (marksSeen && (ActivityMgr.getActivityData(id)?.isNew ?? startsNew)) ActivityHandler.instance.clearNewActivityFlag(id)
  }
}

/** All that a page's `index.ts` has to say: `export const register = definePage(UIDefine.Activity3, Activity3Mediator, Activity3Icon)`. */
export function definePage(id: string, mediator: ModuleClass, icon?: ActivityIconClass): () => void {
  return () => {
    ModuleMgr.registerModule(id, mediator)
    if (icon) ActivityMgr.registerActivity(id, icon)
  }
}
