/*
 * Ties a window and an icon to one activity, and exports the register function that definePage
 * makes from them. The mediator adds only the activity's id and the window's class.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { NewPlayerTaskIcon } from '#modules/NewPlayerTask/NewPlayerTaskIcon'
import { NewPlayerTaskWindow } from '#modules/NewPlayerTask/NewPlayerTaskWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class NewPlayerTaskMediator extends PageMediator {
  protected readonly page = { id: ActivityId.NewPlayerTasks, window: NewPlayerTaskWindow }
}

export const register = definePage(UIDefine.NewPlayerTask, NewPlayerTaskMediator, NewPlayerTaskIcon)
