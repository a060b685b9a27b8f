/*
 * Registers the group invitation as an activity page, by joining its activity id and its window in
 * a mediator for the page's module.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { AssemblyOrderWindow } from '#modules/AssemblyOrder/AssemblyOrderWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class AssemblyOrderMediator extends PageMediator {
  protected readonly page = { id: ActivityId.AssemblyOrder, window: AssemblyOrderWindow }
}

export const register = definePage(UIDefine.AssemblyOrder, AssemblyOrderMediator)
