/*
 * Registers the advanced gifts as an activity page: the mediator only describes the page, and
 * definePage turns it into the exported registration.
 */
import { ActivityId } from '#common/define/Enums'
import { AdvancedGiftWindow } from '#modules/TestAct/AdvancedGiftWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class AdvancedGiftMediator extends PageMediator {
  protected readonly page = { id: ActivityId.AdvancedGifts, window: AdvancedGiftWindow, item: 'uiSkin' }
}

export const register = definePage('TestAct', AdvancedGiftMediator)
