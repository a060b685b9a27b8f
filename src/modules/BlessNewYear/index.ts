/*
 * Registers the New Year page. The mediator supplies its activity id and window, and turns on
 * `marksSeen`. No icon class is passed.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { BlessNewYearWindow } from '#modules/BlessNewYear/BlessNewYearWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class BlessNewYearMediator extends PageMediator {
  protected readonly page = { id: ActivityId.NewYear, window: BlessNewYearWindow, marksSeen: true }
}

export const register = definePage(UIDefine.BlessNewYear, BlessNewYearMediator)
