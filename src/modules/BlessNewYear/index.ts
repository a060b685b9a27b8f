import { UIDefine } from '#common/define/UIDefine'
import { BlessNewYearWindow } from '#modules/BlessNewYear/BlessNewYearWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class BlessNewYearMediator extends PageMediator {
  protected readonly page = { id: 43, window: BlessNewYearWindow, marksSeen: true }
}

export const register = definePage(UIDefine.BlessNewYear, BlessNewYearMediator)
