/*
 * Registers the page for new players' skin under its UI key, with marksSeen set. Opening it
 * without a container is logged as an error, but the log entry stops nothing: the base class gets
 * the parameters in either case.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { Activity15UI } from '#modules/Activity15/Activity15UI'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'

class Activity15Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.RookieSkin, window: Activity15UI, item: 'ActivityUI', marksSeen: true }

  protected override open(params: PageParams): void {
    if (!params.container) Log.e(this.moduleName, '未传入容器，关闭模块')
    super.open(params)
  }
}

export const register = definePage(UIDefine.Activity15, Activity15Mediator)
