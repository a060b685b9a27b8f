/*
 * Registers the gift module, whose mediator handles the single window UseGiftWindow.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { UseGiftParams } from '#modules/UseGift/UseGiftWindow'
import { UseGiftWindow } from '#modules/UseGift/UseGiftWindow'

/**
 * Ties the module's key to its parameter type by declaration merging; this leaves nothing at run
 * time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    UseGift: UseGiftParams
  }
}

class UseGiftMediator extends OneWindowMediator<UseGiftParams>(UseGiftWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.UseGift, UseGiftMediator)
