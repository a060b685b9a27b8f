/*
 * Registers the title screen as a module under UIDefine.TitleSetting: one mediator for its single
 * window, and an entry in StartRecords that ties the module's name to the type of its start
 * parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { TitleSettingParams } from '#modules/TitleSetting/TitleSettingWindow'
import { TitleSettingWindow } from '#modules/TitleSetting/TitleSettingWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    TitleSetting: TitleSettingParams
  }
}

class TitleSettingMediator extends OneWindowMediator<TitleSettingParams>(TitleSettingWindow, 'TitleSettingWindow') {}

export const register = defineModule(UIDefine.TitleSetting, TitleSettingMediator)
