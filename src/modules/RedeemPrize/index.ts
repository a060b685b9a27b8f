/*
 * Registers the window for redeeming codes; `page` tells the shared mediator which window class
 * and which item belong to it.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { RedeemPrizeUI } from '#modules/RedeemPrize/RedeemPrizeUI'
import { TopPageMediator } from '#widgets/features/activity/TopPageMediator'

class RedeemPrizeMediator extends TopPageMediator {
  protected readonly page = { window: RedeemPrizeUI, item: 'RedeemPrizeUI' }
}

export const register = defineModule(UIDefine.RedeemPrize, RedeemPrizeMediator)
