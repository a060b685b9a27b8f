/*
 * Registers the activity's page together with its icon. The mediator supplies only the `page`
 * record: the activity's id, its window, and `marksSeen` switched on.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { BeStrongerIcon } from '#modules/BeStronger/BeStrongerIcon'
import { BeStrongerWindow } from '#modules/BeStronger/BeStrongerWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class BeStrongerMediator extends PageMediator {
  protected readonly page = { id: ActivityId.BeStronger, window: BeStrongerWindow, marksSeen: true }
}

export const register = definePage(UIDefine.BeStronger, BeStrongerMediator, BeStrongerIcon)
