import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { GiftParams } from '#modules/Gift/GiftListWindow'
import { GiftListWindow } from '#modules/Gift/GiftListWindow'
import { OverBattleMediator } from '#widgets/features/social/OverBattleMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Gift: GiftParams
  }
}

class GiftMediator extends OverBattleMediator<GiftParams> {
  override startModule(params?: GiftParams, isPreload = false): void {
    super.startModule(params, isPreload)
    this.openOverBattle(GiftListWindow, 'GiftListWindow', false)
  }
}

export const register = defineModule(UIDefine.Gift, GiftMediator)
