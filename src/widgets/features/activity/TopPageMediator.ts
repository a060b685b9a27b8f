import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { openPage } from '#widgets/features/activity/pageContract'

/** The module of a center's top tab. These aren't activities, and any window can be their page. */
export abstract class TopPageMediator extends BaseModuleMediator<PageParams> {
  protected abstract readonly page: { window: WindowClass; item: string }

  override startModule(params?: PageParams, isPreload = false): void {
    super.startModule(params, isPreload)
    openPage(this, this.page.window, this.page.item)
  }
}
