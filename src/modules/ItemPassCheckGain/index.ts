/*
 * Registers the window for rewards of the pass as a module. The declaration ties the module's name
 * to the parameters that the window's onStartUp takes; the mediator adds nothing to its base
 * class.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { PassCheckGainOpenParams } from '#modules/ItemPassCheckGain/ItemPassCheckGainWindow'
import { ItemPassCheckGainWindow } from '#modules/ItemPassCheckGain/ItemPassCheckGainWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ItemPassCheckGain: PassCheckGainOpenParams
  }
}

class ItemPassCheckGainMediator extends OneWindowMediator<PassCheckGainOpenParams>(ItemPassCheckGainWindow, 'uiSkin') {}

export const register = defineModule(UIDefine.ItemPassCheckGain, ItemPassCheckGainMediator)
