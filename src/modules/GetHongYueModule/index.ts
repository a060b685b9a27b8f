import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { GetHongYueWindow } from '#modules/GetHongYueModule/GetHongYueWindow'

class GetHongYueModule extends OneWindowMediator(GetHongYueWindow, 'UISkin', { showLoading: true }) {}

export const register = defineModule(UIDefine.GetHongYueModule, GetHongYueModule)
