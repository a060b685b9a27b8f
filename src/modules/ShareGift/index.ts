/*
 * Registers the share page as a module, whose mediator passes the window class and its item name
 * to the common page mediator.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { ShareGiftUI } from '#modules/ShareGift/ShareGiftUI'
import { TopPageMediator } from '#widgets/features/activity/TopPageMediator'

class ShareGiftMediator extends TopPageMediator {
  protected readonly page = { window: ShareGiftUI, item: 'ShareGiftUI' }
}

export const register = defineModule(UIDefine.ShareGift, ShareGiftMediator)
