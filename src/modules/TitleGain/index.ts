/*
 * Registers the TitleGain module: a mediator that opens a single TitleGainWindow with typed start
 * parameters and with the loading display switched on, exported as `register` under
 * UIDefine.TitleGain.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { TitleGainParams } from '#modules/TitleGain/TitleGainWindow'
import { TitleGainWindow } from '#modules/TitleGain/TitleGainWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    TitleGain: TitleGainParams
  }
}

class TitleGainMediator extends OneWindowMediator<TitleGainParams>(TitleGainWindow, 'TitleGainWindow', { showLoading: true }) {}

export const register = defineModule(UIDefine.TitleGain, TitleGainMediator)
