/*
 * Registers the blockade as an activity page. The mediator only describes it by activity and
 * window, with marksSeen set, and definePage does the rest.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { TianLuoBlockadeWindow } from '#modules/TianLuoBlockade/TianLuoBlockadeWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class TianLuoBlockadeMediator extends PageMediator {
  protected readonly page = { id: ActivityId.Blockade, window: TianLuoBlockadeWindow, marksSeen: true }
}

export const register = definePage(UIDefine.TianLuoBlockade, TianLuoBlockadeMediator)
