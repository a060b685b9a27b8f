import { ADVANCED_GIFTS } from '#modules/TestAct/AdvancedGiftListItem'
import { AdvancedGiftWindow } from '#modules/TestAct/AdvancedGiftWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class AdvancedGiftMediator extends PageMediator {
  protected readonly page = { id: ADVANCED_GIFTS, window: AdvancedGiftWindow, item: 'uiSkin' }
}

export const register = definePage('TestAct', AdvancedGiftMediator)
